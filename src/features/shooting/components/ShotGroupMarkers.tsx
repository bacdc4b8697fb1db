import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { mean } from '@/shared/mean';
import type { Shot } from '../model/shot';
import { SHOT_MARKER_SIZE, ShotMarker } from './ShotMarker';

/** The shots of another target. */
export interface ShotGroup {
  shots: readonly Shot[];
  colorIndex: number;
}

interface Look {
  fill: string;
  border: string;
}

const PREVIOUS_SHOT_PALETTE: Look[] = [
  { fill: 'rgba(99, 102, 241, 0.5)', border: '#6366f1' },
  { fill: 'rgba(236, 72, 153, 0.5)', border: '#ec4899' },
  { fill: 'rgba(34, 197, 94, 0.5)', border: '#22c55e' },
  { fill: 'rgba(234, 179, 8, 0.5)', border: '#eab308' },
  { fill: 'rgba(168, 85, 247, 0.5)', border: '#a855f7' },
];

const COMPARE_SHOT_PALETTE: Look[] = [
  { fill: 'rgba(57, 107, 181, 0.6)', border: '#396bb5' },
  { fill: 'rgba(219, 39, 119, 0.6)', border: '#db2777' },
  { fill: 'rgba(16, 185, 129, 0.6)', border: '#10b981' },
  { fill: 'rgba(245, 158, 11, 0.6)', border: '#f59e0b' },
  { fill: 'rgba(139, 92, 246, 0.6)', border: '#8b5cf6' },
];

const kinds = {
  previous: { palette: PREVIOUS_SHOT_PALETTE, borderWidth: 1 },
  compared: { palette: COMPARE_SHOT_PALETTE, borderWidth: 2 },
};

interface Props {
  kind: keyof typeof kinds;
  groups: readonly ShotGroup[];
  /** Of the target's square, in pixels. */
  side: number;
  /** Against the target's zoom. */
  scale: number;
}

export const ShotGroupMarkers = memo(function ShotGroupMarkers(props: Props) {
  const { kind, groups, side, scale } = props;
  const { palette, borderWidth } = kinds[kind];
  return groups.flatMap(({ shots, colorIndex }) => {
    const { fill, border } = palette[colorIndex % palette.length]!;
    return shots.map((shot, index) => (
      <ShotMarker
        key={shot.id}
        number={index + 1}
        left={(shot.position_x / 100) * side}
        top={(shot.position_y / 100) * side}
        color={fill}
        borderColor={border}
        borderWidth={borderWidth}
        scale={scale}
      />
    ));
  });
});

/** The middle of the shots. */
export function AverageMarker({
  shots,
  side,
  scale,
}: Pick<Props, 'side' | 'scale'> & {
  shots: readonly Shot[];
}) {
  const left = (mean(shots.map((shot) => shot.position_x)) / 100) * side;
  const top = (mean(shots.map((shot) => shot.position_y)) / 100) * side;
  return (
    <View
      style={[
        styles.ring,
        {
          left: left - SHOT_MARKER_SIZE / 2,
          top: top - SHOT_MARKER_SIZE / 2,
          transform: [{ scale }],
        },
      ]}
    >
      <View style={styles.dot} />
    </View>
  );
}

const styles = StyleSheet.create({
  ring: {
    position: 'absolute',
    alignItems: 'center',
    justifyContent: 'center',
    width: SHOT_MARKER_SIZE,
    height: SHOT_MARKER_SIZE,
    borderWidth: 2,
    borderRadius: SHOT_MARKER_SIZE / 2,
    borderColor: '#ff6b1f',
    backgroundColor: 'rgba(255, 107, 31, 0.3)',
  },
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: '#ff6b1f' },
});
