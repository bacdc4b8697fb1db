import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { haptics } from '@/ui/haptics';
import type { IconProps } from '@/ui/icons/IconFrame';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

const SIZE = 56;
const TABLET_SIZE = 64;

/** A scrolling screen leaves so much free below its content, so that the button covers nothing. */
export const FLOATING_BUTTON_CLEARANCE = spacing.xl + TABLET_SIZE + spacing.md;

/**
 * On a phone, from the edge of the window. What is wider can be pressed beside the button wherever the page is
 * scrolled to; a row of small buttons ends before it.
 */
export const FLOATING_BUTTON_REACH = spacing.lg + SIZE + spacing.sm;

interface Props {
  Icon: (props: IconProps) => ReactNode;
  label: string;
  hint?: string;
  /** The icon alone would not tell what it does. */
  isLabelShown?: boolean;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** In the lower right corner of what it stands in, where a thumb reaches it. */
export function FloatingButton({ Icon, label, hint, isLabelShown, onPress, style }: Props) {
  const styles = useStyles();
  const colors = useColors();
  const { isTablet, contentMaxWidth } = useResponsive();
  // It ends where the button stands beside the content, if there is room.
  const maxWidth = contentMaxWidth + 2 * (TABLET_SIZE + spacing.md);
  return (
    <View style={styles.place}>
      <View style={[styles.corner, { maxWidth }]}>
        <Pressable
          role="button"
          aria-label={label}
          accessibilityHint={hint}
          onPress={() => {
            haptics.medium();
            onPress();
          }}
          style={[styles.button, isTablet && styles.tablet, isLabelShown && styles.wide, style]}
        >
          <Icon size={isTablet ? 28 : 24} color={colors.textDark} />
          {isLabelShown && <Text style={styles.label}>{label}</Text>}
        </Pressable>
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // A long list may follow it, so that keys and screen readers need not go through all of that.
    place: {
      ...StyleSheet.absoluteFill,
      zIndex: 1,
      alignItems: 'center',
      pointerEvents: 'box-none',
    },
    corner: { flex: 1, width: '100%', pointerEvents: 'box-none' },
    button: {
      position: 'absolute',
      right: spacing.lg,
      bottom: spacing.xl,
      alignItems: 'center',
      justifyContent: 'center',
      width: SIZE,
      height: SIZE,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
      boxShadow: '0 4px 12px rgba(0, 0, 0, 0.35)',
    },
    wide: { flexDirection: 'row', gap: spacing.sm, width: 'auto', paddingHorizontal: spacing.lg },
    label: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textDark,
    },
    tablet: { width: TABLET_SIZE, height: TABLET_SIZE },
  }),
);
