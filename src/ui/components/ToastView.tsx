import IconAlertCircle from '@tabler/icons-react-native/IconAlertCircle';
import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import { StyleSheet, Text } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { InfoIcon, WarningIcon } from '@/ui/icons/statusIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, successFill, typography } from '@/ui/theme/tokens';
import { AnimatedView, animations } from './AnimatedView';

export type ToastType = 'success' | 'error' | 'warning' | 'info';

export interface Toast {
  id: string;
  type: ToastType;
  /** Translated already. */
  message: string;
  /** Until it begins to fade. */
  durationMs: number;
  isLeaving: boolean;
}

/** How long a toast takes to come and to go. */
export const FADE_MS = 200;

const icons = {
  success: IconCircleCheck,
  error: IconAlertCircle,
  warning: WarningIcon,
  info: InfoIcon,
};

export function ToastView({ toast }: { toast: Toast }) {
  const { type, message, isLeaving } = toast;
  const colors = useColors();
  const { top } = useSafeAreaInsets();
  const looks = {
    success: { background: successFill, text: colors.textDark },
    error: { background: colors.error, text: colors.background },
    warning: { background: colors.warning, text: colors.textDark },
    info: { background: colors.primary, text: colors.textDark },
  };
  const { background, text } = looks[type];
  const Icon = icons[type];
  return (
    <AnimatedView
      role="alert"
      aria-live="polite"
      style={[
        styles.toast,
        { top: top + spacing.md, backgroundColor: background },
        isLeaving ? passing.leave : passing.enter,
      ]}
    >
      <Icon size={20} color={text} />
      <Text numberOfLines={2} style={[styles.message, { color: text }]}>
        {message}
      </Text>
    </AnimatedView>
  );
}

const away = { opacity: 0, transform: [{ translateY: -20 }] };
const inPlace = { opacity: 1, transform: [{ translateY: 0 }] };

const passing = animations.create({
  enter: { animationName: { from: away, to: inPlace }, animationDuration: `${FADE_MS}ms` },
  leave: {
    animationName: { from: inPlace, to: away },
    animationDuration: `${FADE_MS}ms`,
    animationFillMode: 'forwards',
  },
});

const styles = StyleSheet.create({
  toast: {
    position: 'absolute',
    left: spacing.md,
    right: spacing.md,
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.sm,
    paddingHorizontal: spacing.md,
    paddingVertical: spacing.sm,
    borderRadius: borderRadius.md,
    boxShadow: '0 3px 8px #00000066',
    // It often lies over a header's buttons, which must stay usable.
    pointerEvents: 'none',
  },
  message: {
    flex: 1,
    fontSize: typography.sizes.md,
    fontWeight: typography.weights.medium,
  },
});
