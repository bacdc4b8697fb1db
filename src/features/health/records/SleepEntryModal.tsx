import IconMoon from '@tabler/icons-react-native/IconMoon';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { formatDate, formatTime } from '@/shared/dateFormat';
import { parseDate, toDateString } from '@/shared/days';
import { confirm } from '@/shared/dialogs';
import { numberForField } from '@/shared/formatNumber';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { SleepStagesChart } from '../charts/SleepStagesChart';
import type { DailySleep } from '../model/dailySleep';
import { clockTimeToDate, readSleepHours, sleepHoursBetween } from '../model/nightWindows';
import { useVisibleHealth } from '../visible/useVisibleHealth';
import { askToDeleteNight, type NightValues, saveNight } from './commands';
import { FIRST_DAY } from './firstDay';
import { StarChoice } from './StarChoice';
import { TimeField } from './TimeField';

interface Props {
  athleteId: string;
  /** Without one it adds a night. */
  existingSleep?: DailySleep;
  /** Whether the night can be deleted here. */
  canDelete?: boolean;
  onClose: () => void;
}

/** A night as its sleeper knows it; there only while it is open. */
export function SleepEntryModal({ athleteId, existingSleep, canDelete = false, onClose }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { nights, canEdit, sees } = useVisibleHealth(athleteId);
  const { fields, change, text, ...form } = useRecordForm({
    collection: 'dailySleeps',
    id: existingSleep?.id,
    fieldsOf,
    valuesOf,
    problemIn: ({ hours, bedtime, wakeTime }) => {
      const length = readSleepHours(hours);
      if (length === null || length < 0 || length > 24) return t('health.sleep.invalidHours');
      const isUnclear = [bedtime, wakeTime].some((time) => time && !clockTimeToDate(time));
      return isUnclear && t('health.sleep.invalidTime');
    },
    canEdit: () => canEdit && sees('sleep'),
    askToSave: async ({ shown, changes: { date } }) => {
      // A measured one comes back if a night was moved by a slip, but not if a new one was typed over it.
      const isLost = (night: DailySleep) =>
        night.date === date && (!shown || night.source === 'manual');
      if (!date || !nights.some(isLost)) return true;
      return confirm({
        title: t(shown ? 'health.sleep.edit' : 'health.sleep.add'),
        message: t('health.sleep.replaces', { date: formatDate(date) }),
        confirmText: t('common.save'),
        isDestructive: true,
      });
    },
    save: (edit) => saveNight(athleteId, edit),
    failureText: 'health.sleep.saveError',
    onClose,
  });
  const remove = async (night: DailySleep) => {
    if (await askToDeleteNight(night)) onClose();
  };
  const timeField = (name: 'bedtime' | 'wakeTime', usual: string) => (
    <TimeField
      label={t(`health.sleep.${name}`)}
      usual={usual}
      value={fields[name]}
      onChange={(time) => change((present) => withHours({ ...present, [name]: time }))}
      onClear={() => change({ [name]: '' })}
      style={styles.time}
    />
  );
  return (
    <FormModal
      visible
      narrow
      title={t(existingSleep ? 'health.sleep.edit' : 'health.sleep.add')}
      icon={<IconMoon color={colors.textAccent} />}
      {...form.modal}
      saveDisabled={fields.hours.trim() === ''}
      onDelete={existingSleep && canDelete ? () => void remove(existingSleep) : undefined}
    >
      <DatePickerField
        label={t('common.date')}
        value={parseDate(fields.date)}
        minimumDate={FIRST_DAY}
        maximumDate={new Date()}
        onChange={(date) => change({ date: toDateString(date) })}
      />
      <View style={styles.column}>
        <FormField
          required
          label={t('health.sleep.hoursLabel')}
          unit="h"
          placeholder={numberForField(7.5)}
          inputMode="decimal"
          hint={fields.isFromTimes ? t('health.sleep.hoursFromTimes') : undefined}
          value={fields.hours}
          onChangeText={(hours) => change({ hours, isFromTimes: false })}
        />
        <StarChoice
          label={t('health.sleep.quality')}
          value={fields.quality}
          onChange={(quality) => change({ quality })}
        />
        <View style={styles.times}>
          {timeField('bedtime', '22:30')}
          {timeField('wakeTime', '06:30')}
        </View>
        <FormField
          {...text('notes')}
          multiline
          label={t('common.notes')}
          placeholder={t('health.sleep.notesPlaceholder')}
        />
        {existingSleep && <SleepStagesChart sleep={existingSleep} />}
      </View>
    </FormModal>
  );
}

const fieldsOf = (night: DailySleep | undefined) => ({
  date: night?.date ?? toDateString(new Date()),
  hours: numberForField(night?.sleep_hours),
  /** Nobody typed the hours. */
  isFromTimes: false,
  quality: night?.sleep_quality ?? null,
  bedtime: formatTime(night?.bedtime),
  wakeTime: formatTime(night?.wake_time),
  notes: night?.notes ?? '',
});

type Fields = ReturnType<typeof fieldsOf>;

const valuesOf = (fields: Fields): NightValues => ({
  date: fields.date,
  sleep_hours: readSleepHours(fields.hours) ?? 0,
  sleep_quality: fields.quality,
  bedtime: fields.bedtime || null,
  wake_time: fields.wakeTime || null,
  notes: fields.notes || null,
});

function withHours(fields: Fields): Fields {
  const hours = sleepHoursBetween(fields.bedtime, fields.wakeTime);
  return hours === null ? fields : { ...fields, hours: numberForField(hours), isFromTimes: true };
}

const styles = StyleSheet.create({
  column: { gap: spacing.md },
  // The two fields keep a distance of their own to what follows.
  times: { flexDirection: 'row', gap: spacing.md, marginBottom: -spacing.md },
  time: { flex: 1, minWidth: 0 },
});
