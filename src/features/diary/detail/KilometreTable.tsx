import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import {
  aerobicDecoupling,
  type DecouplingBand,
  decouplingBand,
} from '@/features/trainingload/model/aerobicDecoupling';
import { gradeAdjustedPace } from '@/features/trainingload/model/gradeAdjustedPace';
import { formatSegmentTime } from '@/shared/durations';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { MoreToggle } from '@/ui/components/MoreToggle';
import { makeStyles } from '@/ui/theme/makeStyles';
import {
  borderRadius,
  chartColors,
  getContrastTextColor,
  spacing,
  typography,
} from '@/ui/theme/tokens';
import type { DiaryActivity, KmSegment } from '../model/diaryActivity';

const COLLAPSED_KM_SEGMENTS = 10;

const DECOUPLING_BAND_COLORS: Record<DecouplingBand, string> = {
  excellent: '#32D74B',
  good: '#9ACD32',
  fatigued: chartColors.orange,
  tooHard: chartColors.red,
};

/** An activity kilometre by kilometre, and what follows from that. */
export function KilometreTable({ activity }: { activity: DiaryActivity }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [isExpanded, setIsExpanded] = useState(false);
  const segments = activity.km_segments ?? [];
  if (segments.length === 0) return null;
  const more = segments.length - COLLAPSED_KM_SEGMENTS;
  const pace = gradeAdjustedPace(segments, activity.activity_type);
  return (
    <View>
      <Text style={styles.title}>{t('diary.wizard.kmSegments')}</Text>
      {segments.slice(0, isExpanded ? undefined : COLLAPSED_KM_SEGMENTS).map((segment) => (
        <Kilometre key={segment.segment_number} segment={segment} />
      ))}
      <MoreToggle count={more} isExpanded={isExpanded} onChange={setIsExpanded} />
      {pace && (
        <Text style={styles.pace}>
          {`${t('diary.gradeAdjustedPace')} `}
          <Text style={styles.strong}>{`${formatSegmentTime(pace.secondsPerKm)}/km`}</Text>
          {` — ${t('diary.gradeAdjustedPaceFrom', {
            real: formatSegmentTime(pace.realSecondsPerKm),
            climb: Math.round(pace.climbM),
          })}`}
        </Text>
      )}
      <Decoupling segments={segments} />
    </View>
  );
}

function Kilometre({ segment }: { segment: KmSegment }) {
  const styles = useStyles();
  const { segment_number: number, distance_km: km, duration_seconds: seconds } = segment;
  const { heart_rate_avg: heartRate, elevation_gain_m: climb } = segment;
  return (
    <View style={styles.row}>
      <Text style={styles.number}>
        {km === 1 ? `${number}.` : `${number}. (${formatNumber(km)} km)`}
      </Text>
      <Text style={styles.figure}>{seconds == null ? '–' : formatSegmentTime(seconds)}</Text>
      <Text style={styles.figure}>{heartRate ?? '–'}</Text>
      <Text style={styles.figure}>{climb == null ? '–' : `${formatNumber(climb)} m`}</Text>
    </View>
  );
}

function Decoupling({ segments }: { segments: readonly KmSegment[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const result = aerobicDecoupling(segments);
  if (!result) return null;
  const { percent } = result;
  const band = decouplingBand(percent);
  const ground = DECOUPLING_BAND_COLORS[band];
  return (
    <View style={styles.decoupling}>
      <Text style={styles.label}>{t('diary.decoupling')}</Text>
      <Text
        style={[styles.percent, { backgroundColor: ground, color: getContrastTextColor(ground) }]}
      >
        {`${percent > 0 ? '+' : ''}${formatPercent(percent)}`}
      </Text>
      <Text style={styles.label}>{t(`diary.decouplingBands.${band}`)}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    title: { ...typography.label, color: colors.textSecondary },
    label: { ...typography.caption, color: colors.textSecondary },
    row: {
      flexDirection: 'row',
      gap: spacing.sm,
      paddingVertical: 6,
      borderBottomWidth: 1,
      borderBottomColor: colors.surfaceLight,
    },
    number: { flex: 1.4, ...typography.caption, color: colors.textSecondary },
    figure: {
      flex: 1,
      textAlign: 'right',
      ...typography.caption,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    pace: { marginTop: spacing.sm, ...typography.caption, color: colors.textSecondary },
    strong: { fontWeight: typography.weights.bold, color: colors.text },
    decoupling: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      gap: 6,
      marginTop: spacing.sm,
    },
    percent: {
      overflow: 'hidden',
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      ...typography.caption,
      fontWeight: typography.weights.bold,
    },
  }),
);
