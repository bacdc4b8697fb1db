import { memo } from 'react';
import Svg, { Circle } from 'react-native-svg';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Shot, Stance } from '../model/shot';
import { STANDING_HIT_RADIUS } from '../model/targetGeometry';

interface Props {
  shots?: readonly Pick<Shot, 'id' | 'position_x' | 'position_y'>[];
  stance?: Stance;
  size?: number;
}

/** A small picture of a target, the same for both stances. Shots far beside it are cut off. */
export const MiniTarget = memo(function MiniTarget({ shots = [], size = 56 }: Props) {
  const colors = useColors();
  const middle = size / 2;
  const radius = 0.45 * size;
  const place = (position: number) => middle + ((position - 50) / STANDING_HIT_RADIUS) * radius;
  const ring = { cx: middle, cy: middle, fill: 'none', stroke: colors.textSecondary };
  return (
    <Svg aria-hidden width={size} height={size}>
      <Circle {...ring} r={radius} />
      <Circle {...ring} r={0.391 * radius} />
      {shots.map((shot) => (
        <Circle
          key={shot.id}
          cx={place(shot.position_x)}
          cy={place(shot.position_y)}
          r={0.05 * size}
          fill={colors.textAccent}
        />
      ))}
    </Svg>
  );
});
