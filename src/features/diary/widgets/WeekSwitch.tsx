import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { ChevronLeftIcon, ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';

interface Props {
  title: string;
  subtitle?: string;
  /** The current week is the last. */
  isCurrent: boolean;
  onMove: (weeks: -1 | 1) => void;
  /** At the right end. */
  children?: ReactNode;
}

export function WeekSwitch({ title, subtitle, isCurrent, onMove, children }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.row}>
      <Pressable
        role="button"
        aria-label={t('diary.previousWeek')}
        onPress={() => onMove(-1)}
        style={styles.button}
      >
        <ChevronLeftIcon size={24} color={colors.textAccent} />
      </Pressable>
      <View style={styles.titles}>
        <Text style={styles.title}>{title}</Text>
        {subtitle && <Text style={styles.subtitle}>{subtitle}</Text>}
      </View>
      <Pressable
        role="button"
        aria-label={t('diary.nextWeek')}
        disabled={isCurrent}
        onPress={() => onMove(1)}
        style={[styles.button, isCurrent && styles.off]}
      >
        <ChevronRightIcon size={24} color={isCurrent ? colors.textSecondary : colors.textAccent} />
      </Pressable>
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center' },
    button: { alignItems: 'center', justifyContent: 'center', width: 44, height: 48 },
    off: { opacity: 0.3 },
    titles: { flex: 1, alignItems: 'center' },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    subtitle: { ...typography.caption, color: colors.textSecondary },
  }),
);
