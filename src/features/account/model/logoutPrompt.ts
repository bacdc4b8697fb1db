import type { TFunction } from 'i18next';
import { i18n } from '@/i18n';
import type { TextIn } from '@/i18n/textKey';

interface QueuedChange {
  type: string;
}

type Group = TextIn<'sync.pendingTypes'>;

/** What users call the kinds of records; others count as "other". */
export const PENDING_CHANGE_GROUPS: Record<string, Group> = {
  athlete: 'athletes',
  shooting_session: 'shootingSessions',
  event: 'events',
  event_athlete: 'events',
  equipment: 'equipment',
  athlete_equipment: 'equipment',
  equipment_maintenance: 'equipment',
  team: 'teams',
  athlete_team: 'teams',
  zeroing_group: 'zeroing',
  zeroing_cell: 'zeroing',
  event_share: 'shares',
  team_share: 'shares',
  athlete_connection: 'shares',
  diary_entry: 'diaryEntries',
  diary_entry_shooting_session: 'diaryEntries',
  diary_activity: 'diaryEntries',
  training_plan: 'trainingPlans',
  plan_completion: 'trainingPlans',
  athlete_availability: 'availability',
  daily_sleep: 'health',
  fitness_metric: 'health',
  female_cycle: 'cycle',
  female_cycle_bbt: 'cycle',
  cycle_settings: 'cycle',
};

/** The most frequent kind first. */
export function summarizePendingChanges(
  changes: readonly QueuedChange[],
): { group: Group; count: number }[] {
  const counts = new Map<Group, number>();
  for (const { type } of changes) {
    const group = PENDING_CHANGE_GROUPS[type] ?? 'other';
    counts.set(group, (counts.get(group) ?? 0) + 1);
  }
  return [...counts]
    .map(([group, count]) => ({ group, count }))
    .sort((a, b) => b.count - a.count || (a.group < b.group ? -1 : 1));
}

export function formatPendingChangesSummary(
  changes: readonly QueuedChange[],
  t: TFunction,
): string {
  return summarizePendingChanges(changes)
    .map(({ group, count }) =>
      i18n.t('common.labelled', { label: t(`sync.pendingTypes.${group}`), value: count }),
    )
    .join('\n');
}

export interface LogoutPrompt {
  title: string;
  message: string;
  /** Something would be lost, or may be. */
  warning: boolean;
  offerSyncFirst: boolean;
  pendingCount: number;
}

/**
 * Signing out empties the device. Null stands for a queue that could not be read; refused texts and begun
 * entries are nowhere else.
 */
export function buildLogoutPrompt(
  changes: readonly QueuedChange[] | null,
  offerSyncFirst: boolean,
  t: TFunction,
  { refusedCount = 0, hasDrafts = false } = {},
): LogoutPrompt {
  const lost = [
    refusedCount > 0 && t('records.refusedAtSignOut', { count: refusedCount }),
    hasDrafts && t('auth.logoutWithDrafts'),
  ].filter(Boolean);
  if (changes?.length === 0) {
    return {
      title: t('auth.logout'),
      message: lost.join('\n\n') || t('auth.logoutConfirm'),
      warning: lost.length > 0,
      offerSyncFirst: false,
      pendingCount: 0,
    };
  }
  const count = changes?.length ?? 0;
  const unsent = changes
    ? [t('auth.logoutWithPendingMessage', { count }), formatPendingChangesSummary(changes, t)]
    : [t('auth.logoutQueueUnknownMessage')];
  return {
    title: t('auth.logoutWithPendingTitle'),
    message: [...unsent, ...lost].join('\n\n'),
    warning: true,
    offerSyncFirst,
    pendingCount: count,
  };
}
