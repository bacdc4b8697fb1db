import IconBolt from '@tabler/icons-react-native/IconBolt';
import IconClock from '@tabler/icons-react-native/IconClock';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import IconMinus from '@tabler/icons-react-native/IconMinus';
import IconMoodSmile from '@tabler/icons-react-native/IconMoodSmile';
import IconMoon from '@tabler/icons-react-native/IconMoon';
import IconSparkles from '@tabler/icons-react-native/IconSparkles';
import IconTrendingDown from '@tabler/icons-react-native/IconTrendingDown';
import IconTrendingUp from '@tabler/icons-react-native/IconTrendingUp';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { Trend } from '../model/readinessFactors';
import type { Calibration, FactorScore, RecoveryScore } from '../model/recoveryScore';

/** In the order in which they are shown. */
export const shownFactors = [
  { key: 'hrv', label: 'health.metrics.hrv', Icon: IconBolt },
  { key: 'restingHR', label: 'health.metrics.restingHr', Icon: IconHeart },
  { key: 'sleep', label: 'health.sleep.title', Icon: IconMoon },
  { key: 'wellness', label: 'health.recovery.factorName.wellness', Icon: IconMoodSmile },
  { key: 'cycle', label: 'health.recovery.cyclePhase', Icon: IconSparkles },
  { key: 'trainingLoad', label: 'health.recovery.trainingLoad', Icon: IconBolt },
] as const;

/** What a readiness score was built from. */
export function ReadinessFactors({ score }: { score: RecoveryScore }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { hrvCalibration } = score;
  return (
    <View style={styles.factors}>
      {!hrvCalibration.isCalibrated && hrvCalibration.daysWithData > 0 && (
        <CalibrationNote calibration={hrvCalibration} />
      )}
      <Text role="heading" aria-level={3} style={styles.heading}>
        {t('health.recovery.factors')}
      </Text>
      {shownFactors.map(({ key, ...row }) => {
        const factor = score.factors[key];
        return factor && <FactorRow key={key} {...row} factor={factor} of={key} />;
      })}
    </View>
  );
}

interface RowProps {
  label: (typeof shownFactors)[number]['label'];
  Icon: typeof IconBolt;
  factor: FactorScore;
  of: (typeof shownFactors)[number]['key'];
}

function FactorRow({ label, Icon, factor, of }: RowProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { status, score, trend } = factor;
  const hasData = status !== 'noData';
  return (
    <View style={styles.row}>
      <Icon size={18} color={colors.textSecondary} />
      <Text style={[styles.text, styles.label, !hasData && styles.missing]}>{t(label)}</Text>
      <Text style={styles.status}>
        {hasData ? t(`health.recovery.status.${status}`) : t('health.recovery.noData')}
      </Text>
      <Text style={[styles.text, styles.score, !hasData && styles.missing]}>
        {hasData ? score : '—'}
      </Text>
      {/* A pulse that falls is the better one. */}
      <TrendArrow trend={hasData ? trend : 'unknown'} isFallGood={of === 'restingHR'} />
    </View>
  );
}

function TrendArrow({ trend, isFallGood }: { trend: Trend; isFallGood: boolean }) {
  const colors = useColors();
  const isGood = trend === 'up';
  const Arrow = isGood === isFallGood ? IconTrendingDown : IconTrendingUp;
  return (
    <View style={arrowStyles.place}>
      {trend === 'stable' && <IconMinus size={18} color={colors.textSecondary} />}
      {(isGood || trend === 'down') && (
        <Arrow size={18} color={isGood ? colors.success : colors.error} />
      )}
    </View>
  );
}

const arrowStyles = StyleSheet.create({ place: { width: 18 } });

/** The first weeks, in which nobody knows what is usual for the athlete. */
function CalibrationNote({ calibration }: { calibration: Calibration }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { daysWithData, daysRequired, progress } = calibration;
  return (
    <View style={styles.calibration}>
      <View style={styles.row}>
        <IconClock size={18} color={colors.textInfo} />
        <Text style={[styles.text, styles.label]}>{t('health.recovery.calibrating')}</Text>
      </View>
      <Text style={styles.detail}>
        {t('health.recovery.calibratingDesc', { current: daysWithData, required: daysRequired })}
      </Text>
      <View style={styles.track}>
        <View style={[styles.progress, { width: `${progress}%` }]} />
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    factors: { gap: 12 },
    heading: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    text: { ...typography.caption, color: colors.text },
    label: { flex: 1 },
    missing: { fontWeight: typography.weights.normal, color: colors.textSecondary },
    status: {
      ...typography.caption,
      flexShrink: 1,
      textAlign: 'right',
      color: colors.textSecondary,
    },
    score: {
      minWidth: 28,
      textAlign: 'right',
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
    },
    detail: { ...typography.small, color: colors.textSecondary },
    calibration: {
      gap: spacing.sm,
      padding: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    track: {
      overflow: 'hidden',
      height: 6,
      borderRadius: borderRadius.full,
      backgroundColor: colors.border,
    },
    progress: { height: '100%', backgroundColor: colors.info },
  }),
);
