import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { CoachBoardRow } from './readinessBoard';
import { SignalPill } from './SignalPill';
import { recencyText } from './signals';

interface Props {
  row: CoachBoardRow;
  onPress: (athleteId: string) => void;
}

/** An athlete of the squad: shooting, last session, the plan's week, and how they are today. */
export const BoardRow = memo(function BoardRow({ row, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { accuracy_30d: value, plan } = row;
  const details = [
    value === null ? t('coachBoard.noShooting') : t('coachBoard.accuracy30d', { value }),
    recencyText(row.days_since_session, t),
    plan && t('coachBoard.planWeek', { week: plan.week, done: plan.done, planned: plan.planned }),
  ];
  return (
    <Pressable
      role="button"
      onPress={() => onPress(row.athlete_id)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {row.name}
        </Text>
        <Text numberOfLines={2} style={styles.detail}>
          {details.filter(Boolean).join(' · ')}
        </Text>
      </View>
      <SignalPill signal={row} />
    </Pressable>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 64,
      marginBottom: spacing.sm,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
    texts: { flex: 1, gap: 2 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
  }),
);
