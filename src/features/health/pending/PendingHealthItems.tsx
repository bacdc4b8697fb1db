import IconHeart from '@tabler/icons-react-native/IconHeart';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { formatNumber } from '@/shared/formatNumber';
import { StatsCard } from '@/ui/components/StatsCard';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { PendingItemRow } from './PendingItemRow';
import { usePendingHealthItems } from './usePendingHealthItems';

/** The same in both palettes. */
const ACCENT = '#FF2D55';

/** Measured values that become the athlete's records once somebody says so. */
export function PendingHealthItems({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const items = usePendingHealthItems(athleteId);
  // The next one moves to where the answer was.
  useCoverLastPress(items.length);
  if (items.length === 0) return null;
  return (
    <StatsCard
      icon={<IconHeart size={22} color={ACCENT} />}
      title={t('health.pending.title')}
      subtitle={t('health.pending.subtitle')}
      trailing={<Text style={styles.count}>{formatNumber(items.length)}</Text>}
      style={styles.card}
    >
      {items.map((item) => (
        <PendingItemRow key={item.id} item={item} />
      ))}
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: { borderWidth: 1, borderColor: `${ACCENT}40` },
    count: {
      ...typography.caption,
      overflow: 'hidden',
      minWidth: 28,
      paddingHorizontal: 8,
      paddingVertical: 2,
      borderRadius: borderRadius.full,
      textAlign: 'center',
      fontWeight: typography.weights.bold,
      color: colors.text,
      backgroundColor: `${ACCENT}40`,
    },
  }),
);
