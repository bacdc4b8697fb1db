import { figures } from '@/features/plans/model/diaryFigures';
import { type CompletionStatus, isTrainedStatus } from '@/features/plans/model/planCompletion';
import type { Unstamped } from '../changeSet';
import { fillEmptyFields } from '../joinFields';
import { profilesOfSelf } from '../ownProfiles';
import { kindOfType } from '../recordKinds';
import type { StoredRecord } from '../records';
import { refusalFor } from '../rights';
import { giveUp } from '../takeIn';
import type { KindRules, PushContext } from './kindRules';

/** Also one that was deleted. A log may name any entry. */
async function entryOf({ records }: PushContext, { data, athlete_id }: Unstamped) {
  const id = String(data.diary_entry_id);
  await records.load([id]);
  const entry = records.find('diary_entry', id);
  return entry?.athlete_id === athlete_id ? entry : undefined;
}

/**
 * Of two logs the one stays whose text is greater: a training before a skip, then any before one whose diary entry was
 * deleted, then one that somebody has written in or answered, then what the athlete says herself, else the later one.
 */
async function weightOf(
  { transaction }: PushContext,
  { data, owner_id, athlete_id }: Unstamped,
  entry: StoredRecord | undefined,
): Promise<string> {
  const isTrained = isTrainedStatus(data.status as CompletionStatus);
  const isGone = Boolean(entry?.deleted_at);
  const isWritten = entry !== undefined && !isGone && !entry.data.is_made_by_log;
  const ownProfiles = await profilesOfSelf(transaction, owner_id).execute();
  const isHers = ownProfiles.some(({ id }) => id === athlete_id);
  return [isTrained, !isGone, isWritten, isHers].map(Number).join('') + data.updated_at;
}

/** What a log has made by itself goes, unless its author would be left without any entry. */
async function giveUpMade(
  push: PushContext,
  made: StoredRecord,
  kept: StoredRecord,
): Promise<void> {
  const { records, access } = push;
  if (made.deleted_at || kept.deleted_at || !made.data.is_made_by_log || made === kept) return;
  if (kept.data.visibility === 'private' && kept.owner_id !== made.owner_id) return;
  if (refusalFor(kindOfType.get('diary_entry')!, access, made, made, true)) return;
  const [activity, keptActivity] = [await activityOf(push, made), await activityOf(push, kept)];
  await records.bury(made);
  // What is edited in it before its author's device hears of this counts in the other one.
  giveUp(push, made, kept.id);
  if (activity && keptActivity) giveUp(push, activity, keptActivity.id);
}

/** Of several none can be told to be the session. */
async function activityOf({ records }: PushContext, entry: StoredRecord) {
  const children = await records.childrenOf([entry]);
  const activities = children.filter(({ type }) => type === 'diary_activity');
  return activities.length === 1 ? activities[0] : undefined;
}

const noFigures = Object.fromEntries(figures.map((figure) => [figure, null]));

export const planCompletion: KindRules = {
  /** Whoever deletes a diary entry also takes it from its planned session: not so while the entry stays. */
  restoreFields({ kept, records }, item, stored) {
    const entryId = stored?.data.diary_entry_id;
    if (item.diary_entry_id !== null || typeof entryId !== 'string') return;
    if (!kept.has('diary_entry', entryId)) return;
    item.diary_entry_id = entryId;
    records.sendAgain(stored!);
  },

  /** Each device has also made a diary entry, but the athlete trained once. */
  async replacesFirst(push, record, first) {
    const [entry, firstEntry] = [await entryOf(push, record), await entryOf(push, first)];
    const isBetter =
      (await weightOf(push, record, entry)) > (await weightOf(push, first, firstEntry));
    const [kept, other] = isBetter ? [entry, firstEntry] : [firstEntry, entry];
    if (kept && other) await giveUpMade(push, other, kept);
    return isBetter;
  },

  /** What its own diary entry tells, too, a log learns from no other one. */
  joinTwins: (kept, other) =>
    fillEmptyFields(kept, { ...other, ...(kept.diary_entry_id ? noFigures : {}) }),
};
