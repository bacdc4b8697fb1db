import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { ChevronDownIcon, ChevronUpIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  count: number;
  isCollapsed: boolean;
  onPress: () => void;
}

/** Above the rows of the results; folds them away, since the start list follows below. */
export function ResultsHeader({ count, isCollapsed, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const Chevron = isCollapsed ? ChevronDownIcon : ChevronUpIcon;
  return (
    <Pressable
      role="button"
      aria-label={t('events.results')}
      aria-expanded={!isCollapsed}
      onPress={onPress}
      style={[styles.header, isCollapsed && styles.alone]}
    >
      <Text style={styles.title}>{t('events.results')}</Text>
      <Text style={styles.count}>{count}</Text>
      <Chevron size={16} color={colors.textSecondary} />
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 56,
      marginTop: spacing.md,
      paddingHorizontal: spacing.md,
      borderTopLeftRadius: borderRadius.lg,
      borderTopRightRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    alone: { borderRadius: borderRadius.lg },
    title: { flex: 1, ...typography.h3, color: colors.text },
    count: { ...typography.caption, color: colors.textSecondary },
  }),
);
