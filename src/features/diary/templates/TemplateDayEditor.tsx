/*
 * Shows one day of a diary template as a header that folds open into its fields. The parent owns
 * the day and whether it is open; nothing here keeps a draft. Each edit runs from a field through
 * `change`, which lays the changed part over the current day and hands the whole result to
 * `onChange`. Edits to activities take the same path, as a new `activities` array. A changed value
 * shows only once the parent passes the new day back in.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { AddButton } from '@/ui/components/AddButton';
import { FormField } from '@/ui/components/FormField';
import { LabelledChips } from '@/ui/components/LabelledChips';
import { NumberField } from '@/ui/components/NumberField';
import { Pressable } from '@/ui/components/Pressable';
import { titleLine } from '@/ui/components/titleLine';
import { haptics } from '@/ui/haptics';
import { TrashIcon } from '@/ui/icons/actionIcons';
import { ChevronDownIcon, ChevronUpIcon } from '@/ui/icons/arrowIcons';
import { wholeNumber } from '@/ui/numberFormats';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { getEntryTypeColor } from '../icons/typeColors';
import { ColorChips } from '../inputs/ColorChips';
import {
  type DiaryTemplateActivity,
  type DiaryTemplateEntry,
  TEMPLATE_ENTRY_TYPES,
} from '../model/diaryTemplate';
import { DayBadge } from './DayBadge';
import { TemplateActivityEditor } from './TemplateActivityEditor';
import { newActivity } from './templateFields';

interface Props {
  day: DiaryTemplateEntry;
  isOpen: boolean;
  onToggle: () => void;
  /**
   * Gets the complete day, not just the part that changed, so the parent can put it in place of
   * the old one.
   */
  onChange: (day: DiaryTemplateEntry) => void;
  /** The last day stays. */
  onRemove?: () => void;
}

export function TemplateDayEditor({ day, isOpen, onToggle, onChange, onRemove }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // Serves both the visible text and the spoken label, which adds the day number to it.
  const type = t(`diary.entryTypes.${day.entry_type}`);
  const Chevron = isOpen ? ChevronUpIcon : ChevronDownIcon;
  // The delete button is a sibling of the toggle, laid over it. The empty `styles.remove` view
  // inside the toggle holds the same 44 by 48 space free, so the type text and the chevron don't
  // run under the button. Both appear only with `onRemove`.
  return (
    <View style={styles.day}>
      <View style={styles.header}>
        <Pressable
          role="button"
          aria-label={`${t('diary.templates.day')} ${day.day_offset + 1}, ${type}`}
          aria-expanded={isOpen}
          onPress={onToggle}
          style={styles.toggle}
        >
          <DayBadge type={day.entry_type} text={`${day.day_offset + 1}`} />
          <Text style={styles.type}>{type}</Text>
          {onRemove && <View style={styles.remove} />}
          <Chevron size={16} color={colors.textSecondary} />
        </Pressable>
        {onRemove && (
          <Pressable
            role="button"
            aria-label={t('common.delete')}
            onPress={onRemove}
            style={[styles.remove, styles.aboveHeader]}
          >
            <TrashIcon size={20} color={colors.error} />
          </Pressable>
        )}
      </View>
      {isOpen && <DayFields day={day} onChange={onChange} />}
    </View>
  );
}

/**
 * Mounted only while the day is open, so any state that lives in the fields themselves goes when
 * it is folded.
 */
function DayFields({ day, onChange }: Pick<Props, 'day' | 'onChange'>) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { activities } = day;
  // `changes` must come last to win over the old values. It builds on the day of this render: two
  // calls from one handler would both start there and the second would undo the first, so put
  // joint changes into one call.
  const change = (changes: Partial<DiaryTemplateEntry>) => onChange({ ...day, ...changes });
  // Finds the activity by its id and keeps its place in the list; the other activities stay the
  // same objects.
  const changeActivity = (changed: DiaryTemplateActivity) =>
    change({ activities: activities.map((each) => (each.id === changed.id ? changed : each)) });
  // People count days from 1, the data from 0: offset 2 shows as 3, and typing 5 stores 4. An
  // empty field or a 0 is falsy and changes nothing, so the offset never turns negative through a
  // 0.
  return (
    <View style={styles.fields}>
      <NumberField
        label={t('diary.templates.dayNumber')}
        format={wholeNumber}
        maxLength={2}
        value={day.day_offset + 1}
        required
        onChange={(number) => number && change({ day_offset: number - 1 })}
        style={styles.number}
      />
      <LabelledChips label={t('diary.templates.entryType')}>
        <ColorChips
          inLine
          label={t('diary.templates.entryType')}
          options={TEMPLATE_ENTRY_TYPES.map((key) => ({
            key,
            label: t(`diary.entryTypes.${key}`),
            color: getEntryTypeColor(key, colors),
          }))}
          value={day.entry_type}
          onSelect={(entry_type) => change({ entry_type })}
        />
      </LabelledChips>
      <FormField
        multiline
        label={t('diary.notes')}
        placeholder={t('diary.templates.notesPlaceholder')}
        value={day.notes ?? ''}
        onChangeText={(notes) => change({ notes })}
        style={styles.notes}
      />
      <FormField
        label={t('diary.goals')}
        placeholder={t('diary.templates.goalsPlaceholder')}
        value={day.goals ?? ''}
        onChangeText={(goals) => change({ goals })}
      />
      <View style={titleLine.line}>
        <Text role="heading" aria-level={3} style={[styles.type, titleLine.title]}>
          {t('diary.activities')}
        </Text>
        <AddButton
          label={t('common.add')}
          onPress={() => {
            haptics.light();
            // Goes to the end, in a new array, since the old one belongs to the parent's day.
            change({ activities: [...activities, newActivity()] });
          }}
        />
      </View>
      {activities.map((activity) => (
        <TemplateActivityEditor
          key={activity.id}
          activity={activity}
          onChange={changeActivity}
          onRemove={() => {
            haptics.light();
            // Compares ids rather than positions, so the right activity goes whatever its place.
            change({ activities: activities.filter(({ id }) => id !== activity.id) });
          }}
        />
      ))}
    </View>
  );
}

/**
 * `remove` sizes both the real delete button and the gap kept for it; change them together, or the
 * header's contents and the button no longer line up.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    day: { borderRadius: borderRadius.lg, backgroundColor: colors.surface },
    header: { justifyContent: 'center' },
    toggle: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 56,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.lg,
    },
    type: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    remove: { alignItems: 'center', justifyContent: 'center', width: 44, height: 48 },
    // No button lies inside another one.
    aboveHeader: { position: 'absolute', right: 40 },
    fields: { gap: spacing.md, padding: spacing.md, paddingTop: spacing.xs },
    number: { width: 100 },
    notes: { minHeight: 72 },
  }),
);
