import { useRef } from 'react';
import {
  type LayoutChangeEvent,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, getContrastTextColor, spacing, typography } from '@/ui/theme/tokens';

interface Props<Key extends string> {
  /** Spoken for the group. */
  label: string;
  options: readonly { key: Key; label: string; color: string }[];
  value: Key;
  onSelect: (key: Key) => void;
  /** A single line that scrolls, for rows of which there may be many. */
  inLine?: boolean;
}

/** Kinds of which each has its colour; the chosen one is filled with it. */
export function ColorChips<Key extends string>(props: Props<Key>) {
  const { label: about, options, value, onSelect, inLine = false } = props;
  const styles = useStyles();
  const line = useRef<ScrollViewInstance>(null);
  const isInSight = useRef(false);
  const bringIntoSight = ({ nativeEvent }: LayoutChangeEvent) => {
    if (!isInSight.current) {
      line.current?.scrollTo({ x: nativeEvent.layout.x - spacing.lg, animated: false });
    }
    isInSight.current = true;
  };
  const chips = (
    <View role="group" aria-label={about} style={[styles.chips, inLine && styles.line]}>
      {options.map(({ key, label, color }) => {
        const isChosen = key === value;
        return (
          <Pressable
            key={key}
            onLayout={inLine && isChosen ? bringIntoSight : undefined}
            {...spokenChoice(isChosen)}
            onPress={() => {
              haptics.light();
              onSelect(key);
            }}
            style={[styles.chip, isChosen && { backgroundColor: color }]}
          >
            <Text
              style={[
                styles.label,
                isChosen && [styles.chosenLabel, { color: getContrastTextColor(color) }],
              ]}
            >
              {label}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
  if (!inLine) return chips;
  return (
    <ScrollView
      ref={line}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
    >
      {chips}
    </ScrollView>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
    line: { flexWrap: 'nowrap' },
    chip: {
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: 12,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    label: { ...typography.caption, color: colors.text },
    chosenLabel: { fontWeight: typography.weights.bold },
  }),
);
