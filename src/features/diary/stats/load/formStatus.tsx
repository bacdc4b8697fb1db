import IconBolt from '@tabler/icons-react-native/IconBolt';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import IconSparkles from '@tabler/icons-react-native/IconSparkles';
import { StyleSheet, View } from 'react-native';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Palette } from '@/ui/theme/tokens';
import { borderRadius, chartColors } from '@/ui/theme/tokens';

export const LOAD_COLORS = {
  ctl: chartColors.green,
  atl: chartColors.red,
  tsb: chartColors.blue,
} as const;

export const FORM_STATUSES = ['fresh', 'neutral', 'fatigued'] as const;
export type FormStatus = (typeof FORM_STATUSES)[number];

/** A word that only a newer server knows is neutral. */
export const readFormStatus = (text: string): FormStatus =>
  text === 'fresh' || text === 'fatigued' ? text : 'neutral';

/** Of words and figures; the palette's own can be read on its cards. */
export const formStatusColor = (status: FormStatus, colors: Palette): string =>
  ({ fresh: colors.success, neutral: colors.warning, fatigued: colors.error })[status];

const icons = { fresh: IconSparkles, neutral: IconBolt, fatigued: IconHeart };

export function FormStatusBadge({ status, size }: { status: FormStatus; size: number }) {
  const colors = useColors();
  const color = formStatusColor(status, colors);
  const Icon = icons[status];
  return (
    <View style={[styles.badge, { width: size, height: size, backgroundColor: `${color}25` }]}>
      <Icon size={size * 0.55} color={color} />
    </View>
  );
}

const styles = StyleSheet.create({
  badge: { alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.full },
});
