/*
 * Gives the stacks their common look: no built-in header, and the theme's background behind the
 * content.
 */
import type { NativeStackNavigationOptions } from '@react-navigation/native-stack';
import { useColors } from '@/ui/theme/ThemeProvider';

/** Each screen draws its own header. */
export function useStackOptions(): NativeStackNavigationOptions {
  const { background } = useColors();
  return { headerShown: false, contentStyle: { backgroundColor: background } };
}
