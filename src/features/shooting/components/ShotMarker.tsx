import { memo } from 'react';
import { StyleSheet, Text } from 'react-native';
import { typography } from '@/ui/theme/tokens';
import { calculateDistanceFromCenter, STANDING_HIT_RADIUS } from '../model/targetGeometry';

export const SHOT_MARKER_SIZE = 24;

export const SHOT_ZONE_COLORS = {
  proneHit: '#22c55e',
  standingHit: '#eab308',
  miss: '#ef4444',
} as const;

/** The inner black disc; a prone hit ends a little earlier. */
const PRONE_ZONE_RATIO = 0.391;

/** By where the shot lies, whatever the stance. */
export function zoneColor(x: number, y: number): string {
  const ratio = calculateDistanceFromCenter(x, y) / STANDING_HIT_RADIUS;
  if (ratio <= PRONE_ZONE_RATIO) return SHOT_ZONE_COLORS.proneHit;
  return ratio <= 1 ? SHOT_ZONE_COLORS.standingHit : SHOT_ZONE_COLORS.miss;
}

interface Props {
  number: number;
  /** Pixels from the top left corner of the target's square. */
  left: number;
  top: number;
  color: string;
  borderColor?: string;
  borderWidth?: number;
  size?: number;
  /** Against the target's zoom. */
  scale: number;
  label?: string;
}

/** A numbered disc on the target. One element, since it has to be there in the next frame. */
export const ShotMarker = memo(function ShotMarker(props: Props) {
  const { number, left, top, color, scale, label } = props;
  const { size = SHOT_MARKER_SIZE, borderColor = '#FFFFFF', borderWidth = size / 12 } = props;
  return (
    <Text
      aria-label={label}
      aria-hidden={label === undefined}
      allowFontScaling={false}
      style={[
        styles.disc,
        {
          left: left - size / 2,
          top: top - size / 2,
          width: size,
          height: size,
          borderRadius: size / 2,
          borderWidth,
          borderColor,
          backgroundColor: color,
          fontSize: (size / SHOT_MARKER_SIZE) * 11,
          lineHeight: size - 2 * borderWidth,
          transform: scale === 1 ? undefined : [{ scale }],
        },
      ]}
    >
      {number}
    </Text>
  );
});

const styles = StyleSheet.create({
  disc: {
    position: 'absolute',
    overflow: 'hidden',
    textAlign: 'center',
    textAlignVertical: 'center',
    includeFontPadding: false,
    fontWeight: typography.weights.bold,
    color: '#FFFFFF',
  },
});
