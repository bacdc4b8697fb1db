/*
 * Lets the user choose a day on a page of days, months or years. Only the zoom is kept here; the
 * day belongs to the parent and comes back through `day` after each `onChange`. The entry of
 * `calendarPages` for the zoom supplies both the choices and the arithmetic for keys and arrows,
 * so the handlers are the same on the three pages. Each new day passes through `change`, which
 * holds it within the bounds before the parent sees it.
 */
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type KeyDownEvent, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { getDayOfWeek } from '@/shared/dateFormat';
import { getDaysOfWeek, type WeekStart } from '@/shared/weeks';
import { Pressable } from '@/ui/components/Pressable';
import { ChevronDownIcon, ChevronLeftIcon, ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { ChoiceGrid } from './ChoiceGrid';
import { clampDay, type DayBounds, isOutside, moveDayInto } from './calendarDays';
import { calendarPages } from './calendarPages';

interface Props {
  /** A day key. The calendar always shows the page that this day is on. */
  day: string;
  bounds: DayBounds;
  /**
   * Called for each move, also while arrow keys wander over the page, and with a day already held
   * within the bounds.
   */
  onChange: (day: string) => void;
  /**
   * Called by Enter on the page of days. Pressing a day calls `onChange` alone.
   */
  onConfirm: () => void;
}

/** A month to choose a day from. Its title leads to the years, they to the months and back. */
export function DateChooser({ day, bounds, onChange, onConfirm }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [zoom, setZoom] = useState<keyof typeof calendarPages>('days');
  // Both the weekday names and the indent of the first day use this value; with two different ones
  // the names would stand over the wrong columns.
  const weekStart = useStore((state) => state.user?.week_start_day);
  const { rows, columns, step, turn, show } = calendarPages[zoom];
  const { title, indent, choices } = show(day, weekStart);
  // A page has at least 28 days, 12 months or 20 years, so both exist. Their length tells how much
  // of a day key the zoom compares: 10, 7 or 4 characters. The arrows cut the bounds to that
  // length, so a page that begins "2024-02-01" has no way back if the first bound is "2024-02-10".
  const [first, last] = [choices[0]!.value, choices.at(-1)!.value];

  // A turned page may land outside the bounds although some of its days are inside. From
  // "2024-02-15" back a month gives "2024-01-15"; with a first bound of "2024-01-31" that becomes
  // the 31st.
  const change = (changed: string) => onChange(clampDay(changed, bounds));
  // Goes one step finer, from years to months to days, and confirms only from there.
  const accept = () => {
    if (zoom === 'days') onConfirm();
    else setZoom(zoom === 'years' ? 'months' : 'days');
  };
  const actions: Record<string, () => void> = {
    ArrowLeft: () => change(step(day, -1)),
    ArrowRight: () => change(step(day, 1)),
    // One row up is as many choices back as there are columns: 7 days, 3 months or 4 years.
    ArrowUp: () => change(step(day, -columns)),
    ArrowDown: () => change(step(day, columns)),
    PageUp: () => change(turn(day, -1)),
    PageDown: () => change(turn(day, 1)),
    Enter: accept,
  };
  const pressKey = (event: KeyDownEvent) => {
    const action = actions[event.nativeEvent.key];
    // Keys without an action, such as Tab, keep their usual effect.
    if (!action) return;
    event.preventDefault();
    // The grid listens in the capture phase, so this also keeps the key from the choices inside
    // it.
    event.stopPropagation();
    action();
  };

  // The grid's `key` is the zoom, so another zoom mounts a new grid, which takes the focus as it
  // appears. Without that, the keys would stay with the title after it was pressed.
  return (
    <View>
      <View style={styles.header}>
        <ArrowButton
          label={t('common.previous')}
          isDisabled={first <= bounds.first.slice(0, first.length)}
          onPress={() => change(turn(day, -1))}
        >
          <ChevronLeftIcon color={colors.text} />
        </ArrowButton>
        <Pressable
          role="button"
          onPress={() => setZoom(zoom === 'years' ? 'days' : 'years')}
          style={styles.title}
        >
          <Text style={styles.titleText}>{title}</Text>
          <ChevronDownIcon size={16} color={colors.textSecondary} />
        </Pressable>
        <ArrowButton
          label={t('common.next')}
          isDisabled={last >= bounds.last.slice(0, last.length)}
          onPress={() => change(turn(day, 1))}
        >
          <ChevronRightIcon color={colors.text} />
        </ArrowButton>
      </View>
      <View style={styles.page}>
        {zoom === 'days' && <WeekdayNames weekStart={weekStart} />}
        <ChoiceGrid
          key={zoom}
          label={title}
          rows={rows}
          columns={columns}
          indent={indent}
          choices={choices.map((choice) => ({
            ...choice,
            isDisabled: isOutside(choice.value, bounds),
          }))}
          selected={day.slice(0, first.length)}
          onSelect={(part) => {
            // A year or month replaces only the beginning of the day key: "2024-02" chosen on
            // "2024-01-31" gives "2024-02-29". On the page of days the part is the whole key.
            change(moveDayInto(part, day));
            if (zoom !== 'days') accept();
          }}
          onKeyDown={pressKey}
        />
      </View>
    </View>
  );
}

function ArrowButton(props: {
  label: string;
  isDisabled: boolean;
  onPress: () => void;
  children: ReactNode;
}) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={props.label}
      disabled={props.isDisabled}
      onPress={props.onPress}
      style={[styles.arrow, props.isDisabled && styles.disabled]}
    >
      {props.children}
    </Pressable>
  );
}

/**
 * Any week would do, as only the names are shown; today's is at hand.
 */
function WeekdayNames({ weekStart }: { weekStart: WeekStart }) {
  const styles = useStyles();
  return (
    <View aria-hidden style={styles.weekdays}>
      {getDaysOfWeek(new Date(), weekStart).map((day) => (
        <Text key={day} numberOfLines={1} style={styles.weekday}>
          {getDayOfWeek(day)}
        </Text>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    arrow: { padding: 10 },
    disabled: { opacity: 0.3 },
    title: {
      flexShrink: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.xs,
      minHeight: 44,
    },
    titleText: {
      ...typography.body,
      // A browser would push the arrow aside rather than break a month's name.
      minWidth: 0,
      flexShrink: 1,
      fontWeight: typography.weights.semibold,
      textAlign: 'center',
      color: colors.text,
    },
    // As high for a month of six weeks as for the years: nothing moves under the thumb.
    page: { height: 300, marginTop: spacing.sm },
    weekdays: { flexDirection: 'row', paddingBottom: spacing.xs },
    weekday: { ...typography.small, flex: 1, textAlign: 'center', color: colors.textSecondary },
  }),
);
