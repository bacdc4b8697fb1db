import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatLongDay, getDayOfWeek } from '@/shared/dateFormat';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { useWordRoom } from '@/ui/hooks/useWordRoom';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { type PlanSlot, planSlotForDate } from '../model/planSlot';
import type { TrainingPlan } from '../model/trainingPlan';

interface Props {
  /** On which the session lies now. */
  currentDate: string;
  /** The one that holds the session. */
  plan: TrainingPlan;
  onReschedule: (slot: PlanSlot) => void;
  onClose: () => void;
}

/** Offers the days of the plan around a session's own, a week to both sides. */
export function RescheduleSheet({ currentDate, plan, onReschedule, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const reach = [styles.reach, useWordRoom(32)];
  return (
    <FormModal
      visible
      narrow
      hideSave
      title={t('trainingPlans.reschedule.title')}
      onClose={onClose}
    >
      <Text style={styles.hint}>{t('trainingPlans.reschedule.hint')}</Text>
      <View style={styles.days}>
        {daysAround(currentDate, plan).map(({ day, slot, isInPlan }) => {
          const isCurrent = day === currentDate;
          const textStyle = isCurrent && styles.currentText;
          return (
            <Pressable
              key={day}
              role="button"
              aria-label={formatLongDay(day)}
              aria-current={isCurrent ? 'date' : undefined}
              disabled={isCurrent || !isInPlan}
              onPress={() => {
                onReschedule(slot);
                onClose();
              }}
              style={reach}
            >
              <View
                style={[
                  styles.day,
                  isCurrent && styles.current,
                  !isCurrent && !isInPlan && styles.outside,
                ]}
              >
                <Text numberOfLines={1} style={[styles.weekday, textStyle]}>
                  {getDayOfWeek(day)}
                </Text>
                <Text style={[styles.number, textStyle]}>{parseDate(day).getDate()}</Text>
                <Text style={[styles.weekday, textStyle]}>{isCurrent ? '•' : ' '}</Text>
              </View>
            </Pressable>
          );
        })}
      </View>
    </FormModal>
  );
}

const DAYS_TO_BOTH_SIDES = 7;

function daysAround(currentDate: string, { start_date, weeks = [] }: TrainingPlan) {
  if (!start_date) return [];
  return Array.from({ length: 2 * DAYS_TO_BOTH_SIDES + 1 }, (_, index) => {
    const day = toDateString(addDays(parseDate(currentDate), index - DAYS_TO_BOTH_SIDES));
    const slot = planSlotForDate(start_date, day);
    return { day, slot, isInPlan: slot.weekNumber >= 1 && slot.weekNumber <= weeks.length };
  });
}

/** Between a day and the edge of what can be touched. */
const REACH = 3;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    hint: { ...typography.body, color: colors.textSecondary },
    // Seven to a row, so that all of them are seen and each weekday stands below itself; fewer in large letters.
    days: { flexDirection: 'row', flexWrap: 'wrap', margin: -REACH, paddingTop: spacing.md },
    reach: { width: `${100 / 7}%`, padding: REACH },
    day: {
      alignItems: 'center',
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    current: { backgroundColor: colors.primary },
    outside: { opacity: 0.3 },
    weekday: { ...typography.label, color: colors.textSecondary },
    number: { ...typography.h3, color: colors.text },
    currentText: { color: colors.textDark },
  }),
);
