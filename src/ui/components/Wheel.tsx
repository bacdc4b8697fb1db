/*
 * Shows a column of options that turns until the chosen one lies in the middle band. A finger's
 * turn arrives as scroll events: they store the offset, report passing values through `onPass`,
 * and restart a timer that calls `onChange` once they cease. Keys, accessibility actions and taps
 * go the other way: they call `onChange` at once, and the changed `value` then turns the list
 * through `follow` and `turnTo`. The refs `offset` and `heading` keep the two ways from answering
 * each other.
 */
import { memo, useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  type KeyDownEvent,
  Platform,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Option {
  value: number;
  label: string;
}

interface Props {
  label: string;
  options: readonly Option[];
  value: number;
  /** Once the wheel has come to rest. */
  onChange: (value: number) => void;
  /** What stands in the middle while a finger's turn goes on. */
  onPass?: (value: number) => void;
  testID?: string;
}

/**
 * Offsets turn into places and back through this height, so a row must be exactly as high: offset
 * 440 is place 10.
 */
const ITEM_HEIGHT = 44;
/**
 * An odd number, so that one row has its place in the exact middle, here with two above and two
 * below.
 */
const VISIBLE_ITEMS = 5;
/** On each side of the middle: a quick turn passes so many before the next ones are drawn. */
const DRAWN_ITEMS = 24;
/** Without a scroll event for so long, the wheel rests. */
const REST_MS = 100;

/** A list of values that is turned until the right one stands in its middle. */
export function Wheel({ label, options, value, onChange, onPass, testID }: Props) {
  const styles = useStyles();
  const list = useRef<ScrollViewInstance>(null);
  // The last scroll position, kept in a ref because a scroll event alone need not draw the wheel
  // again.
  const offset = useRef(0);
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);
  // `findIndex` gives -1 for a value that is not among the options; the wheel then stands at the
  // first one.
  const index = Math.max(
    0,
    options.findIndex((option) => option.value === value),
  );

  // The centre of the drawn rows, not the chosen place: it lags behind the scrolling until
  // `onScroll` moves it.
  const [middle, setMiddle] = useState(index);
  // A browser stops a turn only at what is drawn.
  const first = Platform.OS === 'web' ? 0 : Math.max(0, middle - DRAWN_ITEMS);
  // May lie beyond the last option, where `slice` simply stops. With `middle` at 100, places 76 to
  // 124 are drawn; a spacer as high as the rows left out above keeps them at their offsets.
  const end = Platform.OS === 'web' ? options.length : middle + DRAWN_ITEMS + 1;
  const drawn = options.slice(first, end);

  /** Where a turn that has not ended yet will end. */
  const heading = useRef<number>(undefined);
  // Does nothing if the list is already there or on its way there. After a finger's turn to place
  // 10 the new `value` asks for place 10 again, and this check keeps the list from scrolling once
  // more.
  const turnTo = (place: number, animated: boolean) => {
    const turning = animated ? heading.current : undefined;
    if ((turning ?? Math.round(offset.current / ITEM_HEIGHT)) === place) return;
    heading.current = animated ? place : undefined;
    list.current?.scrollTo({ y: place * ITEM_HEIGHT, animated });
  };
  // False until the content has its size: the first placing jumps, and only later changes of
  // `value` are animated.
  const isPlaced = useRef(false);
  const follow = useEffectEvent((place: number) => {
    if (isPlaced.current) turnTo(place, true);
  });
  // Runs on a changed `index` alone; the effect event reads the latest `turnTo` without being a
  // dependency.
  useEffect(() => follow(index), [index]);
  // Otherwise a timer still pending could call `onChange` after the wheel is gone.
  useEffect(() => () => clearTimeout(rest.current), []);

  const choose = useSteadyHandler(onChange);
  const step = (by: number) => {
    // Undefined before the first and after the last option, so a step at either end changes
    // nothing.
    const next = options[index + by];
    if (next) onChange(next.value);
  };
  const pressKey = (event: KeyDownEvent) => {
    const by = { ArrowUp: -1, ArrowDown: 1 }[event.nativeEvent.key];
    if (!by) return;
    // Keeps the browser from scrolling the page with the same arrow key.
    event.preventDefault();
    step(by);
  };

  return (
    <View style={styles.column}>
      <Text aria-hidden style={styles.caption}>
        {label}
      </Text>
      <View
        accessible
        role="spinbutton"
        aria-label={label}
        aria-valuenow={value}
        aria-valuetext={options[index]?.label}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={({ nativeEvent }) =>
          step(nativeEvent.actionName === 'increment' ? 1 : -1)
        }
        tabIndex={0}
        onKeyDownCapture={pressKey}
        testID={testID}
        style={styles.wheel}
      >
        <View style={styles.middle} />
        <ScrollView
          ref={list}
          nestedScrollEnabled
          // Browsers let the keyboard into whatever scrolls; the wheel itself has the keys.
          tabIndex={-1}
          showsVerticalScrollIndicator={false}
          snapToInterval={ITEM_HEIGHT}
          decelerationRate="fast"
          scrollEventThrottle={16}
          onContentSizeChange={() => {
            // Runs again whenever the content's height changes with the number of options, and
            // puts the chosen one back in the middle without animation.
            turnTo(index, false);
            isPlaced.current = true;
          }}
          onScroll={({ nativeEvent }) => {
            offset.current = nativeEvent.contentOffset.y;
            const place = Math.round(offset.current / ITEM_HEIGHT);
            const chosen = options[place];
            // Redraws only after more than 12 rows. From `middle` 100 that happens at place 113,
            // while rows up to 124 are still drawn.
            if (Math.abs(place - middle) > DRAWN_ITEMS / 2) setMiddle(place);
            // While the wheel turns itself towards a new `value`, the options on its way are not
            // reported.
            if (chosen && heading.current === undefined) onPass?.(chosen.value);
            clearTimeout(rest.current);
            // Each scroll event replaces the timer, so it fires only after the last one. Clearing
            // `heading` lets the next finger's turn report again.
            rest.current = setTimeout(() => {
              heading.current = undefined;
              // `chosen` is undefined when the list is pulled past an end: offset -60 gives place
              // -1. Such a position is not reported.
              if (chosen && chosen.value !== value) onChange(chosen.value);
            }, REST_MS);
          }}
          style={snapping.list}
          contentContainerStyle={[
            styles.items,
            { height: (options.length + VISIBLE_ITEMS - 1) * ITEM_HEIGHT },
          ]}
        >
          <View style={{ height: first * ITEM_HEIGHT }} />
          {drawn.map((option) => (
            <Item
              key={option.value}
              option={option}
              isChosen={option.value === value}
              onPress={choose}
            />
          ))}
        </ScrollView>
      </View>
    </View>
  );
}

