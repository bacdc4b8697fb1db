import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Props {
  text: string;
  /** Below the text. */
  detail?: string;
  /** Spoken in place of the text. */
  label?: string;
  icon?: ReactNode;
  /** Before the chevron. */
  children?: ReactNode;
  isBusy?: boolean;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** A row in a card that leads on. Beside large letters the children go below. */
export function RowButton(props: Props) {
  const { text, detail, label = text, icon, children, isBusy = false, onPress, style } = props;
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={isBusy}
      disabled={isBusy}
      onPress={onPress}
      style={[styles.row, style]}
    >
      {icon}
      <View style={styles.texts}>
        <Text style={styles.text}>{text}</Text>
        {detail ? <Text style={styles.detail}>{detail}</Text> : null}
      </View>
      <View style={styles.end}>
        {children}
        <ChevronRightIcon size={20} color={colors.textSecondary} />
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      alignContent: 'center',
      gap: spacing.sm,
      minHeight: 48,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    texts: { flexGrow: 1, flexShrink: 1, flexBasis: '50%' },
    end: {
      flexShrink: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      marginLeft: 'auto',
    },
    text: { ...typography.body, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
  }),
);
