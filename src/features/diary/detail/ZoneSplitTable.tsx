import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { isZone, ZONE_COLORS } from '@/features/trainingload/model/heartRateZones';
import { getZonePercentages, modeOfSplits } from '@/features/trainingload/model/zoneSplits';
import { formatDuration } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ZoneDistributionBar } from '../inputs/zones/ZoneDistributionBar';
import type { ZoneSplit } from '../model/diaryActivity';

const isSet = (amount: number | null | undefined): amount is number => (amount ?? 0) > 0;

/** How an activity was split over the zones, by time where that is known. */
export function ZoneSplitTable({ splits }: { splits: readonly ZoneSplit[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (splits.length === 0) return null;
  const shown = splits
    .filter((split) => isSet(split.duration_minutes) || isSet(split.distance_km))
    .sort((a, b) => a.zone - b.zone);
  return (
    <View style={styles.section}>
      <Text style={styles.label}>{t('zones.distribution')}</Text>
      <ZoneDistributionBar
        percentages={getZonePercentages(splits, modeOfSplits(splits))}
        height={10}
        showLabels
      />
      <View style={styles.zones}>
        {shown.map(({ zone, duration_minutes: minutes, distance_km: km }, index) => (
          // A zone may come twice.
          <View key={index} style={styles.zone}>
            <Text style={[styles.chip, isZone(zone) && { backgroundColor: ZONE_COLORS[zone] }]}>
              {`Z${zone}`}
            </Text>
            {isSet(minutes) && <Text style={styles.amount}>{formatDuration(minutes)}</Text>}
            {isSet(km) && (
              <Text style={isSet(minutes) ? styles.second : styles.amount}>
                {`${formatNumber(Math.round(km * 10) / 10, 1)} km`}
              </Text>
            )}
          </View>
        ))}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: 6 },
    label: { ...typography.label, color: colors.textSecondary },
    zones: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 12, rowGap: 6 },
    zone: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
    chip: {
      overflow: 'hidden',
      paddingHorizontal: 5,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      ...typography.badge,
      color: colors.textDark,
    },
    amount: { ...typography.caption, color: colors.text },
    second: { ...typography.caption, color: colors.textSecondary },
  }),
);
