import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { ChoiceOfAthlete } from '@/features/events/ChoiceOfAthlete';
import { formatWeekdayDate } from '@/shared/dateFormat';
import { parseDate, toDateString } from '@/shared/days';
import { snapToWeekStart } from '@/shared/weeks';
import { CheckMark } from '@/ui/components/CheckMark';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { AssignmentRow } from './usePlanAssignment';

interface Props {
  athlete: Athlete;
  /** Missing until the athlete is ticked for the first time. */
  row: AssignmentRow | undefined;
  onToggle: (athleteId: string) => void;
  onStartDate: (athleteId: string, day: string) => void;
}

/** Whether the athlete gets the plan, and from when. */
export const AthleteToAssign = memo(function AthleteToAssign(props: Props) {
  const { athlete, row, onToggle, onStartDate } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const { id } = athlete;
  const isSelected = row?.isSelected ?? false;
  const weekStart = useStore((state) => state.user?.week_start_day);
  const firstDay = row ? snapToWeekStart(row.startDate, weekStart) : '';
  return (
    <View style={styles.row}>
      <View style={styles.athlete}>
        <ChoiceOfAthlete role="checkbox" aria-checked={isSelected} onPress={() => onToggle(id)}>
          <CheckMark isOn={isSelected} />
          <AthleteAvatar athlete={athlete} size={40} />
          <Text numberOfLines={2} style={styles.name}>
            {athleteName(athlete) || t('common.unknown')}
          </Text>
        </ChoiceOfAthlete>
      </View>
      {row?.isSelected && (
        <View style={styles.start}>
          <DatePickerField
            compact
            label={t('trainingPlans.assign.startDate')}
            about={athleteName(athlete)}
            value={parseDate(row.startDate)}
            hint={
              firstDay === row.startDate
                ? undefined
                : t('trainingPlans.startsOnHint', { date: formatWeekdayDate(firstDay) })
            }
            onChange={(date) => onStartDate(id, toDateString(date))}
          />
        </View>
      )}
    </View>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // The day stands beside the name where there is room, else below it.
    row: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      marginBottom: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    name: { flex: 1, ...typography.body, color: colors.text },
    athlete: { flexGrow: 3, flexBasis: 280 },
    start: { flexGrow: 1, flexBasis: 200, padding: 12, paddingTop: 4 },
  }),
);
