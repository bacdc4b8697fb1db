import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { HrZoneSettings } from '@/features/trainingload/model/hrZoneSettings';
import { suggestMeasuredMaxHr } from '@/features/trainingload/model/measuredMaxHr';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { recordedMaxima } from './recordedMaxima';

interface Props {
  athlete: Athlete;
  onAccept: (settings: HrZoneSettings) => void;
}

/** Offers the maximum that the trainings show, where it is well above what the age predicts. */
export function MeasuredMaxCard({ athlete, onAccept }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const today = useToday();
  const diaryEntries = useSeenState((state) => state.diaryEntries);
  const diaryActivities = useSeenState((state) => state.diaryActivities);
  const [isAnswered, setIsAnswered] = useState(false);
  const suggestion = useMemo(() => {
    const recorded = recordedMaxima({ diaryEntries, diaryActivities }, athlete.id);
    return suggestMeasuredMaxHr(athlete, recorded, today);
  }, [athlete, diaryEntries, diaryActivities, today]);
  if (!suggestion || isAnswered) return null;
  const { observedMaxHr, assumedMaxHr, observations, settings } = suggestion;
  return (
    <Card style={styles.card}>
      <Text style={styles.title}>
        {t('hrZones.suggestion.title', { observed: observedMaxHr, assumed: assumedMaxHr })}
      </Text>
      <Text style={styles.text}>{t('hrZones.suggestion.body', { count: observations })}</Text>
      <Text style={styles.note}>{t('hrZones.suggestion.dated')}</Text>
      <View style={styles.buttons}>
        <ActionButton
          label={t('hrZones.suggestion.accept', { bpm: observedMaxHr })}
          onPress={() => {
            setIsAnswered(true);
            onAccept(settings);
          }}
        />
        <ActionButton
          look="quiet"
          label={t('hrZones.suggestion.notNow')}
          onPress={() => setIsAnswered(true)}
        />
      </View>
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: { marginBottom: spacing.lg },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    text: { ...typography.caption, color: colors.text },
    note: { ...typography.small, color: colors.textSecondary },
    buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  }),
);
