import { useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import Svg, { Path } from 'react-native-svg';
import { useMeasuredSize } from '@/ui/hooks/useMeasuredSize';
import { borderRadius, darkColors } from '@/ui/theme/tokens';
import { MovingTarget } from './MovingTarget';
import type { TrackingSettings } from './TrackingSettingRows';
import { placeIn, trajectoryOf } from './trackingPatterns';

/** Where the target moves. It is dark in both palettes: the eyes follow what is bright. */
export function TrackingField({ settings, speed }: { settings: TrackingSettings; speed: number }) {
  const { pattern, ranges, targetSize } = settings;
  const { size: room, onLayout } = useMeasuredSize();
  const place = useMemo(
    () => room && placeIn(room, ranges, targetSize),
    [room, ranges, targetSize],
  );
  const trajectory = useMemo(() => place && trajectoryOf(pattern, place), [pattern, place]);
  return (
    <View onLayout={onLayout} style={styles.field}>
      {trajectory && settings.showsLine && (
        <Svg width={room?.width} height={room?.height}>
          <Path
            d={trajectory}
            fill="none"
            stroke={settings.lineColor}
            strokeWidth={settings.lineThickness}
            opacity={0.5}
          />
        </Svg>
      )}
      {place && settings.showsTarget && (
        <MovingTarget
          pattern={pattern}
          place={place}
          speed={speed}
          radius={targetSize}
          color={settings.targetColor}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: {
    flex: 1,
    overflow: 'hidden',
    borderRadius: borderRadius.lg,
    backgroundColor: darkColors.background,
  },
});
