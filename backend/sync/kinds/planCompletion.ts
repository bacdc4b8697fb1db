import { diaryFigures } from '@/features/plans/model/diaryFigures';
import type { PlannedSession } from '@/features/plans/model/trainingPlan';
import { isSameContent } from '../contents';
import { isMadeByLog } from '../entryOfLog';
import { isTrained, joinLogs } from '../joinLogs';
import { rowsOf } from '../nestedRows';
import { kindOfType } from '../recordKinds';
import type { StoredRecord } from '../records';
import { refusalFor } from '../rights';
import type { KindRules, PushContext } from './kindRules';

type Data = StoredRecord['data'];

/** The log says the same of these, and the time is that of the logging. */
const ofLog = new Set([
  ...['id', 'created_at', 'updated_at', 'activities'],
  ...['entry_time', 'duration_minutes', 'distance_km'],
]);

const saysNothingNew = (entry: Data, other: Data) =>
  Object.entries(entry).every(
    ([field, value]) => ofLog.has(field) || !value || isSameContent(value, other[field]),
  );

/** What two logs come to goes to the entry of the first one, too, and to its activity; but not over what was edited there. */
async function tellEntry(
  { records }: PushContext,
  entry: StoredRecord,
  first: Data,
  joined: Data,
): Promise<void> {
  const activities = (await records.childrenOf([entry])).filter(
    ({ type }) => type === 'diary_activity',
  );
  if (activities.length !== 1) return;
  for (const record of [entry, ...activities]) {
    const news = Object.entries(diaryFigures).filter(
      ([figure, field]) =>
        field in record.data &&
        isSameContent(record.data[field], first[figure]) &&
        !isSameContent(first[figure], joined[figure]),
    );
    if (news.length === 0) continue;
    const changed = Object.fromEntries(news.map(([figure, field]) => [field, joined[figure]]));
    records.noteUnseen(records.put({ ...record, data: { ...record.data, ...changed } }));
  }
}

async function sessionOf(
  records: PushContext['records'],
  { planned_session_id: id }: Data,
): Promise<PlannedSession | undefined> {
  if (typeof id !== 'string') return;
  if (!records.find('planned_session', id)) await records.load([id]);
  const planId = records.find('planned_session', id)?.parent_id;
  if (!planId) return;
  if (!records.find('training_plan', planId)) await records.load([planId]);
  const weeks = rowsOf(records.find('training_plan', planId)?.data.weeks);
  const sessions = weeks.flatMap((week) => rowsOf(week.planned_sessions));
  return sessions.find((session) => session.id === id) as PlannedSession | undefined;
}

async function entryOf(records: PushContext['records'], { diary_entry_id: id }: Data) {
  if (typeof id !== 'string') return;
  if (!records.find('diary_entry', id)) await records.load([id]);
  return records.find('diary_entry', id);
}

/** Whether the log has a diary entry, which stays whatever becomes of the log. */
async function tellsOfTraining(records: PushContext['records'], log: Data): Promise<boolean> {
  const entry = isTrained(log) ? await entryOf(records, log) : undefined;
  return entry !== undefined && !entry.deleted_at;
}

/** What a log has made by itself goes, unless somebody has answered it, or would be left without any entry. */
async function buryForWritten(
  { records, access, transaction }: PushContext,
  made: StoredRecord,
  written: StoredRecord,
): Promise<void> {
  if (written.data.visibility === 'private' && written.owner_id !== made.owner_id) return;
  if (refusalFor(kindOfType.get('diary_entry')!, access, made, made, true)) return;
  const comment = await transaction
    .selectFrom('diary_comments')
    .select('id')
    .where('entry_id', '=', made.id)
    .executeTakeFirst();
  if (!comment) await records.bury(made);
}

const isLater = (madeAt: unknown, first: Data) =>
  typeof madeAt === 'string' && madeAt > String(first.updated_at);

export const planCompletion: KindRules = {
  /** Whoever deletes a diary entry also takes it from its planned session: not so while the entry stays. */
  restoreFields({ kept, records }, item, stored) {
    const entryId = stored?.data.diary_entry_id;
    if (item.diary_entry_id !== null || typeof entryId !== 'string') return;
    if (!kept.has('diary_entry', entryId)) return;
    item.diary_entry_id = entryId;
    records.sendAgain(stored!);
  },

  /**
   * Each device has also made a diary entry, but the athlete trained once, whoever logs it. One that somebody
   * has written stays, else the first one, which others may have answered.
   */
  async dropDoubles(push, { data }, first) {
    const { records, access } = push;
    const ids = [data.diary_entry_id, first.data.diary_entry_id].map(String);
    await records.load(ids);
    const [entry, other] = ids.map((id) => records.find('diary_entry', id));
    const areThere = entry && other && !entry.deleted_at && !other.deleted_at;
    if (!areThere || entry === other) return;
    const kind = kindOfType.get('diary_entry')!;
    const session = await sessionOf(records, data);
    const isFirstMade = await isMadeByLog(records, other, first.data, session);
    const isTold = (child: StoredRecord) =>
      child.type === 'diary_activity' && (!child.data.notes || child.data.notes === data.notes);
    const isRepeated =
      saysNothingNew(entry.data, other.data) && (await records.childrenOf([entry])).every(isTold);
    if (!isRepeated && !(await isMadeByLog(records, entry, data, session))) {
      if (isFirstMade) await buryForWritten(push, other, entry);
      return;
    }
    // A log may name any entry, also one that is private to its author.
    if (refusalFor(kind, access, entry, entry, true) || refusalFor(kind, access, other, other))
      return;
    await records.bury(entry);
    // What somebody else wrote about the training stays as it is, unless it only repeats the plan.
    const isLast = entry.owner_id === other.owner_id && isLater(data.updated_at, first.data);
    const joined = isLast
      ? joinLogs(data, first.data, session)
      : joinLogs(first.data, data, session);
    if (isRepeated || isFirstMade) await tellEntry(push, other, first.data, joined);
    data.diary_entry_id = other.id;
  },

  /** Of two logs the later one stays; but whoever skipped what the diary tells of had not seen the entry. */
  async replacesFirst({ records }, record, first, madeAt) {
    const isTold = await tellsOfTraining(records, record.data);
    const isFirstTold = await tellsOfTraining(records, first.data);
    if (isFirstTold && !isTrained(record.data)) return false;
    const isGone = (await entryOf(records, first.data))?.deleted_at;
    if (isTold && (isGone || !isTrained(first.data))) return true;
    return isLater(madeAt, first.data);
  },

  async joinTwins({ records }, kept, other) {
    return joinLogs(kept, other, await sessionOf(records, kept));
  },
};
