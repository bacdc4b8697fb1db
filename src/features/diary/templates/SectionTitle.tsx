/*
 * Draws a section heading with an icon before it and an optional detail in brackets, read out as a
 * heading of the second level.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { IconProps } from '@/ui/icons/IconFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  /**
   * The component itself and not an element, so that size and colour are set here and are the same
   * for each section.
   */
  Icon: (props: IconProps) => ReactNode;
  title: string;
  /** In brackets behind the title. */
  about?: string;
}

/**
 * Only undefined leaves out the brackets: `0` still gives `Title (0)`, which callers use for an
 * empty list.
 */
export function SectionTitle({ Icon, title, about }: Props) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.line}>
      <Icon size={20} color={colors.textAccent} />
      <Text role="heading" aria-level={2} style={styles.title}>
        {about === undefined ? title : `${title} (${about})`}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, marginTop: spacing.sm },
    title: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
  }),
);
