/*
 * Renders a form modal with a description, a question, a list of checkboxes, a field for a reason
 * and whatever the caller passes as children. It holds no state of its own: the selection and the
 * reason come in as props, and each change goes out as a complete new value. The modal's save
 * button is hidden, so the children supply the actions. It is visible whenever it is mounted, so
 * the caller opens and closes it by mounting and unmounting.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { CheckMark } from '@/ui/components/CheckMark';
import { FormModal } from '@/ui/components/FormModal';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { Pressable } from '@/ui/components/Pressable';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

/**
 * The key is what selected contains and also the React key, so it must be unique within the list.
 * The label doubles as the checkbox's name for screen readers.
 */
interface Option {
  key: string;
  label: string;
  description: string;
  /** It holds already. */
  isMarked?: boolean;
}

interface Props {
  title: string;
  description: string;
  question: string;
  options: readonly Option[];
  /**
   * May contain keys that no option shows; toggling another option leaves them in place.
   */
  selected: readonly string[];
  /**
   * Gets the whole new selection, not just the key that changed.
   */
  onSelect: (selected: string[]) => void;
  /**
   * The field is controlled: typed text stays only if onChange leads to a new value.
   */
  reason: { label: string; placeholder: string; value: string; onChange: (text: string) => void };
  onClose: () => void;
  /** The buttons and what stands below them. */
  children: ReactNode;
}

/** Where a user says what must not be done with their data, and why. */
export function ProcessingSheet(props: Props) {
  const { title, description, question, options, selected, onSelect, reason, onClose } = props;
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  // Builds a new array and leaves the caller's untouched. With [a, b] selected, pressing a reports
  // [b], and pressing c reports [a, b, c].
  const toggle = (key: string) =>
    onSelect(selected.includes(key) ? selected.filter((each) => each !== key) : [...selected, key]);
  // Each row is one checkbox, so a press on the text counts as much as one on the mark. The
  // visible caption of the reason field is hidden from screen readers because the input carries
  // the same words as its name, which would otherwise be read twice.
  return (
    <FormModal visible hideSave title={title} onClose={onClose}>
      <View style={styles.body}>
        <Text style={styles.text}>{description}</Text>
        <Text style={styles.question}>{question}</Text>
        <View style={styles.options}>
          {options.map(({ key, label, description, isMarked }) => (
            <Pressable
              key={key}
              role="checkbox"
              aria-checked={selected.includes(key)}
              aria-label={label}
              onPress={() => toggle(key)}
              style={styles.option}
            >
              <CheckMark isOn={selected.includes(key)} />
              <View style={styles.texts}>
                <View style={styles.heading}>
                  <Text style={styles.label}>{label}</Text>
                  {isMarked && <WarningIcon size={18} color={colors.warning} />}
                </View>
                <Text style={styles.note}>{description}</Text>
              </View>
            </Pressable>
          ))}
        </View>
        <View style={fieldStyles.field}>
          <Text aria-hidden style={fieldStyles.label}>
            {reason.label}
          </Text>
          <TextInput
            aria-label={reason.label}
            multiline
            numberOfLines={3}
            maxLength={2000}
            placeholder={reason.placeholder}
            placeholderTextColor={colors.textSecondary}
            value={reason.value}
            onChangeText={reason.onChange}
            style={[fieldStyles.input, styles.reason]}
          />
        </View>
        {props.children}
      </View>
    </FormModal>
  );
}

/**
 * The flex on texts makes long descriptions wrap beside the check mark, and flexShrink on label
 * leaves room for the warning icon. The reason field aligns its text to the top, since Android
 * would centre it in the tall box.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    body: { gap: spacing.md },
    text: { ...typography.body, lineHeight: 22, color: colors.textSecondary },
    question: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    options: {
      paddingVertical: spacing.xs,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    option: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      minHeight: 64,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
    },
    texts: { flex: 1, gap: 2 },
    heading: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    label: { ...typography.body, flexShrink: 1, color: colors.text },
    reason: { minHeight: 96, textAlignVertical: 'top' },
    note: { ...typography.caption, color: colors.textSecondary },
  }),
);
