import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  badge?: ReactNode;
  name: string;
  detail?: string;
  /** At the right, side by side. */
  figures: { value: string; notes?: (string | false)[] }[];
  /** Before the figures. */
  children?: ReactNode;
}

/** Rows below each other. */
export function FigureRows({ children }: { children: ReactNode }) {
  return <View style={{ gap: spacing.sm }}>{children}</View>;
}

/** What a row of the statistics is about, and its figures: below the name where they have no room beside it. */
export function FigureRow({ badge, name, detail, figures, children }: Props) {
  const styles = useStyles();
  const isLong = figures.length > 2;
  return (
    <View style={styles.row}>
      {badge}
      <View style={styles.names}>
        <Text style={styles.name}>{name}</Text>
        {detail ? <Text style={styles.note}>{detail}</Text> : null}
      </View>
      {children}
      <View style={[styles.figures, isLong && styles.allFigures]}>
        {figures.map(({ value, notes = [] }, index) => (
          <View key={index} style={styles.figure}>
            <Text style={styles.value}>{value}</Text>
            {notes.map((note) =>
              note ? (
                <Text key={note} style={[styles.note, styles.atEnd]}>
                  {note}
                </Text>
              ) : null,
            )}
          </View>
        ))}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: 12,
      rowGap: 2,
      minHeight: 40,
    },
    names: { flexGrow: 1, flexShrink: 1, flexBasis: '35%' },
    name: { ...typography.caption, fontWeight: typography.weights.medium, color: colors.text },
    figures: { flexDirection: 'row', gap: 12, flexShrink: 0, maxWidth: '60%', marginLeft: 'auto' },
    allFigures: { gap: spacing.sm, maxWidth: '100%' },
    figure: { alignItems: 'flex-end' },
    atEnd: { textAlign: 'right' },
    value: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    note: {
      fontSize: 12,
      fontVariant: ['tabular-nums'],
      color: colors.textSecondary,
    },
  }),
);
