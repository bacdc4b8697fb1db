import IconHeart from '@tabler/icons-react-native/IconHeart';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { TextKey } from '@/i18n/textKey';
import { parseDate } from '@/shared/days';
import { numberForField } from '@/shared/formatNumber';
import { parseMeasurement } from '@/shared/parseDecimalInput';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { FilterChips } from '@/ui/components/FilterChips';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { metricLook } from '../charts/metricLook';
import type { FitnessMetric, MetricType } from '../model/fitnessMetric';
import { atItsDay } from '../model/metricDay';
import {
  MANUAL_METRIC_TYPES,
  METRIC_BOUNDS,
  METRIC_LABEL_KEYS,
  METRIC_UNITS,
} from '../model/metricTypes';
import { metricUnit } from '../model/metricValue';
import { useVisibleHealth } from '../visible/useVisibleHealth';
import { askToDeleteMetric, type MetricValues, saveMetric } from './commands';
import { FIRST_DAY } from './firstDay';

interface Props {
  athleteId: string;
  /** Without one it adds a value. */
  existingMetric?: FitnessMetric;
  /** Of a new value. */
  initialMetricType?: MetricType;
  /** Whether the value can be deleted here. */
  canDelete?: boolean;
  onClose: () => void;
}

/** One measured value; there only while it is open. */
export function FitnessMetricModal(props: Props) {
  const { athleteId, existingMetric, initialMetricType, canDelete = false, onClose } = props;
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const { canEdit, sees } = useVisibleHealth(athleteId);
  const wanted = existingMetric?.metric_type ?? initialMetricType;
  const types = [...new Set([...MANUAL_METRIC_TYPES, ...(wanted ? [wanted] : [])])].filter(sees);
  const first = types.find((type) => type === wanted) ?? types[0] ?? 'weight';
  const { fields, change, text, ...form } = useRecordForm({
    collection: 'fitnessMetrics',
    id: existingMetric?.id,
    fieldsOf: (metric) => ({
      type: metric?.metric_type ?? first,
      value: numberForField(metric?.value),
      measuredAt: metric ? atItsDay(metric).measured_at : new Date().toISOString(),
      notes: metric?.notes ?? '',
    }),
    valuesOf,
    problemIn: ({ type, value }) => {
      const number = parseMeasurement(value);
      if (number === null || number < 0) return t('health.metrics.invalidValue');
      const { min, max } = METRIC_BOUNDS[type];
      const range = typed[type]?.range;
      return range && (number < min || number > max) && t(range);
    },
    canEdit: (metric) => canEdit && sees(metric?.metric_type ?? first),
    save: (edit) => saveMetric(athleteId, edit),
    failureText: 'health.metrics.saveError',
    onClose,
  });
  const remove = async (metric: FitnessMetric) => {
    if (await askToDeleteMetric(metric)) onClose();
  };
  const example = typed[fields.type]?.example;
  return (
    <FormModal
      visible
      narrow
      title={t(existingMetric ? 'health.metrics.edit' : 'health.metrics.add')}
      icon={<IconHeart color={colors.textAccent} />}
      {...form.modal}
      saveDisabled={fields.value.trim() === ''}
      onDelete={existingMetric && canDelete ? () => void remove(existingMetric) : undefined}
    >
      <View style={styles.column}>
        <View style={fieldStyles.field}>
          <Text style={fieldStyles.label}>{t('health.metrics.type')}</Text>
          <FilterChips
            wraps
            allowDeselect={false}
            options={types.map((key) => {
              const { Icon } = metricLook(key, colors);
              const icon = <Icon size={16} color={colors.textSecondary} />;
              return { key, label: t(METRIC_LABEL_KEYS[key]), icon };
            })}
            selectedKey={fields.type}
            onSelect={(type) => type && change({ type })}
          />
        </View>
        <FormField
          {...text('value')}
          required
          autoFocus={!existingMetric}
          label={t('health.metrics.value')}
          unit={metricUnit(fields.type)}
          placeholder={example === undefined ? undefined : numberForField(example)}
          inputMode="decimal"
        />
      </View>
      <View style={styles.date}>
        <DatePickerField
          label={t('common.date')}
          value={parseDate(fields.measuredAt)}
          minimumDate={FIRST_DAY}
          maximumDate={new Date()}
          onChange={(date) => change({ measuredAt: date.toISOString() })}
        />
      </View>
      <FormField
        {...text('notes')}
        multiline
        label={t('common.notes')}
        placeholder={t('health.metrics.notesPlaceholder')}
      />
    </FormModal>
  );
}

interface Fields {
  type: MetricType;
  value: string;
  measuredAt: string;
  notes: string;
}

const valuesOf = ({ type, value, measuredAt, notes }: Fields): MetricValues => ({
  metric_type: type,
  value: parseMeasurement(value) ?? 0,
  unit: METRIC_UNITS[type],
  measured_at: measuredAt,
  notes: notes || null,
});

/** Those that people type, with the text for a value that is out of bounds. */
const typed: { [Type in MetricType]?: { example: number; range: TextKey } } = {
  weight: { example: 72.5, range: 'health.metrics.weightRange' },
  vo2max: { example: 48, range: 'health.metrics.vo2maxRange' },
  resting_hr: { example: 58, range: 'health.metrics.hrRange' },
  hrv: { example: 45, range: 'health.metrics.hrvRange' },
  body_fat: { example: 12.5, range: 'health.metrics.bodyFatRange' },
  spo2: { example: 97, range: 'health.metrics.spo2Range' },
  respiratory_rate: { example: 14, range: 'health.metrics.respiratoryRange' },
};

const styles = StyleSheet.create({
  column: { gap: spacing.md },
  date: { marginTop: spacing.md },
});
