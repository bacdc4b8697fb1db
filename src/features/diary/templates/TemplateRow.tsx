/*
 * Draws one template of a list as a row that opens it, with a delete button on top where the
 * caller passes `onDelete`. What either press does is up to the caller. The length, the number of
 * entries and the owner come from `TemplateLength`, which gets the whole template.
 */
import IconCopy from '@tabler/icons-react-native/IconCopy';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { TrashIcon } from '@/ui/icons/actionIcons';
import { ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryTemplate } from '../model/diaryTemplate';
import { TemplateLength } from './TemplateLength';

interface Props {
  template: DiaryTemplate;
  onPress: () => void;
  /** Only for the user's own. */
  onDelete?: () => void;
}

/**
 * Whether `onDelete` is there decides two things at once: the button itself and the empty space
 * for it in front of the arrow.
 */
export function TemplateRow({ template, onPress, onDelete }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { name, description, duration_days, entries } = template;
  // The word for the days without the number, in the plural form that fits; the label below writes
  // the number before it.
  const days = t('diary.templates.days', { count: duration_days });
  // The label sums up the row as name and length for a screen reader. Missing `entries` count as
  // 0, and `TemplateLength` shows that 0, whereas undefined would hide the count.
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={`${name}, ${duration_days} ${days}`}
        onPress={onPress}
        style={styles.open}
      >
        <View style={styles.tile}>
          <IconCopy size={22} color={colors.textAccent} />
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={2} style={styles.name}>
            {name}
          </Text>
          {description ? (
            <Text numberOfLines={1} style={styles.description}>
              {description}
            </Text>
          ) : null}
          <TemplateLength template={template} entryCount={entries?.length ?? 0} />
        </View>
        {onDelete && <View style={styles.delete} />}
        <ChevronRightIcon size={20} color={colors.textSecondary} />
      </Pressable>
      {onDelete && (
        <Pressable
          role="button"
          aria-label={t('common.delete')}
          onPress={onDelete}
          style={[styles.delete, styles.aboveRow]}
        >
          <TrashIcon size={20} color={colors.error} />
        </Pressable>
      )}
    </View>
  );
}

/**
 * `delete` gives the button and its empty space the same size. `aboveRow` takes the button out of
 * the flow, so it depends on the space that `open` leaves at the right: padding, arrow and gap.
 * Change those and `right` together.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      justifyContent: 'center',
      marginBottom: spacing.sm,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    open: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 72,
      padding: 12,
      borderRadius: borderRadius.lg,
    },
    tile: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    texts: { flex: 1, gap: 2 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    description: { ...typography.caption, color: colors.textSecondary },
    delete: { alignItems: 'center', justifyContent: 'center', width: 44, height: 48 },
    // No button lies inside another one: it stands over the room that the row leaves for it.
    aboveRow: { position: 'absolute', right: 44 },
  }),
);
