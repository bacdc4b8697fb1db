import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { ChevronRightIcon } from '@/ui/icons/arrowIcons';
import type { IconProps } from '@/ui/icons/IconFrame';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  Icon: (props: IconProps) => ReactNode;
  title: string;
  description: string;
  onPress: () => void;
}

export function TrainingItem({ Icon, title, description, onPress }: Props) {
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  return (
    <Pressable
      role="button"
      aria-label={`${title}, ${description}`}
      onPress={onPress}
      style={[styles.card, isTablet && styles.cardTablet]}
    >
      <View style={styles.tile}>
        <Icon size={24} color={colors.textAccent} />
      </View>
      <View style={styles.texts}>
        <Text style={[styles.title, isTablet && styles.titleTablet]}>{title}</Text>
        <Text style={[styles.description, isTablet && styles.descriptionTablet]}>
          {description}
        </Text>
      </View>
      <ChevronRightIcon size={20} color={colors.textSecondary} />
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      marginBottom: spacing.md,
      padding: spacing.lg,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    cardTablet: { padding: spacing.xl },
    tile: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 48,
      height: 48,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    texts: { flex: 1 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    titleTablet: { fontSize: typography.h3.fontSize },
    description: { ...typography.small, color: colors.textSecondary },
    descriptionTablet: { fontSize: typography.caption.fontSize },
  }),
);
