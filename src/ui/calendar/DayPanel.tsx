import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { formatLongDay } from '@/shared/dateFormat';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { Pressable } from '@/ui/components/Pressable';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  day: string;
  emptyText: string;
  addLabel: string;
  /** Missing where the user may not add anything. */
  onAdd?: () => void;
  /** Rows; empty for none. */
  children: ReactNode[];
}

/** What lies on the chosen day of a calendar. */
export function DayPanel({ day, emptyText, addLabel, onAdd, children }: Props) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <Card isWide>
      <View style={styles.header}>
        <Text role="heading" aria-level={2} style={styles.title}>
          {formatLongDay(day)}
        </Text>
        {children.length > 0 && onAdd && (
          <Pressable role="button" aria-label={addLabel} onPress={onAdd} style={styles.add}>
            <PlusIcon size={20} color={colors.textDark} />
          </Pressable>
        )}
      </View>
      {children.length === 0 && (
        <>
          <Text style={styles.detail}>{emptyText}</Text>
          {onAdd && <ActionButton label={addLabel} onPress={onAdd} />}
        </>
      )}
      {children}
    </Card>
  );
}

interface RowProps {
  color: string;
  kind: string;
  name?: string | null;
  details?: readonly (string | false | null | undefined)[];
  onPress: () => void;
}

export function DayPanelRow({ color, kind, name, details = [], onPress }: RowProps) {
  const styles = useStyles();
  return (
    <Pressable role="button" aria-label={name || kind} onPress={onPress} style={styles.row}>
      <View style={[styles.strip, { backgroundColor: color }]} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.kind}>
          {kind}
        </Text>
        {name ? (
          <Text numberOfLines={1} style={styles.name}>
            {name}
          </Text>
        ) : null}
        {details.map(
          (detail) =>
            detail && (
              <Text key={detail} numberOfLines={1} style={styles.detail}>
                {detail}
              </Text>
            ),
        )}
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 44 },
    title: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    add: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
    row: { flexDirection: 'row', gap: 12, minHeight: 48 },
    strip: { width: 4, borderRadius: borderRadius.full },
    texts: { flex: 1, justifyContent: 'center', gap: 2 },
    kind: { ...typography.label, textTransform: 'uppercase', color: colors.textSecondary },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
  }),
);
