import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import type { SyncConflict } from '@/app/shared/syncConflict';
import { useStore } from '@/data/store/useStore';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { reasonLabels, typeLabels } from './conflictLabels';
import { conflictRows } from './conflictRows';

/** What a conflict is about, with the two versions side by side. */
export function ConflictComparison({ conflict }: { conflict: SyncConflict }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const rows = conflictRows(conflict, useNames(), t);
  const type = typeLabels[conflict.type];
  const reason = reasonLabels[conflict.reason];
  return (
    <View>
      <View style={styles.about}>
        <Text style={styles.type}>{type ? t(type) : conflict.type}</Text>
        <Text style={styles.reason}>{reason ? t(reason) : conflict.reason}</Text>
      </View>
      <View style={styles.row}>
        <Text style={[styles.field, styles.head]}>{t('sync.field')}</Text>
        <View style={[styles.value, styles.localHead]}>
          <Text style={styles.head}>{t('sync.localVersion')}</Text>
        </View>
        <View style={[styles.value, styles.serverHead]}>
          <Text style={styles.head}>{t('sync.serverVersion')}</Text>
        </View>
      </View>
      {rows.map(({ field, label, local, server, isDifferent }) => (
        <View key={field} style={[styles.row, styles.line]}>
          <Text style={[styles.field, styles.label]}>{label}</Text>
          <View style={[styles.value, isDifferent && styles.differentLocal]}>
            <Text numberOfLines={2} style={[styles.text, isDifferent && styles.different]}>
              {local}
            </Text>
          </View>
          <View style={[styles.value, isDifferent && styles.differentServer]}>
            <Text numberOfLines={2} style={[styles.text, isDifferent && styles.different]}>
              {server}
            </Text>
          </View>
        </View>
      ))}
    </View>
  );
}

/** Records refer to others by ids, which say nothing to a user. */
function useNames(): ReadonlyMap<unknown, string> {
  const { athletes, events, equipment, teams } = useStore(
    useShallow(({ athletes, events, equipment, teams }) => ({
      athletes,
      events,
      equipment,
      teams,
    })),
  );
  return new Map([
    ...athletes.map(({ id, firstname, lastname }) => [id, `${firstname} ${lastname}`] as const),
    ...[...events, ...equipment, ...teams].map(({ id, name }) => [id, name] as const),
  ]);
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    about: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      marginBottom: spacing.md,
    },
    type: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      paddingHorizontal: spacing.sm,
      paddingVertical: spacing.xs,
      borderRadius: borderRadius.sm,
      overflow: 'hidden',
      color: colors.textDark,
      backgroundColor: colors.warning,
    },
    reason: { ...typography.caption, flex: 1, color: colors.textSecondary },
    row: { flexDirection: 'row', gap: spacing.xs },
    line: { paddingVertical: spacing.xs, borderBottomWidth: 1, borderBottomColor: colors.border },
    field: { flex: 4, paddingVertical: spacing.sm, paddingRight: spacing.xs },
    value: {
      flex: 5,
      padding: spacing.sm,
      borderLeftWidth: 3,
      borderLeftColor: 'transparent',
    },
    text: { ...typography.caption, color: colors.text },
    head: { ...typography.label, color: colors.text },
    localHead: { backgroundColor: `${colors.warning}30` },
    serverHead: { backgroundColor: `${colors.success}30` },
    label: { ...typography.caption, color: colors.textSecondary },
    different: { fontWeight: typography.weights.semibold },
    differentLocal: { borderLeftColor: colors.textAccent },
    differentServer: { borderLeftColor: colors.success },
  }),
);
