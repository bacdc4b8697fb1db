import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { ChevronLeftIcon, ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { PauseIcon, PlayIcon } from '@/ui/icons/playerIcons';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { nextSpeed, speedLabel } from '../model/viewerSettings';

interface Props {
  playing: boolean;
  canPlay: boolean;
  speed: number;
  /** Above the film, which is dark in both palettes. */
  isOnFilm: boolean;
  /** Takes the place left of the buttons. */
  leftControl?: ReactNode;
  onPlay: () => void;
  onStep: (delta: number) => void;
  onSpeed: (speed: number) => void;
}

const REACH = 10;

export function TransportRow(props: Props) {
  const { playing, canPlay, speed, isOnFilm, leftControl, onPlay, onStep, onSpeed } = props;
  const { t } = useTranslation();
  const { isTablet } = useResponsive();
  const colors = useColors();
  const color = isOnFilm ? '#FFFFFF' : colors.text;
  const slowColor = isOnFilm ? colors.primary : colors.textAccent;
  const side = { width: isTablet ? 60 : 52, minHeight: 44 };
  const stepSize = isTablet ? 52 : 44;
  const playSize = isTablet ? 72 : 56;
  const label = speedLabel(speed);

  const step = (delta: number) => {
    const Icon = delta < 0 ? ChevronLeftIcon : ChevronRightIcon;
    return (
      <Pressable
        role="button"
        aria-label={t(delta < 0 ? 'videoAnalyzer.stepBack' : 'videoAnalyzer.stepForward')}
        hitSlop={REACH}
        onPress={() => {
          haptics.selection();
          onStep(delta);
        }}
        style={[styles.round, { width: stepSize, height: stepSize }]}
      >
        <Icon color={color} size={stepSize * 0.6} />
      </Pressable>
    );
  };
  const PlayOrPause = playing ? PauseIcon : PlayIcon;
  return (
    <View style={styles.row}>
      <View style={[styles.side, side]}>{leftControl}</View>
      {step(-1)}
      <Pressable
        role="button"
        aria-label={t(playing ? 'videoAnalyzer.pause' : 'videoAnalyzer.play')}
        aria-disabled={!canPlay}
        disabled={!canPlay}
        hitSlop={REACH}
        onPress={() => {
          haptics.selection();
          onPlay();
        }}
        style={[
          styles.round,
          { width: playSize, height: playSize, backgroundColor: colors.primary },
          !canPlay && styles.off,
        ]}
      >
        <PlayOrPause color={colors.textDark} size={playSize * 0.45} />
      </Pressable>
      {step(1)}
      <Pressable
        role="button"
        aria-label={t('videoAnalyzer.playbackSpeed', { speed: label })}
        accessibilityHint={t('videoAnalyzer.playbackSpeedHint')}
        hitSlop={REACH}
        onPress={() => {
          haptics.selection();
          onSpeed(nextSpeed(speed));
        }}
        onLongPress={() => {
          haptics.selection();
          onSpeed(1);
        }}
        style={[styles.side, side]}
      >
        <Text style={[styles.speed, { color: speed === 1 ? color : slowColor }]}>{label}</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.md,
  },
  side: { alignItems: 'center', justifyContent: 'center' },
  round: { alignItems: 'center', justifyContent: 'center', borderRadius: 999 },
  off: { opacity: 0.4 },
  speed: { ...typography.body, fontWeight: '600', fontVariant: ['tabular-nums'] },
});
