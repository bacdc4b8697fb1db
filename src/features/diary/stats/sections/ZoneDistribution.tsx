import IconClock from '@tabler/icons-react-native/IconClock';
import IconMapPin from '@tabler/icons-react-native/IconMapPin';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ZONE_COLORS, ZONE_CONFIG, ZONES } from '@/features/trainingload/model/heartRateZones';
import type { PeriodStats } from '@/features/trainingload/model/periodStats';
import type { ZonePercentages } from '@/features/trainingload/model/zoneSplits';
import { formatStatsPace } from '@/shared/durations';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ZoneDistributionBar } from '../../inputs/zones/ZoneDistributionBar';
import { sumNumbers } from '../../model/sumNumbers';
import { FigureRow, FigureRows } from './FigureRow';

const minutesText = (minutes: number) => `${formatNumber(rounded(minutes))} min`;
const kilometresText = (km: number) => `${formatNumber(rounded(km, 10), 1)} km`;

/** How time and distance split over the zones; nothing without either. */
export function ZoneDistribution({ stats }: { stats: PeriodStats }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const zones = stats.zoneDistribution;
  const { byDuration, byDistance, hasDurationData, hasDistanceData } = zones;
  if (!hasDurationData && !hasDistanceData) return null;
  const used = ZONES.filter((zone) => byDuration[zone] > 0 || byDistance[zone] > 0);
  return (
    <StatsCard title={t('zones.distribution')}>
      {hasDurationData && (
        <Shares
          Icon={IconClock}
          label={t('zones.byDuration')}
          percentages={zones.percentagesByDuration}
        />
      )}
      {hasDistanceData && (
        <Shares
          Icon={IconMapPin}
          label={t('zones.byDistance')}
          percentages={zones.percentagesByDistance}
        />
      )}
      <FigureRows>
        {used.map((zone) => {
          const { name, rpeMin, rpeMax } = ZONE_CONFIG[zone];
          const pace = zones.paces[zone];
          return (
            <FigureRow
              key={zone}
              badge={
                <View style={[styles.badge, { backgroundColor: ZONE_COLORS[zone] }]}>
                  <Text style={styles.badgeText}>{`Z${zone}`}</Text>
                </View>
              }
              name={t(`zones.${name}`)}
              detail={`RPE ${rpeMin}-${rpeMax}`}
              figures={[
                ...(hasDurationData
                  ? [
                      {
                        value: minutesText(byDuration[zone]),
                        notes: [formatPercent(rounded(zones.percentagesByDuration[zone]))],
                      },
                    ]
                  : []),
                ...(hasDistanceData
                  ? [
                      {
                        value: kilometresText(byDistance[zone]),
                        notes: [formatPercent(rounded(zones.percentagesByDistance[zone]))],
                      },
                    ]
                  : []),
                ...(pace
                  ? [{ value: formatStatsPace(pace), notes: [t('diary.stats.perKm')] }]
                  : []),
              ]}
            />
          );
        })}
      </FigureRows>
      <View style={styles.totals}>
        {hasDurationData && (
          <Text style={styles.total}>
            {t('common.labelled', {
              label: t('zones.timeInZone'),
              value: minutesText(sumNumbers(Object.values(byDuration))),
            })}
          </Text>
        )}
        {hasDistanceData && (
          <Text style={styles.total}>
            {t('common.labelled', {
              label: t('zones.distanceInZone'),
              value: kilometresText(sumNumbers(Object.values(byDistance))),
            })}
          </Text>
        )}
      </View>
    </StatsCard>
  );
}

interface SharesProps {
  Icon: typeof IconClock;
  label: string;
  percentages: ZonePercentages;
}

function Shares({ Icon, label, percentages }: SharesProps) {
  const colors = useColors();
  const styles = useStyles();
  return (
    <View style={styles.shares}>
      <View style={styles.sharesLabel}>
        <Icon size={12} color={colors.textSecondary} />
        <Text style={styles.total}>{label}</Text>
      </View>
      <ZoneDistributionBar percentages={percentages} height={14} showLabels />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    shares: { gap: spacing.xs },
    sharesLabel: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
    badge: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 28,
      height: 28,
      borderRadius: borderRadius.full,
    },
    badgeText: { ...typography.badge, color: colors.textDark },
    totals: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.md, rowGap: spacing.xs },
    total: { fontSize: 12, color: colors.textSecondary },
  }),
);
