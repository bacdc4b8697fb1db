import { memo } from 'react';
import { PixelRatio, Platform, StyleSheet } from 'react-native';
import Svg, { Circle, Line } from 'react-native-svg';

interface Props {
  /** Of the outer white edge. */
  diameter: number;
}

/** Radii as shares of the black face's, in the order in which the discs lie on each other. */
const TARGET_RING_RATIOS = {
  outerWhiteBorder: 1.035,
  mainBlack: 1,
  whiteRingOuter: 0.413,
  whiteRingInner: 0.391,
};

const guides = [
  { ratio: 0.194, color: '#ff6b1f' },
  { ratio: 0.694, color: '#ff6b1f' },
  { ratio: 0.343, color: '#396bb5' },
  { ratio: 0.955, color: '#396bb5' },
];

// Android draws it into a picture, which has to bear the largest zoom.
const TARGET_SUPERSAMPLE = Platform.OS === 'web' ? 1 : 3;
/** Of that picture, in pixels a side: 64 MB. On a large tablet three times the size would be 113. */
const LARGEST_PICTURE = 4096;

const CROSS = 6;

/** Never drawn anew while shots are added. */
export const TargetFace = memo(function TargetFace({ diameter }: Props) {
  const middle = diameter / 2;
  const black = middle / TARGET_RING_RATIOS.outerWhiteBorder;
  const largest = LARGEST_PICTURE / (diameter * PixelRatio.get());
  const supersample = Math.max(1, Math.min(TARGET_SUPERSAMPLE, largest));
  const drawn = diameter * supersample;
  const disc = (ratio: number, fill: string) => (
    <Circle cx={middle} cy={middle} r={black * ratio} fill={fill} />
  );
  const dashed = { stroke: '#a3a3a3', strokeWidth: 0.5, strokeDasharray: '2,2', opacity: 0.42 };
  const cross = { stroke: '#ff6b1f', strokeWidth: 1 };
  return (
    <Svg
      width={drawn}
      height={drawn}
      viewBox={`0 0 ${diameter} ${diameter}`}
      style={[
        styles.face,
        {
          left: (diameter - drawn) / 2,
          top: (diameter - drawn) / 2,
          transform: [{ scale: 1 / supersample }],
        },
      ]}
    >
      {disc(TARGET_RING_RATIOS.outerWhiteBorder, '#ffffff')}
      {/* Where it ends counts, also on a white ground. */}
      <Circle cx={middle} cy={middle} r={middle - 0.5} fill="none" stroke="#a3a3a3" />
      {disc(TARGET_RING_RATIOS.mainBlack, '#000000')}
      {disc(TARGET_RING_RATIOS.whiteRingOuter, '#ffffff')}
      {disc(TARGET_RING_RATIOS.whiteRingInner, '#000000')}
      <Line x1={middle} y1={0} x2={middle} y2={diameter} {...dashed} />
      <Line x1={0} y1={middle} x2={diameter} y2={middle} {...dashed} />
      {guides.map(({ ratio, color }) => (
        <Circle
          key={ratio}
          cx={middle}
          cy={middle}
          r={black * ratio}
          fill="none"
          stroke={color}
          strokeWidth={0.5}
          strokeDasharray="2,2"
        />
      ))}
      <Line x1={middle - CROSS} y1={middle} x2={middle + CROSS} y2={middle} {...cross} />
      <Line x1={middle} y1={middle - CROSS} x2={middle} y2={middle + CROSS} {...cross} />
    </Svg>
  );
});

const styles = StyleSheet.create({ face: { position: 'absolute' } });
