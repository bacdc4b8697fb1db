import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import type { Zone } from '@/features/trainingload/model/heartRateZones';
import { ZONE_COLORS } from '@/features/trainingload/model/heartRateZones';
import { useSliderKeys } from '@/platform/sliderKeys';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { BPM_SLIDER_MAX, BPM_SLIDER_MIN, type LimitedZone } from './zoneLimits';

interface Props {
  /** The zone that ends here. */
  zone: LimitedZone;
  name: string;
  bpmValue: number;
  minBpm: number;
  maxBpm: number;
  /** Of the bar. */
  sliderWidth: number;
  onDrag: (zone: LimitedZone, bpm: number) => void;
}

const SPAN = BPM_SLIDER_MAX - BPM_SLIDER_MIN;
/** What a thumb reaches. */
const REACH = 44;
const GLIDE = { damping: 15, stiffness: 150 };

/** A limit on the zone bar, to be dragged or moved with the arrow keys. */
export function ZoneHandle(props: Props) {
  const { zone, name, bpmValue, minBpm, maxBpm, sliderWidth, onDrag } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const place = placeOf(bpmValue, sliderWidth);
  const left = useSharedValue(place);
  const bubble = useSharedValue(0);
  const start = useSharedValue({ finger: 0, left: 0, isHeld: false });
  useEffect(() => {
    if (!start.get().isHeld) left.set(withSpring(place, GLIDE));
  }, [place, left, start]);

  const pan = usePanGesture({
    minDistance: 0,
    onBegin: ({ absoluteX }) => {
      'worklet';
      start.set({ finger: absoluteX, left: left.get(), isHeld: true });
      bubble.set(withSpring(1));
      scheduleOnRN(haptics.light);
    },
    onUpdate: ({ absoluteX }) => {
      'worklet';
      const { finger, left: from } = start.get();
      const least = placeOf(minBpm, sliderWidth);
      const most = placeOf(maxBpm, sliderWidth);
      const next = Math.max(least, Math.min(most, from + absoluteX - finger));
      left.set(next);
      scheduleOnRN(onDrag, zone, Math.round(BPM_SLIDER_MIN + (next / sliderWidth) * SPAN));
    },
    onFinalize: () => {
      'worklet';
      start.set({ finger: 0, left: 0, isHeld: false });
      bubble.set(withSpring(0));
      scheduleOnRN(haptics.light);
    },
  });
  const moved = useAnimatedStyle(() => ({ transform: [{ translateX: left.get() }] }));
  const shown = useAnimatedStyle(() => ({ opacity: bubble.get() }));

  const text = `${bpmValue} ${t('hrZones.bpm')}`;
  const step = (by: number) => onDrag(zone, bpmValue + by);
  return (
    <Animated.View style={[styles.place, moved]}>
      <Animated.View aria-hidden style={[styles.bubble, shown]}>
        <Text style={styles.bubbleText}>{text}</Text>
      </Animated.View>
      <GestureDetector gesture={pan} touchAction="none" userSelect="none">
        <View
          role="slider"
          aria-label={t('common.labelled', { label: t('hrZones.zoneThresholds'), value: name })}
          aria-valuemin={minBpm}
          aria-valuemax={maxBpm}
          aria-valuenow={bpmValue}
          aria-valuetext={text}
          accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
          onAccessibilityAction={({ nativeEvent }) =>
            step(nativeEvent.actionName === 'increment' ? 1 : -1)
          }
          {...useSliderKeys(step)}
          style={styles.reach}
        >
          <View style={[styles.grip, { backgroundColor: ZONE_COLORS[(zone + 1) as Zone] }]} />
        </View>
      </GestureDetector>
    </Animated.View>
  );
}

/** In points from the bar's left end. A limit that was calculated may lie beyond the bar. */
function placeOf(bpm: number, sliderWidth: number): number {
  'worklet';
  const share = (bpm - BPM_SLIDER_MIN) / SPAN;
  return Math.max(0, Math.min(1, share)) * sliderWidth;
}

const BUBBLE_WIDTH = 96;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    place: {
      position: 'absolute',
      bottom: 0,
      left: -REACH / 2,
      width: REACH,
      alignItems: 'center',
    },
    bubble: {
      width: BUBBLE_WIDTH,
      alignItems: 'center',
      paddingVertical: spacing.xs,
      borderRadius: borderRadius.md,
      backgroundColor: colors.text,
    },
    bubbleText: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.background,
    },
    reach: { alignItems: 'center', width: REACH, height: REACH + spacing.sm },
    grip: {
      width: 14,
      height: '100%',
      borderWidth: 3,
      borderRadius: borderRadius.full,
      borderColor: colors.text,
    },
  }),
);
