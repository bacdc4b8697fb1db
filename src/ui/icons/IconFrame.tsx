import type { ReactNode } from 'react';
import Svg, { Path } from 'react-native-svg';

export interface IconProps {
  color: string;
  /** Width and height in points. */
  size?: number;
}

const DEFAULT_SIZE = 24;

/**
 * The frame of every line icon: a grid of 24 units, outlines 2 units wide with round ends and
 * corners. A dot is a line too short to see (`h.01`), drawn by its round ends alone.
 */
export function LineIcon({
  color,
  size = DEFAULT_SIZE,
  children,
}: IconProps & { children: ReactNode }) {
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      stroke={color}
      strokeWidth={2}
      strokeLinecap="round"
      strokeLinejoin="round"
    >
      {children}
    </Svg>
  );
}

/** One filled shape; `viewBox` is the square that it is drawn on. */
export function FilledIcon({
  color,
  size = DEFAULT_SIZE,
  viewBox,
  shape,
}: IconProps & { viewBox: string; shape: string }) {
  return (
    <Svg width={size} height={size} viewBox={viewBox}>
      <Path d={shape} fill={color} />
    </Svg>
  );
}
