import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing } from '@/ui/theme/tokens';

interface Props {
  /** All that the row shows. */
  spoken: (string | false | null | undefined)[];
  /** For those who may change the record. */
  onPress?: () => void;
  children: ReactNode;
}

export function HistoryRow({ spoken, onPress, children }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (!onPress) return <View style={styles.row}>{children}</View>;
  return (
    <Pressable
      role="button"
      aria-label={spoken.filter(Boolean).join(', ')}
      accessibilityHint={t('common.tapToEdit')}
      onPress={onPress}
      style={styles.row}
    >
      {children}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      minHeight: 64,
      marginTop: spacing.sm,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
  }),
);
