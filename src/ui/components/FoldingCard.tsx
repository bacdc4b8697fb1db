import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { ChevronDownIcon, ChevronUpIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Props {
  title: string;
  icon?: ReactNode;
  /** Before the chevron, a count for instance. */
  badge?: ReactNode;
  isOpen: boolean;
  onToggle: () => void;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A card with a body that shows only while it is open. */
export function FoldingCard(props: Props) {
  const { title, icon, badge, isOpen, onToggle, style, children } = props;
  const styles = useStyles();
  const colors = useColors();
  const Chevron = isOpen ? ChevronUpIcon : ChevronDownIcon;
  return (
    <View style={[styles.card, style]}>
      <Pressable
        role="button"
        aria-label={title}
        aria-expanded={isOpen}
        onPress={onToggle}
        style={styles.header}
      >
        {icon}
        <Text numberOfLines={2} style={styles.title}>
          {title}
        </Text>
        {badge}
        <Chevron size={16} color={colors.textSecondary} />
      </Pressable>
      {isOpen && <View style={styles.body}>{children}</View>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: { borderRadius: borderRadius.lg, backgroundColor: colors.surface },
    // As wide as the card and higher than a finger: it is pressed with gloves on.
    header: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 56,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.lg,
    },
    title: {
      ...typography.body,
      flex: 1,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    body: { paddingHorizontal: spacing.md, paddingBottom: spacing.md },
  }),
);
