import { StyleSheet, View } from 'react-native';
import Svg, { Line } from 'react-native-svg';
import { type GuideKind, guideSegments } from './guideSegments';

interface Props {
  kind: GuideKind;
  /** Points, of the box that it covers. */
  width: number;
  height: number;
  color?: string;
}

/** Lets every touch through to the picture. */
export function GuideOverlay({ kind, width, height, color = 'rgba(255,255,255,0.45)' }: Props) {
  const segments = guideSegments(kind, width, height);
  if (segments.length === 0) return null;
  return (
    <View aria-hidden style={styles.cover}>
      <Svg width={width} height={height}>
        {segments.map((segment) => (
          <Line key={Object.values(segment).join()} {...segment} stroke={color} strokeWidth={1} />
        ))}
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({ cover: { ...StyleSheet.absoluteFill, pointerEvents: 'none' } });
