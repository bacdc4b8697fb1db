import { memo, useDeferredValue, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, FlatList, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import Animated, { useAnimatedStyle, useSharedValue, withSpring } from 'react-native-reanimated';
import { scheduleOnRN } from 'react-native-worklets';
import { toDateString } from '@/shared/days';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { useToday } from '@/ui/hooks/useToday';
import { RefreshIcon } from '@/ui/icons/arrowIcons';
import { openedInside } from '@/ui/openedInside';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { MiniTargetSelector } from '../components/MiniTargetSelector';
import { askToRemoveTarget } from './commands';
import { controlSizes, type RecorderLayout } from './controls/controlSizes';
import { IconPress } from './controls/IconPress';
import type { RecorderTarget } from './engine/recorderTarget';
import { type StripPlace, stripOrder } from './engine/stripOrder';
import { useBookState, useIsReadOnly, useRecorder, useRecorderOptions } from './useRecorder';

interface Props {
  layout: RecorderLayout;
  /** When no athlete is there yet to shoot another target. */
  onSelectAthlete: () => void;
}

/** Thumbnails of all open targets. The shot is on the big target first. */
export function TargetStrip(props: Props) {
  const targets = useDeferredValue(useBookState((state) => state.targets));
  return <Strip {...props} targets={targets} />;
}

/** A pull to the right at its beginning synchronises. */
const Strip = memo(function Strip({
  layout,
  onSelectAthlete,
  targets,
}: Props & { targets: readonly RecorderTarget[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const recorder = useRecorder();
  const isReadOnly = useIsReadOnly();
  const athleteId = useBookState((state) => state.athleteId);
  useCoverLastPress(targets.length);
  const places = useMemo(() => stripOrder(targets, toDateString(new Date())), [targets]);
  // A session of long ago would lie out of sight.
  const [firstPlace] = useState(() => {
    const { currentTargetIndex } = recorder.state.getState();
    const place = places.findIndex(({ index }) => index === currentTargetIndex);
    return place < PLACES_IN_SIGHT ? undefined : place;
  });
  const { pan, scrolled, indicator } = usePullToSync(() => void recorder.syncAndReloadTargets());
  const [isAtStart, setIsAtStart] = useState(firstPlace === undefined);
  const size = controlSizes[layout].addTarget;
  return (
    <View style={styles.row}>
      {!isReadOnly && (
        <IconPress
          testID="recorder-add-target"
          label={t('shooting.addTarget')}
          onPress={() => (athleteId === null ? onSelectAthlete() : recorder.addTarget())}
          style={styles.addArea}
        >
          <View style={[styles.add, looks[layout](styles), { width: size, height: size }]}>
            <Text style={isFilled(layout) ? styles.plusOnFill : styles.plus}>+</Text>
          </View>
        </IconPress>
      )}
      <GestureDetector gesture={pan}>
        <View style={styles.strip}>
          <FlatList
            horizontal
            role="toolbar"
            data={places}
            keyExtractor={keyOf}
            renderItem={renderPlace}
            getItemLayout={itemLayout}
            initialScrollIndex={firstPlace}
            contentContainerStyle={openedInside}
            initialNumToRender={12}
            maxToRenderPerBatch={12}
            windowSize={3}
            showsHorizontalScrollIndicator={false}
            scrollEventThrottle={32}
            onScroll={({ nativeEvent: { contentOffset } }) => {
              scrolled.set(contentOffset.x);
              setIsAtStart(contentOffset.x <= 0);
            }}
            style={isAtStart && leavesPulls}
          />
          <Animated.View style={[styles.indicator, indicator]}>
            <SyncMark />
          </Animated.View>
        </View>
      </GestureDetector>
    </View>
  );
});

/** A browser that may scroll both ways takes every pull for itself. Only browsers know this style. */
const leavesPulls = { touchAction: 'pan-right' } as ViewStyle;

const isFilled = (layout: RecorderLayout) => layout === 'tablet' || layout === 'tabletLandscape';
const looks: Record<RecorderLayout, (styles: ReturnType<typeof useStyles>) => object> = {
  phone: (styles) => styles.dashed,
  phoneLandscape: (styles) => styles.dashed,
  tablet: (styles) => styles.filled,
  tabletLandscape: (styles) => styles.filled,
};

function SyncMark() {
  const colors = useColors();
  const isSyncing = useRecorderOptions((options) => options.isSyncing);
  return isSyncing ? (
    <ActivityIndicator size="small" color={colors.textAccent} />
  ) : (
    <RefreshIcon size={20} color={colors.textAccent} />
  );
}

const ITEM_WIDTH = 48;
/** On the smallest phone. */
const PLACES_IN_SIGHT = 6;

const keyOf = ({ target }: StripPlace) => `${target.sessionId}:${target.targetNumber}`;
const itemLayout = (_: unknown, index: number) => ({
  length: ITEM_WIDTH,
  offset: ITEM_WIDTH * index,
  index,
});
const renderPlace = ({ item }: { item: StripPlace }) => (
  <StripItem target={item.target} index={item.index} />
);

const StripItem = memo(function StripItem({ target, index }: StripPlace) {
  const recorder = useRecorder();
  const isReadOnly = useIsReadOnly();
  const today = useToday();
  const isActive = useBookState((state) => state.currentTargetIndex === index);
  return (
    <View style={{ width: ITEM_WIDTH }}>
      <MiniTargetSelector
        shots={target.shots}
        type={target.type}
        stance={target.stance}
        isActive={isActive}
        day={target.date === undefined || target.date === today ? undefined : target.date}
        onPress={() => recorder.selectTarget(index)}
        onLongPress={isReadOnly ? undefined : () => void askToRemoveTarget(recorder, target)}
      />
    </View>
  );
});

const FULL_PULL = 80;
const SYNC_PULL = 60;

function usePullToSync(sync: () => void) {
  const pull = useSharedValue(0);
  const scrolled = useSharedValue(0);
  const startedAt = useSharedValue(0);
  const pan = usePanGesture({
    activeOffsetX: 15,
    failOffsetX: -5,
    onBegin: ({ absoluteX }) => {
      'worklet';
      startedAt.set(absoluteX);
    },
    onUpdate: ({ absoluteX }) => {
      'worklet';
      if (scrolled.get() <= 0)
        pull.set(Math.min(FULL_PULL, Math.max(0, absoluteX - startedAt.get())));
    },
    onFinalize: () => {
      'worklet';
      if (pull.get() > SYNC_PULL) scheduleOnRN(sync);
      pull.set(withSpring(0));
    },
  });
  const indicator = useAnimatedStyle(() => ({
    opacity: Math.min(1, pull.get() / SYNC_PULL),
    transform: [{ translateX: pull.get() - 30 }],
  }));
  return { pan, scrolled, indicator };
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // Keys reach the button before the targets of many sessions.
    row: { flex: 1, flexDirection: 'row-reverse', alignItems: 'center', minHeight: 46 },
    strip: { flex: 1 },
    indicator: {
      position: 'absolute',
      top: 0,
      bottom: 0,
      left: 0,
      zIndex: 10,
      alignItems: 'center',
      justifyContent: 'center',
      width: 30,
      pointerEvents: 'none',
    },
    addArea: { width: 48, minHeight: 46 },
    add: { alignItems: 'center', justifyContent: 'center', borderRadius: borderRadius.md },
    dashed: { borderWidth: 2, borderStyle: 'dashed', borderColor: colors.textAccent },
    filled: { backgroundColor: colors.primary },
    plus: { fontSize: 16, fontWeight: typography.weights.bold, color: colors.textAccent },
    plusOnFill: { fontSize: 20, fontWeight: typography.weights.bold, color: colors.textDark },
  }),
);
