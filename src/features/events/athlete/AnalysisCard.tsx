import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/ui/components/Card';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  title: string;
  /** The colour of a bar before the title. */
  mark?: string;
  children: ReactNode;
}

export function AnalysisCard({ title, mark, children }: Props) {
  const styles = useStyles();
  return (
    <Card>
      <View style={styles.line}>
        {mark && <View style={[styles.mark, { backgroundColor: mark }]} />}
        <Text role="heading" aria-level={2} style={styles.title}>
          {title}
        </Text>
      </View>
      {children}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    mark: { width: 4, height: 20, borderRadius: borderRadius.full },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
  }),
);
