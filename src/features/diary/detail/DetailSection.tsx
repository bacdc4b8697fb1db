import type { ReactNode } from 'react';
import { StyleSheet, Text } from 'react-native';
import { Card } from '@/ui/components/Card';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';

/** What an entry says of one subject. */
export function DetailSection({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <Card>
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {children}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
  }),
);
