/*
 * Puts a template's facts on one line behind a calendar icon, separated by dots, and leaves out
 * those that don't apply.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';
import type { DiaryTemplate } from '../model/diaryTemplate';

interface Props {
  template: DiaryTemplate;
  /** Where the days themselves don't show. */
  entryCount?: number;
}

/** How long a template is, and whose, where somebody else shares it. */
export function TemplateLength({ template, entryCount }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { duration_days, is_shared, owner_name } = template;
  // Facts that don't apply are false, undefined or empty here and fall to the filter below.
  // `entryCount` is compared with undefined, so a count of 0 still shows. `count` only picks the
  // plural form, as the number itself is written in front. The owner needs both the shared flag
  // and a name.
  const facts = [
    `${duration_days} ${t('diary.templates.days', { count: duration_days })}`,
    entryCount !== undefined &&
      `${entryCount} ${t('diary.templates.entries', { count: entryCount })}`,
    is_shared && owner_name && t('diary.templates.sharedBy', { name: owner_name }),
  ];
  return (
    <View style={styles.line}>
      <CalendarIcon size={14} color={colors.textSecondary} />
      <Text style={styles.text}>{facts.filter(Boolean).join(' • ')}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    text: { flexShrink: 1, ...typography.small, color: colors.textSecondary },
  }),
);
