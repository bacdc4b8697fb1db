import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface LabelledValue {
  label: string;
  value: string;
  icon?: ReactNode;
}

/** Two in a row, each below its label; what is not set is left out. */
export function LabelledValues(props: { values: readonly (LabelledValue | false | null)[] }) {
  const styles = useStyles();
  return (
    <View style={styles.grid}>
      {props.values.map(
        (item) =>
          item && (
            <View key={item.label} style={styles.item}>
              <Text style={styles.label}>{item.label}</Text>
              <View style={styles.line}>
                {item.icon}
                <Text style={styles.value}>{item.value}</Text>
              </View>
            </View>
          ),
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    grid: { flexDirection: 'row', flexWrap: 'wrap', rowGap: spacing.sm },
    item: { width: '50%', paddingRight: spacing.sm },
    label: { ...typography.small, color: colors.textSecondary },
    line: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    value: { flexShrink: 1, ...typography.body, color: colors.text },
  }),
);
