import { useId } from 'react';
import { type KeyDownEvent, StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';

export interface Choice {
  value: string;
  label: string;
  /** Small, below the label. */
  note?: string;
  /** What a screen reader says, when the label alone is too short. */
  spoken?: string;
  isDisabled?: boolean;
  /** Stands out without being chosen. */
  isMarked?: boolean;
}

interface Props {
  label: string;
  rows: number;
  columns: number;
  /** Empty places before the first choice. */
  indent?: number;
  choices: Choice[];
  selected: string;
  onSelect: (value: string) => void;
  /** Makes the grid take the focus when it appears, and all keys. */
  onKeyDown?: (event: KeyDownEvent) => void;
}

/** A table to choose from, in a browser. It fills its parent. */
export function ChoiceGrid(props: Props) {
  const { label, rows, columns, indent = 0, choices, selected, onSelect, onKeyDown } = props;
  const styles = useStyles();
  const id = useId();
  const place = { width: `${100 / columns}%`, height: `${100 / rows}%` } as const;
  // Roles and properties that only a browser knows. The grid itself keeps the focus.
  const listbox: object = {
    role: 'listbox',
    'aria-activedescendant': onKeyDown && id + selected,
  };
  return (
    <View
      {...listbox}
      ref={onKeyDown && takeFocus}
      aria-label={label}
      tabIndex={onKeyDown && 0}
      onKeyDownCapture={onKeyDown}
      style={styles.grid}
    >
      {indent > 0 && <View style={{ ...place, width: `${(indent * 100) / columns}%` }} />}
      {choices.map(({ value, note, spoken, isDisabled, isMarked, ...choice }) => {
        const isSelected = value === selected;
        const look = [
          isMarked && styles.markedText,
          isDisabled && styles.disabledText,
          isSelected && styles.selectedText,
        ];
        return (
          <Pressable
            key={value}
            id={id + value}
            role="option"
            aria-label={spoken}
            aria-selected={isSelected}
            disabled={isDisabled}
            tabIndex={-1}
            onPress={() => onSelect(value)}
            style={[styles.place, place]}
          >
            <View style={[styles.choice, isSelected && styles.selected]}>
              <Text style={[styles.text, look]}>{choice.label}</Text>
              {note ? <Text style={[styles.note, look]}>{note}</Text> : null}
            </View>
          </Pressable>
        );
      })}
    </View>
  );
}

function takeFocus(grid: unknown) {
  // In a low window the calendar scrolls, and should begin at its top.
  (grid as HTMLElement | null)?.focus({ preventScroll: true });
}

/** The selected choice shows where the keys go. */
const noOutline: object = { outlineStyle: 'none' };

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    grid: {
      flex: 1,
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignContent: 'flex-start',
      ...noOutline,
    },
    place: { padding: 2 },
    choice: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: borderRadius.md,
    },
    selected: { backgroundColor: colors.primary },
    text: { ...typography.body, color: colors.text },
    note: { ...typography.small, color: colors.textSecondary },
    markedText: { color: colors.textAccent, fontWeight: typography.weights.bold },
    disabledText: { color: colors.textSecondary, opacity: 0.4 },
    selectedText: { color: colors.textDark, fontWeight: typography.weights.semibold },
  }),
);
