import { Children, type ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { titleLine } from './titleLine';

interface Props {
  title: string;
  /** At the right of the title. */
  action?: ReactNode;
  children: ReactNode;
}

export function FormSection({ title, action, children }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.section}>
      <View style={titleLine.line}>
        <Text role="heading" aria-level={2} style={[titleLine.title, styles.title]}>
          {title}
        </Text>
        {action}
      </View>
      {children}
    </View>
  );
}

/** Side by side on a tablet, one below the other on a phone. */
export function FieldPair({ children }: { children: ReactNode }) {
  const styles = useStyles();
  const { isTablet } = useResponsive();
  if (!isTablet) return children;
  return (
    <View style={styles.pair}>
      {Children.map(Children.toArray(children), (field) => (
        <View style={styles.half}>{field}</View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.md, marginBottom: spacing.xl },
    title: { ...typography.h3, color: colors.text },
    pair: { flexDirection: 'row', gap: spacing.md },
    half: { flex: 1 },
  }),
);
