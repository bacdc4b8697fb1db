import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/ui/components/Card';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { ArrowRightIcon } from '@/ui/icons/arrowIcons';
import type { IconProps } from '@/ui/icons/IconFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Props {
  Icon: (props: IconProps) => ReactNode;
  title: string;
  count?: number;
  /** Leads to all of them. */
  onPress?: () => void;
  add?: { label: string; onPress: () => void };
  children?: ReactNode;
}

/** A card on a record's page for what belongs to the record: its sessions, its teams. */
export function RecordSection({ Icon, title, count, onPress, add, children }: Props) {
  const styles = useStyles();
  const colors = useColors();
  // Beside a line about the records, but above the records themselves.
  const isAddBelow = Boolean(onPress && children);
  const addButton = add && (
    <Pressable role="button" aria-label={add.label} onPress={add.onPress} style={styles.add}>
      <PlusIcon size={20} color={colors.textDark} />
    </Pressable>
  );
  return (
    <Card>
      <View style={styles.line}>
        <Pressable
          role={onPress ? 'button' : 'heading'}
          aria-level={onPress ? undefined : 2}
          aria-label={count === undefined ? title : `${title}, ${count}`}
          disabled={!onPress}
          onPress={onPress}
          style={styles.header}
        >
          <Icon size={22} color={colors.textAccent} />
          <Text style={styles.title}>{title}</Text>
          {count !== undefined && <Text style={styles.count}>{count}</Text>}
          {onPress && <ArrowRightIcon size={20} color={colors.textSecondary} />}
        </Pressable>
        {!isAddBelow && addButton}
      </View>
      {children && (
        <View style={styles.line}>
          <View style={styles.children}>{children}</View>
          {isAddBelow && addButton}
        </View>
      )}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    header: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 44 },
    title: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    count: {
      // Browsers would put one digit below the other.
      flexShrink: 0,
      overflow: 'hidden',
      minWidth: 28,
      paddingHorizontal: 8,
      paddingVertical: 2,
      borderRadius: borderRadius.full,
      textAlign: 'center',
      ...typography.caption,
      color: colors.text,
      backgroundColor: colors.surfaceLight,
    },
    children: { flex: 1, gap: spacing.sm },
    add: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
  }),
);
