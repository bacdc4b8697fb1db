import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

/** Numbers side by side, each above its name. */
export function Figures(props: { figures: readonly (readonly [string, string | number])[] }) {
  const styles = useStyles();
  return (
    <View style={styles.figures}>
      {props.figures.map(([label, figure]) => (
        <View key={label} style={styles.cell}>
          <Text style={styles.figure}>{figure}</Text>
          <Text numberOfLines={1} style={styles.label}>
            {label}
          </Text>
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    figures: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.sm },
    cell: { flexGrow: 1, paddingHorizontal: spacing.xs, alignItems: 'center' },
    figure: { ...typography.h3, fontVariant: ['tabular-nums'], color: colors.text },
    label: { fontSize: 12, color: colors.textSecondary },
  }),
);
