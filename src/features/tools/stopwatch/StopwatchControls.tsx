import IconClock from '@tabler/icons-react-native/IconClock';
import IconPlayerPauseFilled from '@tabler/icons-react-native/IconPlayerPauseFilled';
import IconPlayerPlayFilled from '@tabler/icons-react-native/IconPlayerPlayFilled';
import IconRotate from '@tabler/icons-react-native/IconRotate';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { confirm } from '@/shared/dialogs';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import type { IconProps } from '@/ui/icons/IconFrame';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { Stopwatch } from './model/stopwatch';
import type { StopwatchState } from './model/stopwatchState';
import { useTimedPress } from './useTimedPress';

interface Props {
  stopwatch: Stopwatch;
  status: StopwatchState['status'];
  hasLaps: boolean;
  isLocked: boolean;
}

export function StopwatchControls({ stopwatch, status, hasLaps, isLocked }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isRunning = status === 'running';
  // The second half of a double tap must not stop what the first has started.
  useCoverLastPress(isRunning);

  const reset = async () => {
    const question = {
      title: t('stopwatch.resetConfirm'),
      confirmText: t('common.reset'),
      isDestructive: true,
    };
    if (status === 'idle' || (await confirm(question))) stopwatch.reset();
  };

  return (
    <View style={styles.controls}>
      <ControlButton
        Icon={isRunning ? IconPlayerPauseFilled : IconPlayerPlayFilled}
        label={t(
          isRunning
            ? 'stopwatch.pause'
            : status === 'paused'
              ? 'stopwatch.resume'
              : 'stopwatch.start',
        )}
        fill={isRunning ? colors.warning : colors.primary}
        isLocked={isLocked}
        onPress={isRunning ? stopwatch.pause : stopwatch.start}
      />
      <ControlButton
        Icon={IconRotate}
        label={t('stopwatch.reset')}
        isOff={status === 'idle' && !hasLaps}
        isLocked={isLocked}
        onPress={reset}
      />
      <ControlButton
        Icon={IconClock}
        label={t('stopwatch.lap')}
        fill={isRunning ? colors.primary : undefined}
        isOff={!isRunning}
        isLocked={isLocked}
        onPress={stopwatch.lap}
      />
    </View>
  );
}

interface ButtonProps {
  Icon: (props: IconProps) => ReactNode;
  label: string;
  fill?: string;
  /** There is nothing for it to do. */
  isOff?: boolean;
  isLocked: boolean;
  /** With the moment in which the finger came down. */
  onPress: (at: number) => void;
}

function ControlButton({ Icon, label, fill, isOff = false, isLocked, onPress }: ButtonProps) {
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const press = useTimedPress((at) => {
    onPress(at);
    haptics.light();
  });
  const side = isTablet ? 80 : 64;
  const color = isOff ? colors.textSecondary : fill ? colors.textDark : colors.textAccent;
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={isOff || isLocked}
      {...press}
      style={[
        styles.button,
        { width: side + 2 * REACH },
        isLocked ? styles.locked : isOff && styles.off,
      ]}
    >
      <View
        style={[
          styles.face,
          { width: side, height: side, backgroundColor: fill ?? colors.surface },
        ]}
      >
        <Icon size={isTablet ? 32 : 24} color={color} />
      </View>
      <Text numberOfLines={1} style={[styles.label, isOff && { color: colors.textSecondary }]}>
        {label}
      </Text>
    </Pressable>
  );
}

/** How far beside its face a button can be touched, for thumbs in gloves. */
const REACH = 12;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    controls: {
      flexDirection: 'row',
      justifyContent: 'center',
      gap: spacing.xl - 2 * REACH,
    },
    button: {
      flexShrink: 1,
      alignItems: 'center',
      gap: spacing.xs,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.lg,
    },
    face: { alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.full },
    label: { fontSize: 11, fontWeight: typography.weights.semibold, color: colors.text },
    off: { opacity: 0.5 },
    locked: { opacity: 0.3 },
  }),
);
