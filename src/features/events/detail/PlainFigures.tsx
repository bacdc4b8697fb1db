import { StyleSheet, Text, View } from 'react-native';
import { balancedLines } from '@/ui/balancedLines';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

type NamedFigure = readonly [label: string, figure: string | number];

/** Numbers side by side, each above its name. */
export function PlainFigures(props: { figures: readonly NamedFigure[] }) {
  const styles = useStyles();
  return (
    <View style={styles.figures}>
      {balancedLines(props.figures).map((line) => (
        <View key={line[0]![0]} style={styles.line}>
          {line.map(([label, figure]) => (
            <View key={label} style={styles.cell}>
              <Text style={styles.figure}>{figure}</Text>
              <Text numberOfLines={1} style={styles.label}>
                {label}
              </Text>
            </View>
          ))}
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    figures: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.sm },
    line: {
      flexGrow: 1,
      flexShrink: 1,
      flexDirection: 'row',
      flexWrap: 'wrap',
      rowGap: spacing.sm,
    },
    cell: { flexGrow: 1, paddingHorizontal: spacing.xs, alignItems: 'center' },
    figure: { ...typography.h3, fontVariant: ['tabular-nums'], color: colors.text },
    label: { fontSize: 12, color: colors.textSecondary },
  }),
);
