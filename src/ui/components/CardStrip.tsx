import { StyleSheet, View } from 'react-native';

/** The straight edge that gives a card its colour; the card needs `overflow: 'hidden'`. */
export function CardStrip({ color }: { color: string }) {
  return <View style={[styles.strip, { backgroundColor: color }]} />;
}

const styles = StyleSheet.create({
  strip: { position: 'absolute', top: 0, bottom: 0, left: 0, width: 4 },
});
