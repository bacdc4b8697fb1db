import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  picture: ReactNode;
  name: string;
  /** A line each; what is not known is left out. */
  details: readonly (string | false | null | undefined)[];
  /** Marks at the right. */
  children?: ReactNode;
}

/** A record in a list. */
export function RecordCard({ picture, name, details, children }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.card}>
      {picture}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {name}
        </Text>
        {details.map(
          (detail) =>
            detail && (
              <Text key={detail} numberOfLines={1} style={styles.detail}>
                {detail}
              </Text>
            ),
        )}
      </View>
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 72,
      marginBottom: spacing.sm,
      padding: 12,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    texts: { flex: 1 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { fontSize: 13, color: colors.textSecondary },
  }),
);
