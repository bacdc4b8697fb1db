import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { formatDateShort, formatTimeOfDay } from '@/shared/dateFormat';
import { Card } from '@/ui/components/Card';
import { CardStrip } from '@/ui/components/CardStrip';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { EntryTypeBadge } from '../icons/EntryTypeBadge';
import { getEntryTypeColor } from '../icons/typeColors';
import type { DiaryEntry } from '../model/diaryEntry';

/** When it was, of what type, and what was written; the children stand before the text. */
export function EntryCard({ entry, children }: { entry: DiaryEntry; children?: ReactNode }) {
  const styles = useStyles();
  const color = getEntryTypeColor(entry.entry_type, useColors());
  return (
    <View style={styles.frame}>
      <Card>
        <View style={styles.line}>
          <View style={styles.moment}>
            <Text style={styles.date}>{formatDateShort(entry.entry_date)}</Text>
            <Text style={styles.time}>{formatTimeOfDay(entry.entry_time)}</Text>
          </View>
          <EntryTypeBadge type={entry.entry_type} />
        </View>
        {children}
        {entry.content ? (
          <Text selectable style={styles.content}>
            {entry.content}
          </Text>
        ) : null}
      </Card>
      <CardStrip color={color} />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    frame: { overflow: 'hidden', borderRadius: borderRadius.lg },
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
    moment: { flexGrow: 1, flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
    date: { ...typography.body, fontWeight: typography.weights.bold, color: colors.text },
    time: { ...typography.caption, color: colors.textSecondary },
    content: { ...typography.body, lineHeight: 24, color: colors.text },
  }),
);
