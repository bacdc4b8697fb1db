import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { logger } from '@/app/shared/logger';
import { haptics } from '@/ui/haptics';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing } from '@/ui/theme/tokens';
import { useOtherTabs } from './useOtherTabs';

const TABLET_SIZE = 64;

/** A scrolling screen leaves so much free below its content, so that the button covers nothing. */
export const GLOBAL_FAB_CLEARANCE = spacing.xl + TABLET_SIZE + spacing.md;

interface Props {
  athleteId?: string;
  eventId?: string;
  style?: StyleProp<ViewStyle>;
}

/** Floats above its parent and starts a shooting session. */
export function GlobalSessionFAB({ athleteId, eventId, style }: Props) {
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { startShooting } = useOtherTabs();
  const start = () => {
    haptics.medium();
    logger.debug('[GlobalSessionFAB] Starting new shooting session', { athleteId, eventId });
    startShooting(athleteId, eventId);
  };
  return (
    <Pressable
      role="button"
      aria-label="Start shooting session"
      accessibilityHint="Double tap to start a new shooting session"
      onPress={start}
      style={[styles.button, isTablet && styles.tablet, style]}
    >
      <ShootingIcon size={isTablet ? 28 : 24} color={colors.textDark} />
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
