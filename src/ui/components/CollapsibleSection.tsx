import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { useCollapsedSection } from '@/ui/hooks/useCollapsedSection';
import { ChevronDownIcon, ChevronUpIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  /** The screen, a dot and the section: "eventDetail.diary". */
  sectionId: string;
  title: string;
  /** Before the chevron, a count for instance. */
  badge?: ReactNode;
  defaultCollapsed?: boolean;
  style?: StyleProp<ViewStyle>;
  children: ReactNode;
}

/** A card whose body folds away below its title. */
export function CollapsibleSection(props: Props) {
  const { sectionId, title, badge, defaultCollapsed, style, children } = props;
  const styles = useStyles();
  const colors = useColors();
  const { isCollapsed, toggle } = useCollapsedSection(sectionId, defaultCollapsed);
  const Chevron = isCollapsed ? ChevronDownIcon : ChevronUpIcon;
  return (
    <View style={[styles.card, style]}>
      <Pressable
        role="button"
        aria-label={title}
        aria-expanded={!isCollapsed}
        onPress={toggle}
        style={styles.header}
      >
        <Text numberOfLines={1} style={styles.title}>
          {title}
        </Text>
        {badge}
        <Chevron size={16} color={colors.textSecondary} />
      </Pressable>
      {!isCollapsed && <View style={styles.body}>{children}</View>}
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
