import type { TFunction } from 'i18next';
import { memo, type ReactNode, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import {
  type LayoutRectangle,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  Text,
  View,
} from 'react-native';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

export interface FilterChipOption<Key extends string = string> {
  /** Null is the chip for "all": no filter. */
  key: Key | null;
  label: string;
  /** Of the dot, and of the border while selected; not for the chip "all". */
  color?: string;
  /** In place of the dot. */
  icon?: ReactNode;
}

interface SingleChoice<Key extends string> {
  multiSelect?: false;
  selectedKey: Key | null;
  onSelect: (key: Key | null) => void;
  /** Whether a press on the selected chip takes the filter away. */
  allowDeselect?: boolean;
}

interface MultipleChoice<Key extends string> {
  multiSelect: true;
  selectedKeys: Key[];
  /** Gets null from the chip "all". */
  onToggle: (key: Key | null) => void;
}

type Props<Key extends string> = {
  options: FilterChipOption<Key>[];
  /** What they narrow down, for screen readers: several rows may begin with "All". */
  about?: string;
  /** All of them are to be seen, also on a phone. */
  wraps?: boolean;
} & (SingleChoice<Key> | MultipleChoice<Key>);

/** A squad's names would push what they filter off the screen. */
const MANY_CHIPS = 30;
/** In points. */
const CHIP_HEIGHT = 44;

export function FilterChips<Key extends string>(props: Props<Key>) {
  const styles = useStyles();
  const { isTablet } = useResponsive();

  const isSelected = (key: Key | null) => {
    if (!props.multiSelect) return key === props.selectedKey;
    return key === null ? props.selectedKeys.length === 0 : props.selectedKeys.includes(key);
  };
  const press = useSteadyHandler((key: Key | null) => {
    if (props.multiSelect) props.onToggle(key);
    else if (isSelected(key) && (props.allowDeselect ?? true)) props.onSelect(null);
    else props.onSelect(key);
  });

  const strip = useRef<ScrollViewInstance>(null);
  const isPlaced = useRef(false);
  /** Once: later the user knows where the chip is, and it must not move below a finger. */
  const bringIntoView = useSteadyHandler((key: Key | null, { x, y }: LayoutRectangle) => {
    if (isPlaced.current || !isSelected(key)) return;
    isPlaced.current = true;
    strip.current?.scrollTo({ x: Math.max(0, x - spacing.md), y, animated: false });
  });

  const role = props.multiSelect ? 'group' : 'tablist';
  const chips = props.options.map((option) => (
    <Chip
      {...option}
      key={option.key ?? ''}
      value={option.key}
      multiSelect={props.multiSelect}
      selected={isSelected(option.key)}
      onPress={press as (key: string | null) => void}
      onPlace={bringIntoView as ChipProps['onPlace']}
    />
  ));
  // A mouse can't swipe a row that is too long, but turn its wheel over some lines.
  if (isTablet && !props.wraps && chips.length > MANY_CHIPS) {
    return (
      <ScrollView
        ref={strip}
        nestedScrollEnabled
        keyboardShouldPersistTaps="handled"
        role={role}
        aria-label={props.about}
        style={[styles.row, styles.fewLines]}
        contentContainerStyle={styles.rows}
      >
        {chips}
      </ScrollView>
    );
  }
  if (isTablet || props.wraps) {
    return (
      <View role={role} aria-label={props.about} style={[styles.row, styles.rows]}>
        {chips}
      </View>
    );
  }
  return (
    <ScrollView
      ref={strip}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      role={role}
      aria-label={props.about}
      style={styles.row}
    >
      {chips}
    </ScrollView>
  );
}

interface ChipProps extends Omit<FilterChipOption, 'key'> {
  value: string | null;
  multiSelect?: boolean;
  selected: boolean;
  onPress: (value: string | null) => void;
  onPlace: (value: string | null, place: LayoutRectangle) => void;
}

/** There may be dozens, and a press changes two. */
const Chip = memo(function Chip(props: ChipProps) {
  const { value, label, color, icon, multiSelect, selected, onPress, onPlace } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // The accent itself can't be seen on a light chip.
  const visible = color === colors.primary ? colors.textAccent : color;
  const mark = value === null ? undefined : visible;
  return (
    <Pressable
      {...announcement(t, multiSelect, value, label, selected)}
      aria-label={label}
      onPress={() => onPress(value)}
      onLayout={({ nativeEvent }) => onPlace(value, nativeEvent.layout)}
      style={styles.touchArea}
    >
      <View
        style={[
          styles.chip,
          selected && styles.chipSelected,
          selected && mark ? { borderColor: mark } : null,
        ]}
      >
        {icon ?? (mark ? <View style={[styles.dot, { backgroundColor: mark }]} /> : null)}
        {multiSelect && selected && value !== null ? (
          <CheckIcon size={14} color={colors.textAccent} />
        ) : null}
        <Text style={[styles.label, selected && styles.labelSelected]}>{label}</Text>
      </View>
    </Pressable>
  );
});

function announcement(
  t: TFunction,
  multiSelect: boolean | undefined,
  key: string | null,
  label: string,
  selected: boolean,
) {
  if (!multiSelect) {
    return {
      role: 'tab',
      'aria-selected': selected,
      accessibilityHint: t(selected ? 'spoken.deselectFilter' : 'spoken.filterBy', { label }),
    } as const;
  }
  if (key === null) {
    return {
      ...spokenChoice(selected),
      accessibilityHint: t('spoken.clearFilter'),
    } as const;
  }
  return {
    role: 'checkbox',
    'aria-checked': selected,
    accessibilityHint: t(selected ? 'spoken.removeFromFilter' : 'spoken.addToFilter', { label }),
  } as const;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexGrow: 0, marginHorizontal: -spacing.xs },
    // Half a line shows that there are more.
    fewLines: { maxHeight: 2.5 * CHIP_HEIGHT },
    rows: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap' },
    // Larger than the chip, for thumbs in gloves; together they make the gap between two chips.
    touchArea: {
      justifyContent: 'center',
      minHeight: CHIP_HEIGHT,
      paddingHorizontal: spacing.xs,
      borderRadius: borderRadius.full,
      // A browser's line around the focus; the scroll view cuts off what lies outside.
      outlineOffset: -3,
    },
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      minHeight: 36,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.full,
      borderWidth: 1.5,
      borderColor: colors.surface,
      backgroundColor: colors.surface,
    },
    chipSelected: { borderColor: colors.textAccent, backgroundColor: colors.surfaceLight },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    label: {
      ...typography.caption,
      fontWeight: typography.weights.medium,
      color: colors.textSecondary,
    },
    labelSelected: { fontWeight: typography.weights.semibold, color: colors.text },
  }),
);
