import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import { isForbidden, type SyncConflict } from '@/shared/syncConflict';
import { notFound, Refusal, type Texts } from '../http/refusal';
import type { Turn } from '../sync/changeAsUser';
import { ChangeSet } from '../sync/changeSet';
import { Push } from '../sync/push';
import { readChanges } from '../sync/readChanges';
import type { Item } from '../sync/recordKinds';
import { notAllowed } from '../sync/rights';
import { readEntry } from './readEntries';

const id = z.string().min(1).max(100);

/** Of an entry that is there, fields and activities that are left out stay as they are. */
export const sentChanges = z.looseObject({
  entry_date: z.iso.date().optional(),
  shooting_session_ids: z.array(z.string()).nullish(),
  activities: z.array(z.looseObject({ id })).nullish(),
});
export const sentEntry = sentChanges.extend({ id, athlete_id: id, entry_date: z.iso.date() });

const outdated: Texts = {
  en: 'Another device has changed this entry, or something that belongs to it is not here yet.',
  cs: 'Tento záznam změnilo jiné zařízení, nebo tu ještě není něco, co k němu patří.',
  de: 'Ein anderes Gerät hat diesen Eintrag geändert, oder etwas, das dazugehört, ist noch nicht hier.',
  pl: 'Inne urządzenie zmieniło ten wpis albo nie ma tu jeszcze czegoś, co do niego należy.',
  fr: 'Un autre appareil a modifié cette entrée, ou un élément associé n’est pas encore arrivé.',
};

/**
 * Saves an entry with its activities and links as one push, all or nothing. Gives it as it is then;
 * null when it has gone out of the user's sight.
 */
export async function saveEntry(
  turn: Turn,
  { id, activities, ...fields }: z.output<typeof sentChanges> & { id: string },
  mayBeNew: boolean,
): Promise<DiaryEntry | null> {
  const { transaction, clock, session } = turn;
  const stored = new ChangeSet(transaction, clock, session.deviceId);
  await stored.load([id, ...(activities ?? []).map((activity) => activity.id)]);
  const before = stored.find('diary_entry', id);
  // Another one has taken it in: with its next synchronisation the device takes the edit there.
  if (before?.deleted_at && before.data.taken_in_by) throw new Refusal(409, outdated);
  if (before ? before.deleted_at : !mayBeNew) {
    throw new Refusal(404, notFound, { members: { error_code: 'RECORD_GONE' } });
  }
  /** Whoever changes single fields says nothing against what others have changed. */
  const whole = (type: string, row: { id: string }): Item => {
    const known = stored.find(type, row.id);
    return { ...(!mayBeNew && { revision: known?.revision }), ...known?.data, ...row };
  };
  const entry = whole('diary_entry', { id, ...fields });
  const { lists } = readChanges({
    diary_entries: [entry],
    diary_activities: (activities ?? []).map((activity) => ({
      ...whole('diary_activity', activity),
      diary_entry_id: id,
    })),
    diary_entry_shooting_sessions: await changedLinks(stored, entry),
  });
  const push = await Push.begin(turn, {
    requestId: randomUUID(),
    lastSyncedAt: null,
    changes: lists,
  });
  await push.applyChanges();
  const reader = { transaction, access: push.access };
  // Thrown here, so that nothing of it stays.
  if (push.conflicts.length > 0) {
    // One that the server has never heard of may still come.
    await stored.load([String(entry.athlete_id)]);
    const isOutOfSight = stored.find('athlete', entry.athlete_id) !== undefined;
    const isFinal = ({ reason }: SyncConflict) =>
      isForbidden(reason) || (reason === 'athlete_not_found' && isOutOfSight);
    if (push.conflicts.some(isFinal)) throw new Refusal(403, notAllowed);
    throw new Refusal(409, outdated, { members: { data: await readEntry(reader, id) } });
  }
  await push.save();
  return readEntry(reader, id);
}

/** One link for each session that the entry names, and none to a session that is gone. */
async function changedLinks(stored: ChangeSet, entry: Item): Promise<Item[]> {
  const named = Array.isArray(entry.shooting_session_ids) ? entry.shooting_session_ids : [];
  const wanted = new Set<string>(named.filter(Boolean));
  await stored.load(wanted);
  const before = stored.find('diary_entry', entry.id);
  const children = before ? await stored.childrenOf([before]) : [];
  const changes: Item[] = [];
  for (const { type, id, second_parent_id, revision } of children) {
    if (type !== 'diary_entry_shooting_session') continue;
    if (!wanted.delete(second_parent_id ?? '')) changes.push({ id, deleted: true, revision });
  }
  for (const shooting_session_id of wanted) {
    if (stored.find('shooting_session', shooting_session_id)?.deleted_at) continue;
    changes.push({ id: randomUUID(), diary_entry_id: entry.id, shooting_session_id });
  }
  return changes;
}
