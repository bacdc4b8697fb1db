import { type ReactNode, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, Image, StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { FrameController } from '../engine/useFrameSource';
import { contentRectPx } from '../model/annotationSpace';
import { formatClock, rangeCount } from '../model/frameClock';
import { PlaybackContext } from './playbackContext';

export interface Size {
  width: number;
  height: number;
}

export interface PictureParts {
  controller: FrameController;
  /** Of the clip as displayed. */
  videoWidth?: number;
  videoHeight?: number;
  /** A picture in place of the decoded one. */
  backdrop?: ReactNode;
  /** What lies on the picture and covers exactly that. */
  renderOverlay?: (size: Size) => ReactNode;
  /** A second picture below the overlay. */
  renderGhost?: (size: Size) => ReactNode;
  ghostOpacity?: number;
}

interface Props extends PictureParts {
  /** The room for it. */
  box: Size;
  livePlayback: boolean;
  tierLabel: string | null;
  /** Something else lies at its top. */
  hasHeader: boolean;
}

/** A clip's frame in the middle of its room, with what lies on it and which one it is. */
export function FramePicture(props: Props) {
  const { controller, videoWidth = 0, videoHeight = 0, box, livePlayback, tierLabel } = props;
  const { index, navRange, frameCount, image, loading, time } = controller;
  const { t } = useTranslation();
  const styles = useStyles();
  const fitted = contentRectPx(videoWidth, videoHeight, box.width, box.height);
  // Numbers begin with 1 for those who read them.
  const position = index - navRange.start + 1;
  // The time is set by the clip below.
  const ghostPlayback = useMemo(() => ({ livePlayback }), [livePlayback]);

  const decoded = () => {
    if (image) {
      return <Image source={image} resizeMode="contain" style={StyleSheet.absoluteFill} alt="" />;
    }
    if (loading) return <ActivityIndicator color="#FFFFFF" />;
    return (
      <Text style={styles.placeholder}>
        {frameCount > 0
          ? t('videoAnalyzer.frameLabel', { index: position, count: rangeCount(navRange) })
          : t('videoAnalyzer.noVideo')}
      </Text>
    );
  };
  return (
    <>
      {props.backdrop ?? decoded()}
      {fitted.width > 0 && (
        <View style={[styles.fitted, fitted]}>
          {props.renderGhost && (
            <View style={[styles.ghost, { opacity: props.ghostOpacity ?? 0.5 }]}>
              <PlaybackContext value={ghostPlayback}>{props.renderGhost(fitted)}</PlaybackContext>
            </View>
          )}
          {props.renderOverlay?.(fitted)}
        </View>
      )}
      {frameCount > 0 && (
        <View style={styles.readout}>
          <Text style={styles.readoutText}>
            <Text style={styles.readoutSign}>f.</Text>
            {`${position} · ${formatClock(time)}`}
          </Text>
        </View>
      )}
      {tierLabel && (
        <View style={[styles.tier, props.hasHeader && styles.belowHeader]}>
          <Text style={styles.tierText}>{tierLabel}</Text>
        </View>
      )}
    </>
  );
}

// On black in both palettes.
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    fitted: { position: 'absolute', pointerEvents: 'box-none' },
    ghost: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
    placeholder: { ...typography.body, color: '#FFFFFF' },
    readout: {
      position: 'absolute',
      left: spacing.sm,
      bottom: spacing.sm,
      paddingHorizontal: spacing.sm,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      backgroundColor: 'rgba(0,0,0,0.6)',
      pointerEvents: 'none',
    },
    readoutText: { ...typography.caption, color: '#FFFFFF', fontVariant: ['tabular-nums'] },
    readoutSign: { color: colors.primary },
    tier: {
      position: 'absolute',
      top: spacing.sm,
      alignSelf: 'center',
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.xs,
      borderRadius: borderRadius.md,
      backgroundColor: colors.primary,
      pointerEvents: 'none',
    },
    belowHeader: { top: 52 },
    tierText: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textDark,
    },
  }),
);
