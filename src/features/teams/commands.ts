import { rowsBy } from '@/data/rows';
import { deleteWithChildren } from '@/data/storage/cascadingDeletes';
import type { Draft } from '@/data/storage/draft';
import { appendRecord } from '@/data/storage/recordChanges';
import { RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { i18n } from '@/i18n';
import { apiClient } from '@/server/apiClient';
import { isApiError } from '@/server/apiError';
import { syncManager } from '@/server/syncManager';
import { confirm, showDialog, tellFailure } from '@/shared/dialogs';
import { generateId } from '@/shared/ids';
import { askAboutConflicts } from '@/shared/syncQuestions';
import { orTell } from '@/ui/orTell';
import type { AthleteTeam } from './model/team';

const WRITE_FAILED = '[Teams] Write failed:';

/** One who is in the team already stays in it once. */
export function addMember(team_id: string, athlete_id: string): Promise<boolean> {
  return orTell(WRITE_FAILED, 'common.saveFailed', () =>
    storage.change(async (draft) => {
      if (!(await draft.rows('teams')).some(({ id }) => id === team_id)) throw new RecordGone();
      if ((await membershipsOf(draft, team_id, athlete_id)).length > 0) return;
      const link = { id: generateId(), athlete_id, team_id, synced_at: null, is_dirty: true };
      await appendRecord(draft, 'athleteTeams', link);
    }),
  );
}

export async function askToRemoveMember(teamId: string, athlete: Athlete): Promise<void> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('teams.removeAthlete'),
    message: t('teams.removeAthleteConfirm', { name: athleteName(athlete) }),
    confirmText: t('common.remove'),
    isDestructive: true,
  });
  if (isSure) {
    await orTell(WRITE_FAILED, 'common.saveFailed', () => removeMember(teamId, athlete.id));
  }
}

/** Two devices may have added the athlete: all memberships go. */
export function removeMember(teamId: string, athleteId: string): Promise<void> {
  return storage.change(async (draft) => {
    for (const { id } of await membershipsOf(draft, teamId, athleteId)) {
      await deleteWithChildren(draft, 'athleteTeams', id);
    }
  });
}

async function membershipsOf(
  draft: Draft,
  teamId: string,
  athleteId: string,
): Promise<AthleteTeam[]> {
  return (await draft.rows('athleteTeams')).filter(
    ({ team_id, athlete_id }) => team_id === teamId && athlete_id === athleteId,
  );
}

/** Its athletes stay. Tells whether the team is gone; `onStart` hears that the user is sure. */
export async function askToDeleteTeam(id: string, onStart?: () => void): Promise<boolean> {
  const { t } = i18n;
  const isSure = await confirm({
    title: t('common.delete'),
    about: rowsBy(useStore.getState().teams, 'id', id)[0]?.name,
    message: t('teams.deleteConfirm'),
    confirmText: t('common.delete'),
    isDestructive: true,
  });
  if (!isSure) return false;
  onStart?.();
  return orTell(WRITE_FAILED, 'common.deleteFailed', () => storage.deleteTeam(id));
}

/** Gives a shared team back. Tells whether the user has left it. */
export async function askToLeaveTeam(id: string, onStart: () => void): Promise<boolean> {
  const { t } = i18n;
  if (!useStore.getState().isOnline) {
    tellFailure(t('share.offlineUnavailable'));
    return false;
  }
  const isSure = await confirm({
    title: t('share.removeFromAccount'),
    message: t('share.detachConfirm', { type: t('share.team') }),
    confirmText: t('common.remove'),
    isDestructive: true,
  });
  if (!isSure) return false;
  onStart();
  const hasLeft = await leaveTeam(id);
  if (hasLeft) showDialog({ title: t('share.detached') });
  return hasLeft;
}

export async function leaveTeam(id: string): Promise<boolean> {
  // Athletes seen only through the team go with it, and the server would refuse what is unsent of theirs.
  const { success, conflicts } = await syncManager.forceSync();
  if (!success) {
    const { t } = i18n;
    tellFailure(t('sync.syncFailed'));
  }
  if (conflicts.length > 0) askAboutConflicts();
  if (!success || conflicts.length > 0) return false;
  const hasLeft = await orTell(WRITE_FAILED, 'common.saveFailed', async () => {
    await apiClient.detachTeam(id).catch((error) => {
      // There is no share any more.
      if (!isApiError(error) || error.status !== 404) throw error;
    });
    await storage.forgetTeam(id);
  });
  // Brings the news of those athletes.
  if (hasLeft) void syncManager.forceSync();
  return hasLeft;
}
