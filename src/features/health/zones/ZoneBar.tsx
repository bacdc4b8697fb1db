import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ZONE_COLORS, ZONE_CONFIG, ZONES } from '@/features/trainingload/model/heartRateZones';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import { borderRadius, colors, spacing, typography } from '@/ui/theme/tokens';
import type { ZoneForm } from './useZoneForm';
import { ZoneHandle } from './ZoneHandle';
import { BPM_SLIDER_MAX, BPM_SLIDER_MIN, LIMITED_ZONES, limitBounds, limitOf } from './zoneLimits';

/** In points: a narrower zone has no room for its name. */
const NAME_WIDTH = 40;

/** The five zones side by side, as wide as they are in beats. */
export function ZoneBar({ zones, canEdit }: { zones: ZoneForm; canEdit: boolean }) {
  const { t } = useTranslation();
  const { width, onLayout } = useMeasuredWidth();
  const { settings } = zones.fields;
  const ends = [...LIMITED_ZONES.map((zone) => limitOf(settings, zone)), BPM_SLIDER_MAX];
  const onBar = (bpm: number) => Math.max(BPM_SLIDER_MIN, Math.min(BPM_SLIDER_MAX, bpm));
  return (
    <View onLayout={onLayout} style={canEdit && styles.room}>
      <View aria-hidden style={styles.bar}>
        {ZONES.map((zone, index) => {
          const beats = onBar(ends[index]!) - onBar(ends[index - 1] ?? BPM_SLIDER_MIN);
          const share = Math.max(0, beats) / (BPM_SLIDER_MAX - BPM_SLIDER_MIN);
          const color = ZONE_COLORS[zone];
          return (
            <View
              key={zone}
              style={[styles.zone, { width: `${100 * share}%`, backgroundColor: color }]}
            >
              {share * width >= NAME_WIDTH && <Text style={styles.name}>Z{zone}</Text>}
            </View>
          );
        })}
      </View>
      {canEdit &&
        width > 0 &&
        LIMITED_ZONES.map((zone) => {
          const { min, max } = limitBounds(settings, zone);
          return (
            <ZoneHandle
              key={zone}
              zone={zone}
              name={t(`zones.${ZONE_CONFIG[zone].name}`)}
              bpmValue={limitOf(settings, zone)}
              minBpm={min}
              maxBpm={max}
              sliderWidth={width}
              onDrag={zones.dragLimit}
            />
          );
        })}
    </View>
  );
}

const styles = StyleSheet.create({
  // For the bubbles above the handles.
  room: { paddingTop: spacing.xl, paddingBottom: spacing.xs },
  bar: { flexDirection: 'row', height: 44, overflow: 'hidden', borderRadius: borderRadius.md },
  zone: { alignItems: 'center', justifyContent: 'center' },
  // Reads well on all five, in both palettes.
  name: { ...typography.caption, fontWeight: typography.weights.bold, color: colors.textDark },
});
