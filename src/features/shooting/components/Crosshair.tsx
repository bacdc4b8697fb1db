import { StyleSheet, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';

interface Props {
  /** Pixels from the top left corner of the target's square. */
  left: number;
  top: number;
  /** Against the target's zoom. */
  scale: number;
}

const SIZE = 40;
const LINES = 'M20 2v10M20 28v10M2 20h10M28 20h10';

/** Where Enter sets the next shot. It is seen on the black face and beside it. */
export function Crosshair({ left, top, scale }: Props) {
  return (
    <View
      style={[styles.box, { left: left - SIZE / 2, top: top - SIZE / 2, transform: [{ scale }] }]}
    >
      <Svg width={SIZE} height={SIZE}>
        <Path d={LINES} stroke="#000000" strokeWidth={5} />
        <Path d={LINES} stroke="#FFFFFF" strokeWidth={2} />
        <Circle cx={20} cy={20} r={2.5} fill="#FFFFFF" stroke="#000000" />
      </Svg>
    </View>
  );
}

const styles = StyleSheet.create({ box: { position: 'absolute' } });
