import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { MiniTarget } from '@/features/shooting/components/MiniTarget';
import type { Shot } from '@/features/shooting/model/shot';
import type { TextKey } from '@/i18n/textKey';
import { formatClock, formatDate } from '@/shared/dateFormat';
import type { SyncConflict } from '@/shared/syncConflict';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { reasonText } from '../records/reasonText';
import { kindName, recordTitle } from '../records/recordTexts';
import { type ConflictRow, conflictRows, deletedSide } from './conflictRows';

const sides = [
  { side: 'local', title: 'sync.localVersion' },
  { side: 'server', title: 'sync.serverVersion' },
] as const satisfies { side: string; title: TextKey }[];

/** What a conflict is about, with the two versions side by side. */
export function ConflictComparison({ conflict }: { conflict: SyncConflict }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { type, reason, local, server } = conflict;
  // Names alone are looked up: they don't change while somebody decides.
  const context = { t, state: useStore.getState() };
  const rows = conflictRows(conflict, context);
  const contested = new Set(rows.map(({ field }) => field));
  const deleted = deletedSide(conflict);
  const shown = sides.filter(({ side }) => side !== deleted);
  const agreed = Object.entries({ ...local, ...server }).filter(([field]) => !contested.has(field));
  return (
    <View style={styles.comparison}>
      <View>
        <Text style={styles.kind}>{kindName(t, type)}</Text>
        <Text style={styles.title}>{recordTitle(context, type, Object.fromEntries(agreed))}</Text>
        <Text style={styles.reason}>
          {deleted === 'local' ? t('sync.conflictReasons.deletedHere') : reasonText(t, reason)}
        </Text>
      </View>
      <View style={styles.row}>
        {shown.map(({ side, title }) => (
          <View key={side} style={[styles.value, styles[`${side}Head`]]}>
            <Text style={styles.head}>{t(title)}</Text>
            <Text style={styles.time}>{timeOf(conflict, side)}</Text>
          </View>
        ))}
      </View>
      {rows.map((row) => (
        <View key={row.field}>
          <Text style={styles.label}>{row.label}</Text>
          <View style={styles.row}>
            {shown.map(({ side, title }) => (
              <View
                key={side}
                role="group"
                aria-label={t(title)}
                style={[styles.value, styles[side]]}
              >
                <Value conflict={conflict} side={side} row={row} />
              </View>
            ))}
          </View>
        </View>
      ))}
      {rows.length === 0 && <Text style={styles.reason}>{t('records.unnamedDifference')}</Text>}
    </View>
  );
}

interface ValueProps {
  conflict: SyncConflict;
  side: 'local' | 'server';
  row: ConflictRow;
}

/** What words can't tell is drawn: a colour, and where the shots lie that differ. */
function Value({ conflict, side, row }: ValueProps) {
  const styles = useStyles();
  const text = row[side];
  if (row.field === 'color' && /^#\w{6}$/.test(text)) {
    return <View role="img" aria-label={text} style={[styles.color, { backgroundColor: text }]} />;
  }
  const other = conflict[side === 'local' ? 'server' : 'local'];
  return (
    <>
      <Text style={styles.text}>{text || '—'}</Text>
      {row.field === 'shots' && <MiniTarget size={110} shots={movedShots(conflict[side], other)} />}
    </>
  );
}

function movedShots(version: SyncConflict['local'], other: SyncConflict['local']): Shot[] {
  const shotsOf = (record: SyncConflict['local']) => (record?.shots ?? []) as Shot[];
  const placeOf = (shot: Shot) => [shot.id, shot.position_x, shot.position_y].join();
  const present = new Set(shotsOf(other).map(placeOf));
  return shotsOf(version).filter((shot) => !shot.deleted && !present.has(placeOf(shot)));
}

function timeOf({ local, server }: SyncConflict, side: 'local' | 'server'): string {
  let time = (side === 'local' ? local : server)?.updated_at;
  // The other device's clock may be ahead, but nothing was changed after the server got it.
  if (side === 'server' && String(time) > String(server?.synced_at)) time = server?.synced_at;
  return typeof time === 'string' ? `${formatDate(time)} ${formatClock(time)}` : '';
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    comparison: { gap: spacing.md },
    kind: { ...typography.label, color: colors.textSecondary },
    title: { ...typography.h3, color: colors.text },
    reason: { ...typography.caption, color: colors.textSecondary },
    row: { flexDirection: 'row', gap: spacing.sm },
    value: { flex: 1, padding: spacing.sm, borderRadius: borderRadius.sm },
    head: { ...typography.label, color: colors.text },
    time: { ...typography.small, color: colors.textSecondary },
    localHead: { backgroundColor: `${colors.warning}30` },
    serverHead: { backgroundColor: `${colors.success}30` },
    local: { backgroundColor: `${colors.warning}15` },
    server: { backgroundColor: `${colors.success}15` },
    label: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      marginBottom: spacing.xs,
      color: colors.textSecondary,
    },
    text: { ...typography.body, color: colors.text },
    color: { width: 44, height: 24, borderRadius: borderRadius.sm },
  }),
);
