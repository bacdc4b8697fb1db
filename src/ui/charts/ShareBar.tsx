import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';

interface Props {
  /** Shares of the bar; together they fill it. */
  parts: { key: string | number; share: number; color: string; label?: string }[];
  height?: number;
}

/** How a whole is split. */
export function ShareBar({ parts, height = 8 }: Props) {
  const styles = useStyles();
  return (
    <View style={[styles.bar, { height, borderRadius: height / 2 }]}>
      {parts.map(({ key, share, color, label }) => (
        <View key={key} style={[styles.part, { flexGrow: share, backgroundColor: color }]}>
          {label && <Text style={[styles.label, { lineHeight: height }]}>{label}</Text>}
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    bar: { flexDirection: 'row', overflow: 'hidden', backgroundColor: colors.surfaceLight },
    part: { flexBasis: 0, minWidth: 2, alignItems: 'center' },
    label: { ...typography.badge, color: colors.textDark },
  }),
);