interface ItemProps {
  option: Option;
  isChosen: boolean;
  onPress: (value: number) => void;
}

/** Some wheels have hundreds, and the form around them is drawn with each key. */
const Item = memo(function Item({ option, isChosen, onPress }: ItemProps) {
  const styles = useStyles();
  return (
    <Pressable
      tabIndex={-1}
      onPress={() => onPress(option.value)}
      style={[styles.item, snapping.item]}
    >
      <Text numberOfLines={1} style={[styles.text, isChosen && styles.textChosen]}>
        {option.label}
      </Text>
    </Pressable>
  );
});

/** A browser doesn't know `snapToInterval`. */
const snapping: { list?: object; item?: object } =
  Platform.OS === 'web'
    ? { list: { scrollSnapType: 'y mandatory' }, item: { scrollSnapAlign: 'center' } }
    : {};

/**
 * The band's `top` and the list's padding are both 44 * 4 / 2 = 88, so at offset 0 the first row
 * lies in the band. Changing one without the other shifts each row against it.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { flex: 1, gap: spacing.xs },
    caption: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    wheel: { height: VISIBLE_ITEMS * ITEM_HEIGHT, borderRadius: borderRadius.md },
    middle: {
      position: 'absolute',
      top: (ITEM_HEIGHT * (VISIBLE_ITEMS - 1)) / 2,
      left: 0,
      right: 0,
      height: ITEM_HEIGHT,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    items: { paddingVertical: (ITEM_HEIGHT * (VISIBLE_ITEMS - 1)) / 2 },
    item: { alignItems: 'center', justifyContent: 'center', height: ITEM_HEIGHT },
    text: { ...typography.body, color: colors.textSecondary },
    textChosen: { fontWeight: typography.weights.semibold, color: colors.text },
  }),
);
