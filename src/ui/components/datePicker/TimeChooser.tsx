/*
 * Sets the hour and minute of a `Date` by typing, by arrow keys, by plus and minus buttons or from
 * a grid. One of the two parts is current, and all these ways change that one through `change`,
 * which hands the parent a new `Date`. The entry state holds the current part together with the
 * digit typed so far, so that moving to a part also forgets a half-typed number. Focus and current
 * part follow each other: either one moving brings the other along.
 */
import IconMinus from '@tabler/icons-react-native/IconMinus';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type KeyDownEvent, StyleSheet, Text, View } from 'react-native';
import { clockParts } from '@/shared/dateFormat';
import { twoDigits } from '@/shared/days';
import { Pressable } from '@/ui/components/Pressable';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ChoiceGrid } from './ChoiceGrid';

interface Props {
  time: Date;
  /**
   * Receives a copy; the `time` passed in is left as it was.
   */
  onChange: (time: Date) => void;
  onConfirm: () => void;
}

type Part = 'hour' | 'minute';

/**
 * `count` is where a part wraps round, `every` the distance between the grid's choices. Rows times
 * columns must hold `count / every` of them: 4 * 6 = 24 hours, 4 * 3 = 12 minutes.
 */
const parts = {
  hour: { count: 24, every: 1, rows: 4, columns: 6 },
  minute: { count: 60, every: 5, rows: 4, columns: 3 },
};

/** Hours to choose from, then minutes; by keyboard as in a browser's own time field. */
export function TimeChooser({ time, onChange, onConfirm }: Props) {
  const { i18n } = useTranslation();
  const styles = useStyles();
  // The part that keys and buttons change, and the digit typed of it so far.
  const [{ part, typed }, setEntry] = useState<{ part: Part; typed: string }>({
    part: 'hour',
    typed: '',
  });
  const { count, every, rows, columns } = parts[part];
  // Hours from 0 to 23, even where `shown` has a 12-hour clock.
  const values = { hour: time.getHours(), minute: time.getMinutes() };
  const shown = clockParts(time);
  const names = new Intl.DisplayNames(i18n.language, { type: 'dateTimeField' });

  const enter = (next: Part) => setEntry({ part: next, typed: '' });
  const change = (value: number) => {
    const changed = new Date(time);
    if (part === 'hour') changed.setHours(value);
    else changed.setMinutes(value);
    onChange(changed);
  };
  // Adding `count` keeps the remainder from being negative: hour 0 and -1 give 23. Minute 59 and 1
  // give 0 without touching the hour. Steps are single minutes, though the grid shows every fifth.
  const step = (n: number) => change((values[part] + n + count) % count);
  // Takes the digit as the second one if both make a valid number, else as a new first one: "1"
  // then "4" is 14, but "2" then "7" is 7, as 27 is no hour.
  const type = (digit: string) => {
    const both = Number(typed + digit);
    const number = both < count ? both : Number(digit);
    // On a 12-hour clock "3" stays in its half of the day.
    const isInHalf = part === 'hour' && shown.dayPeriod !== '' && number <= 12;
    // Keeps the half of the day that `time` is in: "3" at 14:00 gives 15, and 12 in the morning
    // gives 0. Numbers from 13 up are taken as they stand.
    change(isInHalf ? (number % 12) + (values.hour < 12 ? 0 : 12) : number);
    // The part is complete after two digits, or when no second could fit: "3" would make at least
    // 30 hours, while "2" waits. In the minutes this only clears `typed`, so the next digit starts
    // afresh.
    if (typed !== '' || number * 10 >= count) enter('minute');
    else setEntry({ part, typed: digit });
  };
  const actions: Record<string, () => void> = {
    ArrowUp: () => step(1),
    ArrowDown: () => step(-1),
    ArrowLeft: () => enter('hour'),
    ArrowRight: () => enter('minute'),
    Enter: onConfirm,
  };
  const pressKey = (event: KeyDownEvent) => {
    const { key } = event.nativeEvent;
    // Digits go to `type`; a key that is neither a digit nor listed passes through untouched.
    const action = /^\d$/.test(key) ? () => type(key) : actions[key];
    if (!action) return;
    event.preventDefault();
    event.stopPropagation();
    action();
  };

  // The ref moves with the current part, so React calls `takeFocus` on the part that has just
  // become current. In return, focusing the other part makes it current. Without the check in
  // `onFocus`, focus on the current part would drop its typed digit.
  const renderPart = (name: Part) => (
    <Pressable
      ref={name === part ? takeFocus : undefined}
      role="spinbutton"
      aria-label={names.of(name)}
      aria-valuenow={values[name]}
      onFocus={() => name !== part && enter(name)}
      style={[styles.part, name === part && styles.current]}
    >
      <Text style={styles.digits}>{shown[name]}</Text>
    </Pressable>
  );

  // The grid gets no `onKeyDown` and so leaves the focus to the parts above; keys are caught here,
  // around both. A minute such as 7 matches none of its choices, and none is then shown as
  // selected.
  return (
    <View onKeyDownCapture={pressKey}>
      <View style={styles.header}>
        <StepButton by={-1} onStep={step} />
        <View style={styles.clock}>
          {renderPart('hour')}
          <Text style={styles.digits}>:</Text>
          {renderPart('minute')}
          {shown.dayPeriod !== '' && <Text style={styles.dayPeriod}>{shown.dayPeriod}</Text>}
        </View>
        <StepButton by={1} onStep={step} />
      </View>
      <View style={styles.page}>
        <ChoiceGrid
          label={names.of(part)!}
          rows={rows}
          columns={columns}
          choices={Array.from({ length: count / every }, (_, index) => ({
            value: String(index * every),
            ...(part === 'hour' ? hourLabel(index) : { label: twoDigits(index * every) }),
          }))}
          selected={String(values[part])}
          onSelect={(value) => {
            // An hour leads on to the minutes; after a minute the part stays the same.
            change(Number(value));
            enter('minute');
          }}
        />
      </View>
    </View>
  );
}

/** For thumbs; the keyboard has arrows. */
function StepButton({ by, onStep }: { by: 1 | -1; onStep: (by: number) => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const Icon = by === 1 ? PlusIcon : IconMinus;
  return (
    <Pressable
      role="button"
      aria-label={t(by === 1 ? 'common.increase' : 'common.decrease')}
      tabIndex={-1}
      onPress={() => onStep(by)}
      style={styles.step}
    >
      <Icon size={24} color={colors.text} />
    </Pressable>
  );
}

/** "14", or "02" with the note "PM". */
function hourLabel(value: number) {
  // A fixed day instead of today, because an hour skipped when clocks go forward would come out as
  // another one.
  const { hour, dayPeriod } = clockParts(new Date(2000, 0, 1, value));
  return { label: hour, note: dayPeriod };
}

/**
 * React passes null when the ref leaves a part. Declared outside the component, the function stays
 * the same between renders, so drawing again does not call it again.
 */
function takeFocus(part: { focus(): void } | null) {
  part?.focus();
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    step: { padding: 14, borderRadius: borderRadius.md, backgroundColor: colors.surfaceLight },
    clock: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
    part: {
      paddingHorizontal: spacing.sm,
      paddingVertical: 6,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
    },
    current: { borderColor: colors.textAccent },
    digits: { ...typography.h1, color: colors.text },
    dayPeriod: { ...typography.body, color: colors.textSecondary },
    page: { height: 240, marginTop: spacing.md },
  }),
);
