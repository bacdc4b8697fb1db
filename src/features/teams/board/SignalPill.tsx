import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, Text, type TextStyle } from 'react-native';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';
import { toneColors } from '../model/displayTone';
import type { Signal } from '../model/readinessBoard';
import { signalText, signalTone } from './signals';

/** An athlete's day in a word, with a shape for who can't tell the colours apart. */
export function SignalPill({ signal, style }: { signal: Signal; style?: StyleProp<TextStyle> }) {
  const { t } = useTranslation();
  const color = useColors()[toneColors[signalTone(signal.tone)]];
  return <Text style={[styles.pill, { color }, style]}>{signalText(signal, t)}</Text>;
}

const styles = StyleSheet.create({
  pill: { ...typography.caption, fontWeight: typography.weights.bold },
});
