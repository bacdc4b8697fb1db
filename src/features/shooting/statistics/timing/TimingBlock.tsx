import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  title?: string;
  /** At the right of the title. */
  badge?: ReactNode;
  /** Below, in small letters. */
  notes?: string[];
  children: ReactNode;
}

/** One subject of the timing analysis. */
export function TimingBlock({ title, badge, notes = [], children }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.block}>
      {title && (
        <View style={styles.header}>
          <Text role="heading" aria-level={2} style={styles.title}>
            {title}
          </Text>
          {badge}
        </View>
      )}
      {children}
      {notes.map((note) => (
        <Text key={note} style={styles.note}>
          {note}
        </Text>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { gap: spacing.sm },
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: {
      ...typography.body,
      flex: 1,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    note: { fontSize: 12, lineHeight: 17, color: colors.textSecondary },
  }),
);
