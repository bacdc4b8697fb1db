import IconBolt from '@tabler/icons-react-native/IconBolt';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { RecoveryScore } from '../model/recoveryScore';
import { levelColor, levelTextColor } from './readinessLook';

interface Props {
  score: RecoveryScore | null | undefined;
  size?: 'small' | 'medium';
  onPress?: () => void;
}

/** How ready somebody is, where a card has no room. */
export function RecoveryScoreBadge({ score, size = 'medium', onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  if (!score) return null;
  const isSmall = size === 'small';
  const color = levelColor(score.level, colors);
  const pill = (
    <View style={[styles.pill, isSmall && styles.small, { borderColor: `${color}60` }]}>
      <IconBolt size={isSmall ? 14 : 18} color={color} />
      {score.hasScore && (
        <Text
          style={[
            styles.score,
            isSmall && styles.scoreSmall,
            { color: levelTextColor(score.level, colors) },
          ]}
        >
          {score.score}
        </Text>
      )}
    </View>
  );
  const label = t('common.labelled', {
    label: t('health.recovery.title'),
    value: score.score ?? t('health.recovery.insufficientData'),
  });
  if (!onPress) {
    return (
      <View role="img" aria-label={label}>
        {pill}
      </View>
    );
  }
  return (
    <Pressable role="button" aria-label={label} onPress={onPress} style={styles.reach}>
      {pill}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    pill: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.xs,
      paddingHorizontal: 12,
      paddingVertical: 6,
      borderWidth: 1,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surface,
    },
    small: { gap: 2, paddingHorizontal: spacing.sm, paddingVertical: 2 },
    score: { ...typography.body, fontWeight: typography.weights.bold },
    scoreSmall: { fontSize: 13 },
    // Higher than it looks, without moving what stands above and below.
    reach: { justifyContent: 'center', minWidth: 44, minHeight: 44, marginVertical: -10 },
  }),
);
