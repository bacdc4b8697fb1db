import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { haptics } from '@/ui/haptics';
import type { IconProps } from '@/ui/icons/IconFrame';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing } from '@/ui/theme/tokens';

const TABLET_SIZE = 64;
/** Of the bar at the left edge in landscape. */
const TAB_BAR_WIDTH = 64;

/** A scrolling screen leaves so much free below its content, so that the button covers nothing. */
export const FLOATING_BUTTON_CLEARANCE = spacing.xl + TABLET_SIZE + spacing.md;

interface Props {
  Icon: (props: IconProps) => ReactNode;
  label: string;
  hint?: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** In the lower right corner of what it stands in, where a thumb reaches it. */
export function FloatingButton({ Icon, label, hint, onPress, style }: Props) {
  const styles = useStyles();
  const colors = useColors();
  const { isTablet, isLandscape, width, contentMaxWidth } = useResponsive();
  // Beside the column where there is room, so that it neither covers a row nor stands far off.
  const side = (width - (isLandscape ? TAB_BAR_WIDTH : 0) - contentMaxWidth) / 2;
  const right = Math.max(side - TABLET_SIZE + spacing.sm, spacing.lg);
  return (
    <Pressable
      role="button"
      aria-label={label}
      accessibilityHint={hint}
      onPress={() => {
        haptics.medium();
        onPress();
      }}
      style={[styles.button, isTablet && styles.tablet, { right }, style]}
    >
      <Icon size={isTablet ? 28 : 24} color={colors.textDark} />
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    button: {
      position: 'absolute',
      right: spacing.lg,
      bottom: spacing.xl,
      alignItems: 'center',
      justifyContent: 'center',
      width: 56,
      height: 56,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
      boxShadow: '0 4px 12px rgba(0, 0, 0, 0.35)',
    },
    tablet: { width: TABLET_SIZE, height: TABLET_SIZE },
  }),
);
