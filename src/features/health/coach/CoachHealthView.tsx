import IconBolt from '@tabler/icons-react-native/IconBolt';
import IconEyeOff from '@tabler/icons-react-native/IconEyeOff';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ActionButton } from '@/ui/components/ActionButton';
import { StatsCard } from '@/ui/components/StatsCard';
import { LockIcon } from '@/ui/icons/deviceIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { useSleepStages } from '../charts/useSleepStages';
import { MedicalDisclaimerBanner } from '../components/MedicalDisclaimerBanner';
import { levelColor, levelTextColor } from '../components/readinessLook';
import { TrainingAdvice } from '../components/TrainingAdvice';
import { formatSleepHours } from '../model/formatSleepHours';
import {
  type HealthSharingFlags,
  type HealthSharingKey,
  isAnyHealthSharingEnabled,
} from '../model/healthSharing';
import { writeMetric } from '../model/metricValue';
import type { RecoveryScore } from '../model/recoveryScore';
import type { SleepReading } from '../model/sleepReadings';
import { nightStages } from '../model/sleepStatistics';
import { sharingLook } from '../sharing/sharingLook';
import type { CoachHealthSummary, ValueTrend } from './coachHealth';

interface Props {
  athleteId: string;
  athleteName: string;
  sharingSettings: HealthSharingFlags;
  healthData: CoachHealthSummary;
  /** Where it isn't the athlete who decides. */
  whyNothing?: string;
  /** Tells how to get to see more. */
  onRequestAccess?: () => void;
}

/** What athletes share of their health, for those who don't see all of it. */
export function CoachHealthView(props: Props) {
  const { athleteName: name, sharingSettings: flags, healthData, onRequestAccess } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  if (!isAnyHealthSharingEnabled(flags)) {
    return (
      <StatsCard
        icon={<IconEyeOff size={22} color={colors.textSecondary} />}
        title={t('health.coach.noSharedData')}
      >
        <Text style={styles.note}>
          {props.whyNothing ?? t('health.coach.noSharedDataDesc', { name })}
        </Text>
        {onRequestAccess && (
          <>
            <Text style={styles.note}>{t('health.coach.accessShows', { name })}</Text>
            <ActionButton
              look="choice"
              label={t('health.coach.requestAccess')}
              onPress={onRequestAccess}
            />
          </>
        )}
      </StatsCard>
    );
  }
  const { recoveryScore, recentSleep, weeklyTrainingHours } = healthData;
  const written = (value: number | null, write: (value: number) => string) =>
    value === null ? null : write(value);
  const row = (flag: HealthSharingKey, label: string, value: string | null, trend?: ReactNode) =>
    flags[flag] ? (
      <SharedRow flag={flag} label={label} value={value} trend={trend} />
    ) : (
      <PrivateRow flag={flag} />
    );
  return (
    <StatsCard
      icon={<IconHeart size={22} color={colors.textAccent} />}
      title={t('health.coach.title')}
    >
      {!flags.share_recovery && <PrivateRow flag="share_recovery" />}
      {flags.share_recovery && recoveryScore && (
        <Readiness athleteId={props.athleteId} score={recoveryScore} />
      )}
      {row(
        'share_sleep',
        t('health.sleep.title'),
        recentSleep && `${formatSleepHours(recentSleep.sleep_hours)} ${t('health.sleep.hours')}`,
      )}
      {flags.share_sleep && recentSleep && <Stages night={recentSleep} />}
      {row(
        'share_hrv',
        t('health.metrics.hrv'),
        written(healthData.currentHRV, (value) => writeMetric('hrv', value)),
        <TrendArrow trend={healthData.hrvTrend} />,
      )}
      {row(
        'share_resting_hr',
        t('health.metrics.restingHr'),
        written(healthData.currentRestingHR, (value) => writeMetric('resting_hr', value)),
        <TrendArrow isFallGood trend={healthData.restingHRTrend} />,
      )}
      {row(
        'share_weight',
        t('health.metrics.weight'),
        written(healthData.currentWeight, (value) => writeMetric('weight', value)),
      )}
      {row(
        'share_vo2max',
        t('health.metrics.vo2max'),
        written(healthData.currentVO2Max, (value) => writeMetric('vo2max', value)),
      )}
      {row(
        'share_training_load',
        t('health.sharing.trainingLoad'),
        written(
          weeklyTrainingHours,
          (hours) => `${formatNumber(rounded(hours, 10), 1)} ${t('health.coach.hoursPerWeek')}`,
        ),
      )}
      <Text style={styles.note}>{t('health.coach.dataSharedBy', { name })}</Text>
    </StatsCard>
  );
}

