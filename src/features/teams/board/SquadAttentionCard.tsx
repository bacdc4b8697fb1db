/*
 * Sums up today's flagged athletes in a pressable card, at most three by name and the rest as a
 * number. It draws nothing while the store's flag is off, while there is no board or while nobody
 * is flagged. The whole card is a single button, so its label has to say what the rows show, and
 * where a press leads is up to the parent.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { CardStrip } from '@/ui/components/CardStrip';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { ArrowRightIcon } from '@/ui/icons/arrowIcons';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { SignalPill } from './SignalPill';
import { reasonText } from './signals';
import { useTodaysBoard } from './useTodaysBoard';

/**
 * Both the rows and the number left over are reckoned from this, so they can't drift apart.
 */
const SHOWN = 3;

/** On the home screen: who needs their coach today. Nothing when nobody does. */
export function SquadAttentionCard({ onPress }: { onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const isWanted = useStore((state) => state.showSquadAttention);
  // Hooks must run on every render, so this one can't move below the early return; it is handed
  // the flag instead.
  const { board } = useTodaysBoard('SquadAttentionCard', isWanted);
  // A board that hasn't come counts as nobody flagged: the card stays away and shows neither a
  // placeholder nor an error.
  const attention = board?.attention ?? [];
  if (!isWanted || attention.length === 0) return null;
  const shown = attention.slice(0, SHOWN);
  // With 5 flagged, 3 are shown and 2 are left over. With 2 flagged this is -1, so moreText
  // becomes false and drops out of both the label and the card.
  const more = attention.length - SHOWN;
  const moreText = more > 0 && t('coachBoard.andMoreFlagged', { count: more });
  // The label joins the heading, each shown athlete with the reason, and the number left over, if
  // any, with commas.
  return (
    <Pressable
      role="button"
      aria-label={[
        t('coachBoard.needsAttention'),
        ...shown.map((athlete) =>
          t('common.labelled', { label: athlete.name, value: reasonText(athlete, t) }),
        ),
        moreText,
      ]
        .filter(Boolean)
        .join(', ')}
      onPress={() => {
        haptics.light();
        onPress();
      }}
      style={({ pressed }) => [
        styles.card,
        isTablet && styles.cardTablet,
        pressed && styles.pressed,
      ]}
    >
      <CardStrip color={colors.warning} />
      <View style={styles.line}>
        <WarningIcon size={20} color={colors.warning} />
        <Text style={styles.title}>{t('coachBoard.needsAttention')}</Text>
        <Text style={styles.count}>{attention.length}</Text>
        <ArrowRightIcon size={20} color={colors.textSecondary} />
      </View>
      {shown.map((athlete) => (
        <View key={athlete.athlete_id} style={styles.line}>
          <SignalPill signal={athlete} style={styles.pill} />
          <View style={styles.texts}>
            <Text numberOfLines={2} style={styles.name}>
              {athlete.name}
            </Text>
            <Text numberOfLines={1} style={styles.detail}>
              {reasonText(athlete, t)}
            </Text>
          </View>
        </View>
      ))}
      {moreText && <Text style={styles.detail}>{moreText}</Text>}
    </Pressable>
  );
}

/**
 * The hidden overflow clips the coloured strip to the card's round corners. The pill's least width
 * lets the names start at the same place beside short signals.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: 12,
      padding: spacing.md,
      overflow: 'hidden',
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    cardTablet: { gap: spacing.md, padding: spacing.lg },
    pressed: { opacity: 0.7 },
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    count: {
      ...typography.body,
      fontWeight: typography.weights.bold,
      color: colors.text,
    },
    pill: { minWidth: 88 },
    texts: { flex: 1 },
    name: { ...typography.caption, fontWeight: typography.weights.medium, color: colors.text },
    detail: { ...typography.small, color: colors.textSecondary },
  }),
);
