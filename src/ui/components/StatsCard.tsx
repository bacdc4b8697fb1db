import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { Card } from './Card';

interface Props {
  title: string;
  subtitle?: string;
  icon?: ReactNode;
  /** At the right of the title. */
  action?: ReactNode;
  children?: ReactNode;
}

/** A section of the statistics. */
export function StatsCard({ title, subtitle, icon, action, children }: Props) {
  const styles = useStyles();
  const { isTablet } = useResponsive();
  return (
    <Card isWide>
      <View style={styles.header}>
        {icon}
        <View style={styles.titles}>
          <Text role="heading" style={[styles.title, isTablet && styles.titleTablet]}>
            {title}
          </Text>
          {subtitle ? <Text style={styles.subtitle}>{subtitle}</Text> : null}
        </View>
        {action}
      </View>
      {children}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    titles: { flex: 1, gap: 2 },
    title: { fontSize: 17, fontWeight: typography.weights.semibold, color: colors.text },
    titleTablet: { fontSize: 20 },
    subtitle: { fontSize: 13, color: colors.textSecondary },
  }),
);
