import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { NumberField } from '@/ui/components/NumberField';
import { Pressable } from '@/ui/components/Pressable';
import { ChevronDownIcon, ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { formatWeekTargetsSummary, hasWeekTargets } from '../model/weekTargets';
import { type PlanWeekForm, targetsOf } from './planForms';
import { distanceFormat, targetFormat } from './planNumbers';

interface Props {
  week: PlanWeekForm;
  onChange: (changes: Partial<PlanWeekForm>) => void;
}

/** Folded away they are summed up in a line. */
export function WeekTargetFields({ week, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const targets = targetsOf(week);
  const [isOpen, setIsOpen] = useState(() => hasWeekTargets(targets));
  const Chevron = isOpen ? ChevronDownIcon : ChevronRightIcon;
  const summary = !isOpen && formatWeekTargetsSummary(targets, t);
  return (
    <View>
      <Pressable
        role="button"
        aria-expanded={isOpen}
        onPress={() => setIsOpen(!isOpen)}
        style={styles.toggle}
      >
        <Text style={styles.title}>{t('trainingPlans.targets.title')}</Text>
        <Text numberOfLines={1} style={styles.summary}>
          {summary}
        </Text>
        <Chevron size={16} color={colors.textSecondary} />
      </Pressable>
      {isOpen && (
        <View style={styles.fields}>
          <NumberField
            label={t('trainingPlans.targets.totalDuration')}
            format={targetFormat}
            maxLength={5}
            placeholder="480"
            unit="min"
            value={week.targetDuration}
            onChange={(targetDuration) => onChange({ targetDuration })}
            style={styles.field}
          />
          <NumberField
            label={t('trainingPlans.targets.totalDistance')}
            format={distanceFormat}
            maxLength={7}
            placeholder="40"
            unit="km"
            value={week.targetDistance}
            onChange={(targetDistance) => onChange({ targetDistance })}
            style={styles.field}
          />
          <NumberField
            label={t('trainingPlans.targets.shootingSessions')}
            format={targetFormat}
            maxLength={2}
            placeholder="3"
            value={week.targetShooting}
            onChange={(targetShooting) => onChange({ targetShooting })}
            style={styles.field}
          />
          <NumberField
            label={t('trainingPlans.targets.strengthSessions')}
            format={targetFormat}
            maxLength={2}
            placeholder="2"
            value={week.targetStrength}
            onChange={(targetStrength) => onChange({ targetStrength })}
            style={styles.field}
          />
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    toggle: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 48 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    summary: {
      flex: 1,
      textAlign: 'right',
      ...typography.caption,
      color: colors.textSecondary,
    },
    // Two beside each other.
    fields: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-end', gap: spacing.md },
    field: { flexGrow: 1, flexBasis: '40%' },
  }),
);
