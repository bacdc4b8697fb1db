/*
 * Shows one of two forms about a period: one logs that it began or ended on a day, the other
 * corrects or deletes a cycle that is already stored. Both read the athlete's cycles through
 * `useCycles` and leave the field state and the saving to `useRecordForm`, which gets the
 * collection, the fields and a save function from them. The cycles are used for hints and for the
 * limits of the date pickers, while the writing itself is done by the commands. Editing is
 * permitted only while access to the cycle data is granted.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { RecordGone } from '@/data/storage/recordEdit';
import { useStore } from '@/data/store/useStore';
import { formatDateShort } from '@/shared/dateFormat';
import { daysBetween, parseDate, toDateString } from '@/shared/days';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { FormModal } from '@/ui/components/FormModal';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { useToday } from '@/ui/hooks/useToday';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { calculateStatistics, openCycle } from '../model/cycleAnalysis';
import type { FemaleCycle } from '../model/femaleCycle';
import { FIRST_DAY } from '../records/firstDay';
import { askToDeleteCycle } from './askToDelete';
import { changeCycle, logPeriodEnd, logPeriodStart } from './commands';
import { FormNote } from './FormNote';
import {
  cycleOfPeriodEnd,
  likelyEnd,
  likelyStart,
  permittedDays,
  startNear,
} from './model/periodDays';
import { useCycleAccess } from './useCycleAccess';

interface Props {
  athleteId: string;
  /** Without one it logs that a period began or ended. */
  editCycle?: FemaleCycle;
  onClose: () => void;
}

/** There only while it is open. */
export function LogPeriodModal({ editCycle, ...props }: Props) {
  // Two components rather than one with branches, since each calls its own hooks with different
  // fields. Going from one to the other would mount a new form and lose what was typed.
  return editCycle ? <EditPeriod cycle={editCycle} {...props} /> : <LogPeriod {...props} />;
}

function LogPeriod({ athleteId, onClose }: Omit<Props, 'editCycle'>) {
  const { t } = useTranslation();
  const colors = useColors();
  const { cycles, isAllowed } = useCycles(athleteId);
  // No id is passed, as there is no record to edit: the user states an event and a day, and the
  // command finds or makes the cycle that this belongs to.
  const { fields, change, modal } = useRecordForm({
    collection: 'femaleCycles',
    // The form starts with "began" and today. The cast widens the literal, as otherwise the type
    // of `event` would not admit 'end'.
    fieldsOf: () => ({ event: 'start' as 'start' | 'end', day: toDateString(new Date()) }),
    valuesOf: (values) => values,
    canEdit: () => isAllowed,
    // The first argument, the stored record, is of no use here. Both commands read the stored
    // cycles themselves instead of relying on those this form was rendered with.
    save: (_, { event, day }) =>
      event === 'start' ? logPeriodStart(athleteId, day) : logPeriodEnd(athleteId, day),
    failureText: 'cycle.errors.saveFailed',
    onClose,
  });
  const { event, day } = fields;
  const isEnd = event === 'end';
  // The start of the open cycle, if there is one. It is the earliest day the picker offers for an
  // end.
  const firstEnd = openCycle(cycles)?.start_date;
  // No cycle can take this day as the end of its period, so `logPeriodEnd` will make one with a
  // start of its own. The hint says so before the user saves.
  const isStartMissing = isEnd && !cycleOfPeriodEnd(cycles, day);
  // Looked up for a start only. It leads to a hint and doesn't block saving: `logPeriodStart`
  // ignores a start on the very same day, but one a day beside it becomes another cycle.
  const logged = isEnd ? undefined : startNear(cycles, day);
  const missingStartHint = () => {
    // The command takes the start from the same function, so the hint announces what will be
    // stored as long as the cycles stay the same.
    const start = likelyStart(cycles, day);
    // Without a whole cycle there is no average of hers.
    return calculateStatistics(cycles).cycle_count === 0
      ? t('cycle.autoStartGuess', { date: formatDateShort(start) })
      : t('cycle.autoStartHint', { count: daysBetween(start, day) });
  };
  const loggedHint = logged && t('cycle.startIsLogged', { date: formatDateShort(logged) });
  return (
    <FormModal
      visible
      narrow
      title={t('cycle.logPeriod')}
      icon={<CalendarIcon color={colors.textAccent} />}
      {...modal}
    >
      <View style={styles.column}>
        <ChoiceRow
          options={[
            { key: 'start', label: t('cycle.periodStarted') },
            { key: 'end', label: t('cycle.periodEnded') },
          ]}
          selectedKey={event}
          onSelect={(key) => {
            // Changing to "ended" can leave a day below the picker's new minimum, so it moves up
            // to the open cycle's start: with a start on 2026-03-29, a chosen 2026-03-10 becomes
            // 2026-03-29. Days written as YYYY-MM-DD sort as text in the order of the calendar.
            const isBefore = key === 'end' && firstEnd !== undefined && day < firstEnd;
            change({ event: key, day: isBefore ? firstEnd : day });
          }}
        />
        <DatePickerField
          required
          label={t(isEnd ? 'cycle.periodEnd' : 'cycle.periodStart')}
          hint={isStartMissing ? missingStartHint() : loggedHint}
          value={parseDate(day)}
          minimumDate={isEnd && firstEnd ? parseDate(firstEnd) : FIRST_DAY}
          maximumDate={new Date()}
          onChange={(date) => change({ day: toDateString(date) })}
        />
      </View>
      <FormNote text={t('cycle.privacy.footerNotice')} />
    </FormModal>
  );
}

