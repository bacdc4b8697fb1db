import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { ChoiceOfAthlete } from '@/features/events/ChoiceOfAthlete';
import { parseDate, toDateString } from '@/shared/days';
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

/** In points of a window: on a narrow phone it would break the name beside it. */
const ROOM_FOR_AVATAR = 430;

/** Whether the athlete gets the plan, and from when. */
export const AthleteToAssign = memo(function AthleteToAssign(props: Props) {
  const { athlete, row, onToggle, onStartDate } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const { id } = athlete;
  const isSelected = row?.isSelected ?? false;
  const { width, fontScale } = useWindowDimensions();
  const start = { flexBasis: 130 * fontScale };
  return (
    <View style={styles.row}>
      <View style={styles.athlete}>
        <ChoiceOfAthlete role="checkbox" aria-checked={isSelected} onPress={() => onToggle(id)}>
          <CheckMark isOn={isSelected} />
          {width >= ROOM_FOR_AVATAR * fontScale && <AthleteAvatar athlete={athlete} size={32} />}
          <Text style={styles.name}>{athleteName(athlete) || t('common.unknown')}</Text>
        </ChoiceOfAthlete>
      </View>
      <View style={[styles.start, start]}>
        {row?.isSelected && (
          <DatePickerField
            compact
            about={[t('trainingPlans.assign.startDate'), athleteName(athlete)].join(', ')}
            value={parseDate(row.startDate)}
            onChange={(date) => onStartDate(id, toDateString(date))}
          />
        )}
      </View>
    </View>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // The day has its place before it is there: whoever ticks a squad in a hurry hits the next one.
    row: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      marginBottom: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    // A browser lets no text be narrower than its longest word.
    name: {
      flex: 1,
      minWidth: 0,
      paddingVertical: spacing.xs,
      ...typography.body,
      color: colors.text,
    },
    athlete: { flexGrow: 1, flexShrink: 1, flexBasis: 190 },
    start: { minHeight: 56, justifyContent: 'center', paddingRight: spacing.sm },
  }),
);
