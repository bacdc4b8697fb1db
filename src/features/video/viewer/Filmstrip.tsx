import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type GestureResponderEvent, StyleSheet, View } from 'react-native';
import { useSliderKeys } from '@/platform/sliderKeys';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius } from '@/ui/theme/tokens';
import {
  clampFrame,
  clampFrameInRange,
  type FrameRange,
  frameToScrubInRange,
  resolveRange,
  scrubToFrame,
} from '../model/frameClock';
import { applyTrimEdge, dragToFrame, fineScrubFactor, type Trim } from '../model/viewerSettings';

interface Props {
  index: number;
  /** The trim. */
  range: FrameRange;
  frameCount: number;
  onSeek: (frame: number) => void;
  trimStart?: number;
  trimEnd?: number;
  onTrimChange?: (trim: Trim) => void;
  trimming?: boolean;
  onScrubStateChange?: (isScrubbing: boolean) => void;
  keyframeMarks?: readonly number[];
}

type Grip = 'scrub' | 'start' | 'end';

const SEGMENTS = 12;
/** A share of the track: so near, a touch takes a handle. */
const HANDLE_REACH = 0.06;

/** The timeline below the picture: the trim, or while that is changed the whole clip. */
export function Filmstrip(props: Props) {
  const { index, range, frameCount, onSeek, trimStart, trimEnd, keyframeMarks = [] } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const [width, setWidth] = useState(0);
  const touch = useRef<{ grip: Grip; x: number; y: number; share: number } | null>(null);

  const clip = resolveRange(frameCount);
  const hasHandles = Boolean(props.trimming && props.onTrimChange && frameCount > 1);
  const shown = hasHandles ? clip : range;
  const startShare = frameToScrubInRange(trimStart ?? clip.start, clip);
  const endShare = frameToScrubInRange(trimEnd ?? clip.end, clip);
  const placeOf = (frame: number) => frameToScrubInRange(frame, shown) * width;

  const gripAt = (share: number): Grip => {
    const [toStart, toEnd] = [startShare, endShare].map((place) => Math.abs(share - place));
    if (!hasHandles || width === 0 || Math.min(toStart!, toEnd!) > HANDLE_REACH) return 'scrub';
    return toStart! <= toEnd! ? 'start' : 'end';
  };
  const begin = ({ nativeEvent: { locationX: x, pageY: y } }: GestureResponderEvent) => {
    const share = width > 0 ? Math.min(1, Math.max(0, x / width)) : 0;
    const grip = gripAt(x / width);
    touch.current = { grip, x, y, share };
    props.onScrubStateChange?.(true);
    if (grip === 'scrub') onSeek(dragToFrame(share, 0, width, 1, shown));
    return true;
  };
  const move = ({ nativeEvent: { locationX: x, pageY: y } }: GestureResponderEvent) => {
    const held = touch.current;
    if (!held) return;
    if (held.grip === 'scrub') {
      const factor = fineScrubFactor(y - held.y);
      onSeek(dragToFrame(held.share, x - held.x, width, factor, shown));
      return;
    }
    const frame = clampFrame(scrubToFrame(x / width, frameCount), frameCount);
    props.onTrimChange?.(applyTrimEdge(held.grip, frame, trimStart, trimEnd));
    // Nobody can trim without seeing where.
    onSeek(frame);
  };
  const end = () => {
    touch.current = null;
    props.onScrubStateChange?.(false);
  };

  const step = (by: number) => onSeek(clampFrameInRange(index + by, shown));
  const keys = useSliderKeys(step);
  return (
    <View
      accessible
      role="slider"
      aria-label={t('videoAnalyzer.scrubber')}
      aria-valuemin={shown.start}
      aria-valuemax={shown.end}
      aria-valuenow={index}
      accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
      onAccessibilityAction={({ nativeEvent }) =>
        step(nativeEvent.actionName === 'increment' ? 1 : -1)
      }
      {...keys}
      onStartShouldSetResponder={() => true}
      onResponderTerminationRequest={() => false}
      onResponderGrant={begin}
      onResponderMove={move}
      onResponderRelease={end}
      onResponderTerminate={end}
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={[styles.track, held]}
    >
      <View style={styles.segments}>
        {Array.from({ length: SEGMENTS }, (_, segment) => (
          <View key={segment} style={[styles.segment, segment > 0 && styles.hairline]} />
        ))}
      </View>
      {hasHandles && (
        <>
          <View style={[styles.veil, { left: 0, width: startShare * width }]} />
          <View style={[styles.veil, { right: 0, width: (1 - endShare) * width }]} />
          <View style={[styles.handle, { left: startShare * width - HANDLE_WIDTH / 2 }]}>
            <View style={styles.grip} />
          </View>
          <View style={[styles.handle, { left: endShare * width - HANDLE_WIDTH / 2 }]}>
            <View style={styles.grip} />
          </View>
        </>
      )}
      {keyframeMarks.map((frame) => (
        <View key={frame} style={[styles.mark, { left: placeOf(frame) - 1 }]} />
      ))}
      <View style={[styles.playhead, { left: placeOf(index) - 1 }]}>
        <View style={styles.knob} />
      </View>
    </View>
  );
}

/** Every touch goes to the track itself, and doesn't scroll. */
const held = { pointerEvents: 'box-only', touchAction: 'none' } as const;

const HEIGHT = 52;
const HANDLE_WIDTH = 14;
const KNOB = 10;

// Dark in both palettes, as the film above it.
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    track: {
      height: HEIGHT,
      borderRadius: borderRadius.md,
      backgroundColor: '#101010',
      borderWidth: 1,
      borderColor: 'rgba(255,255,255,0.14)',
    },
    segments: { ...StyleSheet.absoluteFill, flexDirection: 'row' },
    segment: { flex: 1 },
    hairline: { borderLeftWidth: 1, borderLeftColor: 'rgba(255,255,255,0.1)' },
    veil: { position: 'absolute', top: 0, bottom: 0, backgroundColor: 'rgba(0,0,0,0.62)' },
    handle: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      width: HANDLE_WIDTH,
      borderRadius: borderRadius.sm,
      backgroundColor: colors.primary,
      alignItems: 'center',
      justifyContent: 'center',
    },
    grip: { width: 2, height: 16, borderRadius: 1, backgroundColor: colors.textDark },
    mark: { position: 'absolute', top: 0, bottom: 0, width: 2, backgroundColor: '#55AAFF' },
    playhead: {
      position: 'absolute',
      top: -3,
      bottom: -3,
      width: 2,
      backgroundColor: colors.primary,
    },
    knob: {
      position: 'absolute',
      top: -KNOB / 2,
      left: 1 - KNOB / 2,
      width: KNOB,
      height: KNOB,
      borderRadius: KNOB / 2,
      backgroundColor: colors.primary,
    },
  }),
);