function Readiness({ athleteId, score }: { athleteId: string; score: RecoveryScore }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { level, hasScore, coreFactorsPresent: present, coreFactorsTotal: total } = score;
  const color = levelColor(level, colors);
  const textColor = { color: levelTextColor(level, colors) };
  return (
    <View style={styles.readiness}>
      <View style={styles.row}>
        <IconBolt size={22} color={color} />
        <View style={styles.fill}>
          <Text style={styles.label}>{t('health.recovery.title')}</Text>
          <Text style={[styles.value, textColor]}>
            {level ? t(`health.recovery.level.${level}`) : t('health.recovery.insufficientData')}
          </Text>
          {!hasScore && (
            <Text style={styles.label}>
              {t('health.recovery.signalsPresent', { present, total })}
            </Text>
          )}
        </View>
        {hasScore && (
          <View style={[styles.ring, { borderColor: color }]}>
            <Text style={[styles.score, textColor]}>{score.score}</Text>
          </View>
        )}
      </View>
      {hasScore && (
        <>
          <TrainingAdvice athleteId={athleteId} score={score} />
          <MedicalDisclaimerBanner compact type="recovery" />
        </>
      )}
    </View>
  );
}

interface SharedRowProps {
  flag: HealthSharingKey;
  label: string;
  /** Null when nothing is known. */
  value: string | null;
  trend?: ReactNode;
}

function SharedRow({ flag, label, value, trend }: SharedRowProps) {
  const styles = useStyles();
  const colors = useColors();
  const { Icon } = sharingLook[flag];
  return (
    <View style={styles.row}>
      <Icon size={22} color={colors.textAccent} />
      <View style={styles.fill}>
        <Text style={styles.label}>{label}</Text>
        <View style={styles.figure}>
          <Text style={styles.value}>{value ?? '--'}</Text>
          {value !== null && trend}
        </View>
      </View>
    </View>
  );
}

function TrendArrow({
  trend,
  isFallGood = false,
}: {
  trend: ValueTrend | null;
  isFallGood?: boolean;
}) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (!trend) return null;
  const isRise = (trend === 'improving') !== isFallGood;
  return (
    <Text
      role="img"
      aria-label={t(`health.hrv.trend.${trend}`)}
      style={[styles.value, styles[trend]]}
    >
      {trend === 'stable' ? '→' : isRise ? '↑' : '↓'}
    </Text>
  );
}

/** Keeps its place, so that the coach sees what there is. */
function PrivateRow({ flag }: { flag: HealthSharingKey }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { Icon, text } = sharingLook[flag];
  return (
    <View style={styles.row}>
      <View style={styles.dimmed}>
        <Icon size={22} color={colors.textSecondary} />
        <View style={styles.lock}>
          <LockIcon size={12} color={colors.textSecondary} />
        </View>
      </View>
      <Text style={[styles.private, styles.fill]}>{t(`health.sharing.${text}`)}</Text>
      <View role="img" aria-label={t('teams.notShared')} style={styles.dimmed}>
        <IconEyeOff size={18} color={colors.textSecondary} />
      </View>
    </View>
  );
}

function Stages({ night }: { night: SleepReading }) {
  const styles = useStyles();
  const minutes = {
    deep: night.deep_sleep_minutes,
    rem: night.rem_sleep_minutes,
    light: night.light_sleep_minutes,
    awake: night.awake_minutes || null,
  };
  const stages = useSleepStages().filter(({ stage }) => minutes[stage] != null);
  if (!nightStages(night)) return null;
  return (
    <View style={styles.stages}>
      {stages.map(({ stage, name, color }) => (
        <View key={stage} style={styles.stage}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <Text style={styles.label}>{`${name} ${rounded(minutes[stage]!)}m`}</Text>
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    note: { ...typography.caption, color: colors.textSecondary },
    readiness: { gap: 12 },
    row: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    fill: { flex: 1 },
    figure: { flexDirection: 'row', gap: spacing.sm },
    label: { ...typography.small, color: colors.textSecondary },
    value: {
      ...typography.body,
      fontWeight: typography.weights.bold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    // Below the words of the row above.
    stages: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm, marginLeft: 34 },
    stage: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    improving: { color: colors.textSuccess },
    stable: { color: colors.textSecondary },
    declining: { color: colors.textError },
    ring: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 56,
      height: 56,
      borderWidth: 4,
      borderRadius: borderRadius.full,
    },
    score: { fontSize: 20, fontWeight: typography.weights.bold },
    dimmed: { opacity: 0.6 },
    lock: {
      position: 'absolute',
      right: -5,
      bottom: -4,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surface,
    },
    private: { ...typography.caption, color: colors.textSecondary },
  }),
);
