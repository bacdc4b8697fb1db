import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { titleLine } from '@/ui/components/titleLine';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { ChartWindowSelector, type ChartWindows } from './ChartWindowSelector';

export interface ChartCardHeaderProps {
  icon?: ReactNode;
  title: string;
  subtitle?: string;
  /** At the right of the title. */
  trailing?: ReactNode;
  windows?: ChartWindows;
}

export function ChartCardHeader(props: ChartCardHeaderProps) {
  const { icon, title, subtitle, trailing, windows } = props;
  const styles = useStyles();
  const { isTablet } = useResponsive();
  return (
    <>
      <View style={titleLine.line}>
        {icon}
        <View style={[titleLine.title, styles.titles]}>
          <Text
            role="heading"
            aria-level={2}
            numberOfLines={2}
            style={[styles.title, isTablet && styles.titleTablet]}
          >
            {title}
          </Text>
          {subtitle ? <Text style={styles.subtitle}>{subtitle}</Text> : null}
        </View>
        {trailing}
      </View>
      {windows && <ChartWindowSelector {...windows} />}
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    titles: { gap: 2 },
    title: { fontSize: 17, fontWeight: typography.weights.semibold, color: colors.text },
    titleTablet: { fontSize: 20 },
    subtitle: { fontSize: 13, color: colors.textSecondary },
  }),
);
