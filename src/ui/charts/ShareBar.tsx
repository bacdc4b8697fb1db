import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';

interface Props {
  /** Shares of the bar; together they fill it. */
  parts: { key: string | number; share: number; color: string; label?: string }[];
  height?: number;
}

/** Below it, labels would be cut. */
const LABELLED_HEIGHT = 16;

/** How a whole is split. */
export function ShareBar({ parts, height: wanted = 8 }: Props) {
  const styles = useStyles();
  const height = parts.some(({ label }) => label) ? Math.max(wanted, LABELLED_HEIGHT) : wanted;
  return (
    <View style={[styles.bar, { height, borderRadius: height / 2 }]}>
      {parts.map(({ key, share, color, label }) => (
        <View key={key} style={[styles.part, { flexGrow: share, backgroundColor: color }]}>
          {label && (
            <Text allowFontScaling={false} style={[styles.label, { lineHeight: height }]}>
              {label}
            </Text>
          )}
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
