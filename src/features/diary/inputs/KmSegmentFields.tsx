import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatSegmentTime } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { NumberField } from '@/ui/components/NumberField';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { decimalNumber, type NumberFormat } from '@/ui/numberFormats';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { KmSegment } from '../model/diaryActivity';
import { parseSegmentTime } from '../model/kmSegments';

interface Props {
  segments: readonly KmSegment[];
  onChange: (segments: KmSegment[]) => void;
  /** Each field's begins with it: "…-time-1", "…-hr-1" and "…-climb-1". */
  testID: string;
}

const segmentTime: NumberFormat = {
  // The number keys of many phones have no colon.
  clean: (text) => text.replace(/[.,]/g, ':').replace(/[^\d:]/g, ''),
  read: parseSegmentTime,
  write: formatSegmentTime,
  inputMode: 'text',
};

/** Time, heart rate and climb of each kilometre. */
export function KmSegmentFields({ segments, onChange, testID }: Props) {
  const change = useSteadyHandler((changed: KmSegment) =>
    onChange(
      segments.map((segment) =>
        segment.segment_number === changed.segment_number ? changed : segment,
      ),
    ),
  );
  return segments.map((segment) => (
    <SegmentRow key={segment.segment_number} segment={segment} onChange={change} testID={testID} />
  ));
}

interface RowProps {
  segment: KmSegment;
  onChange: (segment: KmSegment) => void;
  testID: string;
}

/** There can be two hundred of them. */
const SegmentRow = memo(function SegmentRow({ segment, onChange, testID }: RowProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { segment_number: number, distance_km } = segment;
  const field = (
    key: 'duration_seconds' | 'heart_rate_avg' | 'elevation_gain_m',
    id: string,
    name: string,
    format: NumberFormat = decimalNumber,
  ) => (
    <NumberField
      compact
      hidesLabel
      label={`${number}. km, ${name}`}
      placeholder={name}
      format={format}
      value={segment[key]}
      onChange={(value) => onChange({ ...segment, [key]: value })}
      testID={`${testID}-${id}-${number}`}
      style={styles.field}
    />
  );
  return (
    <View style={styles.row}>
      <Text style={styles.label}>
        {distance_km === 1 ? `${number}.` : `${number}. (${formatNumber(distance_km)}\u00A0km)`}
      </Text>
      {field('duration_seconds', 'time', t('diary.wizard.segmentPace'), segmentTime)}
      {field('heart_rate_avg', 'hr', t('diary.wizard.segmentHr'))}
      {field('elevation_gain_m', 'climb', t('diary.wizard.segmentClimb'))}
    </View>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
    label: { ...typography.small, width: 52, color: colors.textSecondary },
    field: { flex: 1 },
  }),
);
