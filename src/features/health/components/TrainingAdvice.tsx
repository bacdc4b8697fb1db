import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { useIsAway } from '../availability/useIsAway';
import type { RecoveryScore } from '../model/recoveryScore';
import { levelColor, RECOMMENDATION_ICONS } from './readinessLook';

interface Props {
  athleteId: string;
  score: RecoveryScore;
}

/** What a readiness score recommends for today; nothing for who can't train. */
export function TrainingAdvice({ athleteId, score }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isAway = useIsAway(athleteId);
  const { level, recommendation } = score;
  if (isAway) return null;
  if (!recommendation) {
    return (
      <View style={styles.advice}>
        <Text style={[styles.text, styles.unknown]}>{t('health.recovery.insufficientData')}</Text>
      </View>
    );
  }
  const color = levelColor(level, colors);
  const Icon = RECOMMENDATION_ICONS[recommendation];
  return (
    <View style={[styles.advice, { borderColor: `${color}60`, backgroundColor: `${color}15` }]}>
      <Icon size={20} color={color} />
      <Text style={styles.text}>{t(`health.recovery.recommendation.${recommendation}`)}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    advice: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      paddingHorizontal: 12,
      paddingVertical: 10,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: borderRadius.md,
    },
    text: { ...typography.caption, flex: 1, color: colors.text },
    unknown: { color: colors.textSecondary },
  }),
);
