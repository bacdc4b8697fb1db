import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { Card } from '@/ui/components/Card';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { CoachBoardAttention } from './readinessBoard';
import { SignalPill } from './SignalPill';
import { reasonText } from './signals';

interface Props {
  attention: readonly CoachBoardAttention[];
  /** So many more went quiet. */
  unlisted: number;
  onPress: (athleteId: string) => void;
}

/** Who needs their coach, and why. */
export function AttentionList({ attention, unlisted, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const shown = useGrowingPart(attention);
  return (
    <Card>
      <View style={styles.header}>
        <WarningIcon size={22} color={colors.warning} />
        <Text role="heading" aria-level={2} style={styles.title}>
          {t('coachBoard.needsAttention')}
        </Text>
      </View>
      {shown.map((athlete) => (
        <AttentionRow
          key={`${athlete.athlete_id} ${athlete.label_code}`}
          athlete={athlete}
          onPress={onPress}
        />
      ))}
      {attention.length === 0 && <Text style={styles.detail}>{t('coachBoard.allGood')}</Text>}
      {unlisted > 0 && (
        <Text style={styles.detail}>{t('coachBoard.andMore', { count: unlisted })}</Text>
      )}
    </Card>
  );
}

interface RowProps {
  athlete: CoachBoardAttention;
  onPress: (athleteId: string) => void;
}

const AttentionRow = memo(function AttentionRow({ athlete, onPress }: RowProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const color = athlete.severity === 0 ? colors.error : colors.warning;
  return (
    <Pressable
      role="button"
      onPress={() => onPress(athlete.athlete_id)}
      style={({ pressed }) => [
        styles.row,
        { borderLeftColor: color, backgroundColor: `${color}15` },
        pressed && styles.pressed,
      ]}
    >
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {athlete.name}
        </Text>
        <Text numberOfLines={2} style={styles.detail}>
          {reasonText(athlete, t)}
        </Text>
      </View>
      <SignalPill signal={athlete} />
    </Pressable>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: { ...typography.h3, color: colors.text },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 56,
      paddingHorizontal: 12,
      paddingVertical: spacing.sm,
      borderLeftWidth: 3,
      borderRadius: borderRadius.md,
    },
    pressed: { opacity: 0.7 },
    texts: { flex: 1, gap: 2 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
  }),
);
