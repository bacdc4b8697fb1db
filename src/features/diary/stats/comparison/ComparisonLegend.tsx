/*
 * Offers the chips that decide what the comparison chart shows. It reads the chart to learn which
 * series and zones have data, and reads the current selection from `choices`. It keeps no state of
 * its own: a tap calls a method of `choices`, and the new selection comes back through the props.
 * Turning the zones on opens two further rows, one for the measure and one for the single zones.
 */
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { CYCLE_PHASE_COLORS } from '@/features/health/model/cyclePhaseOverlays';
import { ZONE_COLORS, ZONES, type Zone } from '@/features/trainingload/model/heartRateZones';
import type { StatsChartSeries } from '@/features/trainingload/model/statsChartSeries';
import { FilterChips } from '@/ui/components/FilterChips';
import { StatsChip, StatsChips } from '@/ui/components/StatsChip';
import type { ZoneMetric } from './ComparisonPicture';
import { type SeriesKey, seriesKeys, seriesOf } from './statsSeries';
import type { ComparisonChoices } from './useComparisonChoices';

interface Props {
  chart: StatsChartSeries;
  choices: ComparisonChoices;
  hasPhases: boolean;
}

/**
 * Translation keys for the measures of a zone. The chips follow the order of this object, since
 * the component walks its keys.
 */
const zoneMetrics = {
  duration: 'diary.duration',
  distance: 'diary.distance',
  pace: 'diary.pace',
} as const;

/** What can be seen in the comparison, and what is. */
export function ComparisonLegend({ chart, choices, hasPhases }: Props) {
  const { t } = useTranslation();
  const { series, showZones, zoneMetric } = choices;
  // A series without data in this chart gets no chip, though it may still be selected. Filtering
  // `seriesKeys` instead of the selection keeps the chips in a fixed order, whatever was tapped
  // first.
  const offered = seriesKeys.filter((key) => seriesOf(key).hasData(chart));
  const nameOf = (key: SeriesKey) => {
    const { name, unit } = seriesOf(key);
    // These two names are shown as they stand; the others are translation keys.
    const text = name === 'HRV' || name === 'VO₂max' ? name : t(name);
    return unit ? `${text} (${unit})` : text;
  };
  // Pace needs zone paces in the chart, while duration and distance are offered whenever the zone
  // rows show.
  const metrics = (Object.keys(zoneMetrics) as ZoneMetric[]).filter(
    (metric) => metric !== 'pace' || chart.hasZonePaceData,
  );
  return (
    <>
      <FilterChips
        multiSelect
        options={[
          ...offered.map((key) => ({ key, label: nameOf(key), color: seriesOf(key).color })),
          ...(hasPhases
            ? [
                {
                  key: 'phases' as const,
                  label: t('cycle.chartOverlay.phaseColors'),
                  icon: <Swatches colors={Object.values(CYCLE_PHASE_COLORS)} />,
                },
              ]
            : []),
          ...(chart.hasZoneData
            ? [
                {
                  key: 'zones' as const,
                  label: t('diary.zones'),
                  icon: <Swatches colors={Object.values(ZONE_COLORS)} />,
                },
              ]
            : []),
        ]}
        selectedKeys={[
          ...series,
          ...(choices.showPhases ? ['phases' as const] : []),
          ...(showZones ? ['zones' as const] : []),
        ]}
        onToggle={(key) => {
          // The two extra keys go first, which leaves a series key for `toggleSeries`; the last
          // check ignores an empty key.
          if (key === 'phases') choices.togglePhases();
          else if (key === 'zones') choices.toggleZones();
          else if (key) choices.toggleSeries(key);
        }}
      />
      {showZones && chart.hasZoneData && (
        <>
          <StatsChips>
            {metrics.map((metric) => (
              <StatsChip
                key={metric}
                text={t(zoneMetrics[metric])}
                isOn={metric === zoneMetric}
                onPress={() => choices.setZoneMetric(metric)}
              />
            ))}
          </StatsChips>
          <FilterChips
            multiSelect
            options={ZONES.map((zone) => ({
              key: String(zone),
              label: `Z${zone}`,
              color: ZONE_COLORS[zone],
            }))}
            selectedKeys={choices.zones.map(String)}
            onToggle={(key) => choices.toggleZone(Number(key) as Zone)}
          />
        </>
      )}
    </>
  );
}

/** The colours that a choice adds to the chart. */
function Swatches({ colors }: { colors: readonly string[] }) {
  // The colour is the React key, so a list must not hold the same one twice.
  return (
    <View style={{ flexDirection: 'row', gap: 2 }}>
      {colors.map((color) => (
        <View
          key={color}
          style={{ width: 4, height: 12, borderRadius: 2, backgroundColor: color }}
        />
      ))}
    </View>
  );
}
