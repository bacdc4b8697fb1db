import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { ChevronLeftIcon, ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';

interface Props {
  period: 'week' | 'month';
  title: string;
  subtitle?: string;
  /** There is nothing to see after it. */
  isLast?: boolean;
  onMove: (by: -1 | 1) => void;
  /** The title leads back to today. */
  onToday?: () => void;
  /** At the right end. */
  children?: ReactNode;
}

const labels = {
  week: { previous: 'diary.previousWeek', next: 'diary.nextWeek' },
  month: { previous: 'diary.previousMonth', next: 'diary.nextMonth' },
} as const;

/** From week to week, or from month to month. */
export function PeriodSwitch(props: Props) {
  const { period, title, subtitle, isLast = false, onMove, onToday, children } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { previous, next } = labels[period];
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={t(previous)}
        onPress={() => onMove(-1)}
        style={styles.arrow}
      >
        <ChevronLeftIcon size={24} color={colors.textAccent} />
      </Pressable>
      <Pressable
        {...(onToday && { role: 'button', 'aria-label': `${title}, ${t('common.today')}` })}
        disabled={!onToday}
        onPress={onToday}
        style={styles.titles}
      >
        <Text style={[styles.title, period === 'month' && styles.month]}>{title}</Text>
        {subtitle && <Text style={styles.subtitle}>{subtitle}</Text>}
      </Pressable>
      <Pressable
        role="button"
        aria-label={t(next)}
        disabled={isLast}
        onPress={() => onMove(1)}
        style={[styles.arrow, isLast && styles.off]}
      >
        <ChevronRightIcon size={24} color={isLast ? colors.textSecondary : colors.textAccent} />
      </Pressable>
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center' },
    arrow: { alignItems: 'center', justifyContent: 'center', width: 48, height: 48 },
    off: { opacity: 0.3 },
    titles: { flex: 1, alignItems: 'center', justifyContent: 'center', minHeight: 48 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    month: typography.h3,
    subtitle: { ...typography.caption, color: colors.textSecondary },
  }),
);