interface EditProps extends Omit<Props, 'editCycle'> {
  cycle: FemaleCycle;
}

function EditPeriod({ athleteId, cycle, onClose }: EditProps) {
  const { t } = useTranslation();
  const colors = useColors();
  const { cycles, isAllowed } = useCycles(athleteId);
  const today = useToday();
  const { fields, change, modal } = useRecordForm({
    collection: 'femaleCycles',
    id: cycle.id,
    // Falls back to the cycle from the props when there is no stored one. A missing end becomes
    // null, so that the field has one single value for "none".
    fieldsOf: (stored = cycle) => ({
      start_date: stored.start_date,
      period_end_date: stored.period_end_date ?? null,
    }),
    valuesOf: (values) => values,
    // One that was deleted elsewhere was logged by mistake: it isn't made anew.
    canEdit: (stored) => isAllowed && stored !== undefined,
    // Without `shown` there is no record to correct. The throw also narrows the type, because
    // `changeCycle` requires `shown`.
    save: async (edit) => {
      if (!edit.shown) throw new RecordGone();
      await changeCycle(edit);
    },
    failureText: 'cycle.errors.saveFailed',
    onClose,
  });
  // The form closes only if the record is gone. If the user declines, it stays open with what was
  // typed.
  const remove = async () => {
    if (await askToDeleteCycle(cycle)) onClose();
  };
  const { start_date: start, period_end_date: end } = fields;
  // The limits depend on the other cycles, today and the values now in the form, so moving one
  // date can change what the other picker permits. The usual date for the end is the earlier of
  // the likely end and the latest permitted one: from 2026-04-02 and 2026-04-01, sorting as text
  // gives 2026-04-01.
  const days = permittedDays(cycles, cycle.id, { start, end, today });
  return (
    <FormModal
      visible
      narrow
      title={t('cycle.editPeriod')}
      icon={<CalendarIcon color={colors.textAccent} />}
      {...modal}
      onDelete={() => void remove()}
    >
      <DatePickerField
        required
        label={t('cycle.periodStart')}
        value={parseDate(start)}
        minimumDate={days.start.min ? parseDate(days.start.min) : FIRST_DAY}
        maximumDate={parseDate(days.start.max)}
        onChange={(date) => change({ start_date: toDateString(date) })}
      />
      <DatePickerField
        label={t('cycle.periodEnd')}
        hint={t('common.optional')}
        value={end ? parseDate(end) : null}
        usualDate={parseDate([likelyEnd(cycles, start), days.end.max].sort()[0]!)}
        minimumDate={parseDate(days.end.min)}
        maximumDate={parseDate(days.end.max)}
        onChange={(date) => change({ period_end_date: toDateString(date) })}
      />
      <FormNote text={t('cycle.privacy.footerNotice')} />
    </FormModal>
  );
}

/**
 * Shared by both forms. Any access state other than 'granted' counts as not allowed.
 */
function useCycles(athleteId: string) {
  const cycles = useStore((state) => rowsBy(state.femaleCycles, 'athlete_id', athleteId));
  return { cycles, isAllowed: useCycleAccess(athleteId) === 'granted' };
}

const styles = StyleSheet.create({ column: { gap: spacing.md } });
