import IconTemperature from '@tabler/icons-react-native/IconTemperature';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { TextKey } from '@/i18n/textKey';
import { formatTime } from '@/shared/dateFormat';
import { parseDate, toDateString, toTimeString } from '@/shared/days';
import { formatNumber, numberForField } from '@/shared/formatNumber';
import { parseDecimalInput } from '@/shared/parseDecimalInput';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import type { BbtReading } from '../model/femaleCycle';
import { FIRST_DAY } from '../records/firstDay';
import { TimeField } from '../records/TimeField';
import { askToDeleteReading } from './askToDelete';
import { type ReadingFields, saveReading } from './commands';
import { FormNote } from './FormNote';
import { onlyDecimal, TEMPERATURE_RANGE, temperatureProblem } from './model/temperatureInput';
import { writeTemperature } from './model/writeTemperature';
import { useCycleAccess } from './useCycleAccess';

interface Props {
  athleteId: string;
  /** Without one it adds a reading. */
  editReading?: BbtReading;
  onClose: () => void;
}

/** One morning's temperature; there only while it is open. */
export function AddBbtModal({ athleteId, editReading, onClose }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const isAllowed = useCycleAccess(athleteId) === 'granted';
  const readings = useStore((state) =>
    rowsBy(state.femaleCycleBbtReadings, 'athlete_id', athleteId),
  );
  const [problem, setProblem] = useState<TextKey>();
  const { fields, change, modal } = useRecordForm({
    collection: 'femaleCycleBbt',
    id: editReading?.id,
    fieldsOf,
    valuesOf,
    canEdit: () => isAllowed,
    save: (edit) => saveReading(athleteId, edit),
    failureText: 'cycle.errors.saveFailed',
    onClose,
  });
  const save = async () => {
    const found = temperatureProblem(fields.temperature);
    setProblem(found);
    if (!found) await modal.onSave();
  };
  const remove = async (reading: BbtReading) => {
    if (await askToDeleteReading(reading)) onClose();
  };
  const other = readings.find(({ id, date }) => date === fields.date && id !== editReading?.id);
  return (
    <FormModal
      visible
      narrow
      title={t(editReading ? 'cycle.bbt.editReading' : 'cycle.bbt.addReading')}
      icon={<IconTemperature color={colors.textAccent} />}
      {...modal}
      onSave={save}
      onDelete={editReading && (() => void remove(editReading))}
    >
      <DatePickerField
        required
        label={t('diary.date')}
        hint={
          other && t('cycle.bbt.replaces', { temperature: writeTemperature(other.temperature) })
        }
        value={parseDate(fields.date)}
        minimumDate={FIRST_DAY}
        maximumDate={new Date()}
        onChange={(date) => change({ date: toDateString(date) })}
      />
      <View style={styles.column}>
        <FormField
          required
          autoFocus={!editReading}
          label={t('cycle.bbt.temperature')}
          unit="°C"
          placeholder={numberForField(36.5)}
          inputMode="decimal"
          error={problem && t(problem, TEMPERATURE_RANGE)}
          hint={t('cycle.bbt.validRange', {
            min: formatNumber(TEMPERATURE_RANGE.min, 1),
            max: formatNumber(TEMPERATURE_RANGE.max, 1),
          })}
          value={fields.temperature}
          onChangeText={(text) => {
            setProblem(undefined);
            change({ temperature: onlyDecimal(text) });
          }}
          onSubmitEditing={() => void save()}
        />
        <TimeField
          label={t('cycle.bbt.measurementTime')}
          hint={t('common.optional')}
          usual={toTimeString(new Date())}
          value={fields.time}
          onChange={(time) => change({ time })}
          onClear={() => change({ time: '' })}
        />
        <FormNote title={t('cycle.bbt.tipTitle')} text={t('cycle.bbt.tipMessage')} />
      </View>
    </FormModal>
  );
}

const fieldsOf = (reading: BbtReading | undefined) => ({
  date: reading?.date ?? toDateString(new Date()),
  temperature: numberForField(reading?.temperature),
  time: formatTime(reading?.measurement_time),
});

const valuesOf = (fields: ReturnType<typeof fieldsOf>): ReadingFields => ({
  date: fields.date,
  temperature: parseDecimalInput(fields.temperature) ?? 0,
  measurement_time: fields.time || null,
});

const styles = StyleSheet.create({ column: { gap: spacing.md } });
