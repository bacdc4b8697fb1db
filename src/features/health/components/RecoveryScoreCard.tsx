import IconBolt from '@tabler/icons-react-native/IconBolt';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { StatsCard } from '@/ui/components/StatsCard';
import { ChevronDownIcon, ChevronUpIcon } from '@/ui/icons/arrowIcons';
import { InfoIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { explainReadiness, knowsUsual, lowestFactor } from '../model/readinessReasons';
import type { RecoveryInput } from '../model/recoveryInput';
import { type RecoveryScore, readinessState } from '../model/recoveryScore';
import { MedicalDisclaimerBanner } from './MedicalDisclaimerBanner';
import { ReadinessFactors, shownFactors } from './ReadinessFactors';
import { levelColor, levelTextColor } from './readinessLook';
import { TrainingAdvice } from './TrainingAdvice';

interface Props {
  athleteId: string;
  score: RecoveryScore;
  /** What the score was built from; without it the card gives no reasons. */
  input?: RecoveryInput | null;
  onInfoPress?: () => void;
  /** Without the number, and with the factors folded: where the overview shows it already. */
  compact?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** How ready an athlete is to train today, what that recommends, and why. */
export function RecoveryScoreCard(props: Props) {
  const { athleteId, score, input, onInfoPress, compact = false, style } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [isExpanded, setIsExpanded] = useState(!compact);
  const { level } = score;
  // A first rating has nothing to be compared with yet, but it isn't missing.
  const isLearning = input?.wellness.day != null && input.wellness.baseline === null;
  const learning = isLearning && (
    <Text style={styles.detail}>
      {t('health.recovery.wellnessLearning', {
        count: score.wellnessCalibration.daysRequired - score.wellnessCalibration.daysWithData,
      })}
    </Text>
  );
  const missing = score.absentFactors
    .filter((factor) => !(isLearning && factor === 'wellness'))
    .map((factor) => t(`health.recovery.factorName.${factor}`))
    .join(', ');
  const color = levelColor(level, colors);
  const levelText = level && (
    <Text style={[styles.level, { color: levelTextColor(level, colors) }]}>
      {t(`health.recovery.level.${level}`)}
    </Text>
  );
  const header = {
    style,
    icon: <IconBolt size={22} color={color} />,
    title: t('health.recovery.title'),
    trailing: (
      <>
        {compact && levelText}
        {onInfoPress && (
          <Pressable
            role="button"
            aria-label={t('common.info')}
            onPress={onInfoPress}
            style={styles.info}
          >
            <InfoIcon size={20} color={colors.textSecondary} />
          </Pressable>
        )}
      </>
    ),
  };
  if (!score.hasScore) {
    return (
      <StatsCard {...header}>
        <Text style={styles.text}>{t('health.recovery.insufficientData')}</Text>
        <Text style={styles.detail}>{t('health.recovery.insufficientDataDesc', { missing })}</Text>
        {learning}
        <MedicalDisclaimerBanner compact type="recovery" />
      </StatsCard>
    );
  }
  const Chevron = isExpanded ? ChevronUpIcon : ChevronDownIcon;
  return (
    <StatsCard {...header}>
      {!compact && (
        <View style={styles.row}>
          <View style={[styles.ring, { borderColor: color }]}>
            <Text style={[styles.score, { color: levelTextColor(level, colors) }]}>
              {score.score}
            </Text>
            <Text style={styles.detail}>{t('health.recovery.score')}</Text>
          </View>
          <View style={styles.fill}>
            {levelText}
            <Text style={styles.detail}>
              {t('health.recovery.signalsPresent', {
                present: score.coreFactorsPresent,
                total: score.coreFactorsTotal,
              })}
            </Text>
            {missing !== '' && (
              <Text style={styles.detail}>{t('health.recovery.signalsMissing', { missing })}</Text>
            )}
          </View>
        </View>
      )}
      <TrainingAdvice athleteId={athleteId} score={score} />
      {input && <Reasons score={score} input={input} />}
      {learning}
      {compact && (
        <Pressable
          role="button"
          aria-expanded={isExpanded}
          onPress={() => setIsExpanded(!isExpanded)}
          style={styles.toggle}
        >
          <Text style={styles.toggleText}>
            {t(isExpanded ? 'health.overview.hideDetails' : 'health.overview.details')}
          </Text>
          <Chevron size={18} color={colors.textAccent} />
        </Pressable>
      )}
      {isExpanded && <ReadinessFactors score={score} />}
      <MedicalDisclaimerBanner compact type="recovery" />
    </StatsCard>
  );
}

const SHOWN_REASONS = 3;

function Reasons({ score, input }: { score: RecoveryScore; input: RecoveryInput }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const explained = useMemo(() => explainReadiness(score, input), [score, input]);
  const isLow = readinessState(score.score) !== 'ready';
  // A long night is no reason to take it easy.
  const reasons = isLow && explained.every(({ drag }) => drag === 0) ? [] : explained;
  const lowest = isLow && reasons.length === 0 ? lowestFactor(score) : null;
  if (reasons.length === 0 && !(isLow ? lowest : knowsUsual(input))) return null;
  return (
    <View style={styles.reasons}>
      <Text role="heading" aria-level={3} style={styles.heading}>
        {t('health.recovery.why.title')}
      </Text>
      {!isLow && reasons.length === 0 && (
        <Text style={styles.detail}>{t('health.recovery.why.allNormal')}</Text>
      )}
      {lowest && (
        <Text style={styles.detail}>
          {t('common.labelled', {
            label: t(shownFactors.find(({ key }) => key === lowest.key)!.label),
            value: t(`health.recovery.status.${lowest.status}`),
          })}
        </Text>
      )}
      {reasons.slice(0, SHOWN_REASONS).map(({ key, params, drag }) => (
        <Text key={key} style={[styles.detail, drag > 0 && styles.drag]}>
          {`• ${t(`health.recovery.why.${key}`, params)}`}
        </Text>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
    fill: { flex: 1 },
    level: { ...typography.body, fontWeight: typography.weights.bold },
    info: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      margin: -spacing.sm,
    },
    ring: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 104,
      height: 104,
      borderWidth: 6,
      borderRadius: borderRadius.full,
    },
    score: { fontSize: 32, fontWeight: typography.weights.bold },
    text: { ...typography.body, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    reasons: { gap: spacing.xs },
    heading: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    drag: { fontWeight: typography.weights.medium, color: colors.text },
    toggle: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.xs,
      minHeight: 44,
      marginVertical: -spacing.sm,
    },
    toggleText: { ...typography.caption, color: colors.textAccent },
  }),
);
