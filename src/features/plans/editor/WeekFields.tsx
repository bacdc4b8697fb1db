import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { AddButton } from '@/ui/components/AddButton';
import { FormField } from '@/ui/components/FormField';
import { IconChips } from '@/ui/components/IconChips';
import { LabelledChips } from '@/ui/components/LabelledChips';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { WeekIntensity } from '../model/trainingPlan';
import type { PlanCommands } from './planCommands';
import type { PlanWeekForm } from './planForms';
import { SessionCard } from './SessionCard';
import { WeekTargetFields } from './WeekTargetFields';

const WEEK_INTENSITIES: WeekIntensity[] = ['very_low', 'low', 'medium', 'high', 'very_high'];

interface Props {
  week: PlanWeekForm;
  commands: PlanCommands;
}

export function WeekFields({ week, commands }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { id, sessions } = week;
  const change = (changes: Partial<PlanWeekForm>) => commands.changeWeek(id, changes);
  return (
    <View style={styles.fields}>
      <FormField
        label={t('trainingPlans.weekName')}
        placeholder={t('trainingPlans.weekNamePlaceholder')}
        maxLength={255}
        value={week.name}
        onChangeText={(name) => change({ name })}
      />
      <FormField
        label={t('trainingPlans.focus')}
        placeholder={t('trainingPlans.focusPlaceholder')}
        value={week.focus}
        onChangeText={(focus) => change({ focus })}
      />
      <LabelledChips label={t('trainingPlans.intensityLabel')}>
        <IconChips
          label={t('trainingPlans.intensityLabel')}
          options={WEEK_INTENSITIES.map((key) => ({
            key,
            label: t(`trainingPlans.intensity.${key}`),
          }))}
          value={week.intensity}
          onPress={(intensity) => change({ intensity })}
        />
      </LabelledChips>
      <WeekTargetFields week={week} onChange={change} />
      <FormField
        multiline
        label={t('trainingPlans.weekNotes')}
        placeholder={t('trainingPlans.weekNotesPlaceholder')}
        value={week.notes}
        onChangeText={(notes) => change({ notes })}
        style={styles.notes}
      />
      {sessions.length > 0 && (
        <Text role="heading" aria-level={3} style={styles.title}>
          {t('trainingPlans.plannedSessions')}
        </Text>
      )}
      {sessions.map((session, place) => (
        <SessionCard
          key={session.id}
          weekId={id}
          session={session}
          place={place}
          commands={commands}
        />
      ))}
      <View style={styles.buttons}>
        <AddButton label={t('trainingPlans.addSession')} onPress={() => commands.addSession(id)} />
        <AddButton
          label={t('trainingPlans.library.insert')}
          onPress={() => commands.show({ kind: 'library', weekId: id })}
        />
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    fields: { gap: spacing.md, padding: spacing.md, paddingTop: spacing.xs },
    notes: { minHeight: 72 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  }),
);
