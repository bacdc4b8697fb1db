import IconBolt from '@tabler/icons-react-native/IconBolt';
import IconCalendar from '@tabler/icons-react-native/IconCalendar';
import IconClock from '@tabler/icons-react-native/IconClock';
import IconFlame from '@tabler/icons-react-native/IconFlame';
import IconMapPin from '@tabler/icons-react-native/IconMapPin';
import IconTrendingUp from '@tabler/icons-react-native/IconTrendingUp';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { PeriodStats } from '@/features/trainingload/model/periodStats';
import { formatStatsPace, formatTotalDuration } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { CardStrip } from '@/ui/components/CardStrip';
import { ChangeBadge } from '@/ui/components/ChangeBadge';
import { wholeWords } from '@/ui/hooks/useWordRoom';
import { type PeriodChange, periodChange } from '@/ui/periodChange';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { formatStatsDistance } from './figures';

type Icon = typeof IconBolt;

interface Props {
  current: PeriodStats;
  previous: PeriodStats;
}

/** The period's totals, the two largest against the period before. */
export function HeroCards({ current, previous }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { totalDistance, totalDuration, totalElevationGain, avgIntensity, avgPace } = current;
  return (
    <View testID="stats-totals" style={styles.cards}>
      <View style={[styles.cards, isTablet && styles.sideBySide]}>
        <LargeCard
          Icon={IconMapPin}
          color={colors.textAccent}
          label={t('diary.stats.totalDistance')}
          value={formatStatsDistance(totalDistance)}
          unit="km"
          change={periodChange(totalDistance, previous.totalDistance)}
        />
        <LargeCard
          Icon={IconClock}
          color={colors.info}
          label={t('diary.stats.totalTime')}
          value={formatTotalDuration(totalDuration)}
          change={periodChange(totalDuration, previous.totalDuration)}
        />
      </View>
      <View style={styles.small}>
        <SmallCard
          Icon={IconCalendar}
          color={colors.textSecondary}
          label={t('diary.stats.sessions', { count: current.sessionCount })}
          value={formatNumber(current.sessionCount)}
        />
        {totalElevationGain > 0 && (
          <SmallCard
            Icon={IconTrendingUp}
            color="#A2845E"
            label={`${t('diary.elevation')} (m)`}
            value={formatNumber(rounded(totalElevationGain))}
          />
        )}
        <SmallCard
          Icon={IconFlame}
          color={colors.warning}
          label={t('diary.stats.avgRPE')}
          value={avgIntensity ? formatNumber(rounded(avgIntensity, 10), 1) : '-'}
        />
        <SmallCard
          Icon={IconBolt}
          color={colors.success}
          label={t('zones.avgPace')}
          value={formatStatsPace(avgPace)}
        />
      </View>
    </View>
  );
}

interface CardProps {
  Icon: Icon;
  color: string;
  label: string;
  value: string;
}

function LargeCard(props: CardProps & { unit?: string; change: PeriodChange | null }) {
  const { Icon, color, label, value, unit, change } = props;
  const styles = useStyles();
  const { isTablet } = useResponsive();
  return (
    <View style={[styles.large, isTablet && styles.half]}>
      <CardStrip color={color} />
      <View style={styles.heading}>
        <Icon size={16} color={color} />
        <Text numberOfLines={1} style={styles.label}>
          {label}
        </Text>
      </View>
      <View style={styles.figure}>
        <Text style={styles.value}>
          {value}
          {unit && <Text style={styles.unit}> {unit}</Text>}
        </Text>
        <ChangeBadge change={change} />
      </View>
    </View>
  );
}

/** Browsers make no letters smaller to fit: large ones take a second row. */
const browserCard = wholeWords && { ...wholeWords, flexBasis: 0 };

function SmallCard({ Icon, color, label, value }: CardProps) {
  const styles = useStyles();
  return (
    <View style={[styles.smallCard, browserCard]}>
      <Icon size={16} color={color} />
      <Text numberOfLines={1} adjustsFontSizeToFit minimumFontScale={0.6} style={styles.smallValue}>
        {value}
      </Text>
      <Text numberOfLines={2} style={styles.smallLabel}>
        {label}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    cards: { gap: spacing.sm },
    sideBySide: { flexDirection: 'row' },
    half: { flex: 1 },
    large: {
      overflow: 'hidden',
      gap: spacing.xs,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    heading: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    label: { ...typography.label, flexShrink: 1, color: colors.textSecondary },
    figure: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: spacing.sm,
    },
    value: { fontSize: 32, fontWeight: typography.weights.bold, color: colors.text },
    unit: { fontSize: 18, color: colors.textSecondary },
    small: { flexDirection: 'row', flexWrap: browserCard ? 'wrap' : 'nowrap', gap: spacing.sm },
    // As wide as its label needs: four equal ones would break a word on a narrow phone.
    smallCard: {
      flexGrow: 1,
      flexShrink: 1,
      alignItems: 'center',
      gap: 2,
      paddingHorizontal: 4,
      paddingVertical: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    smallValue: { ...typography.h3, color: colors.text },
    smallLabel: { fontSize: 11, textAlign: 'center', color: colors.textSecondary },
  }),
);
