import type { ReactNode } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { CardStrip } from '@/ui/components/CardStrip';
import { Pressable } from '@/ui/components/Pressable';
import type { IconProps } from '@/ui/icons/IconFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  name: string;
  /** Why the athlete needs attention. */
  message: string;
  /** What kind of reason it is, in a word or two. */
  kind?: string;
  Icon?: (props: IconProps) => ReactNode;
  isCritical?: boolean;
  /** At the right end. */
  children?: ReactNode;
  onPress: () => void;
}

/** An athlete who needs their coach. */
export function AttentionRow(props: Props) {
  const { name, message, kind, Icon, isCritical = false, children, onPress } = props;
  const styles = useStyles();
  // Large letters send what stands at the end below the name.
  const texts = { flexBasis: 130 * useWindowDimensions().fontScale };
  const colors = useColors();
  const color = isCritical ? colors.error : colors.warning;
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={({ pressed }) => [
        styles.row,
        { backgroundColor: `${color}15` },
        pressed && styles.pressed,
      ]}
    >
      <CardStrip color={color} />
      {Icon && <Icon size={20} color={color} />}
      <View style={[styles.texts, texts]}>
        <Text numberOfLines={2} style={styles.name}>
          {name}
        </Text>
        {kind && (
          <Text style={[styles.kind, { color: readableOn(colors.surfaceLight, color) }]}>
            {kind}
          </Text>
        )}
        <Text style={styles.message}>{message}</Text>
      </View>
      {children}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingRight: 12,
      paddingLeft: spacing.md,
      paddingVertical: spacing.sm,
      overflow: 'hidden',
      borderRadius: borderRadius.md,
    },
    pressed: { opacity: 0.7 },
    texts: { flexGrow: 1, flexShrink: 1, gap: 2 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    kind: typography.label,
    message: { ...typography.caption, color: colors.textSecondary },
  }),
);
