import { recordDay } from '@/data/recordDay';
import { rowsBy } from '@/data/rows';
import type { Draft } from '@/data/storage/draft';
import { correctedRows } from '@/data/storage/formerRows';
import { STORAGE_KEYS } from '@/data/storage/keys';
import {
  changeKey,
  isBesides,
  MAX_STORED_CHANGE_COPIES,
  type PendingChange,
  type Refusal,
  type RefusedChange,
} from '@/data/storage/pendingChange';
import { useStore } from '@/data/store/useStore';
import type { Shot } from '@/features/shooting/model/shot';
import { bookkeepingFields, comparedFields } from '../comparedFields';

/** Where the access has ended, whom the text was about is nobody's business here any more. */
const personal = ['firstname', 'lastname', 'birth_date', 'email', 'phone', 'links'];

/** The links, a starter's bib, and of a shooting what a new bout takes over when only its shots were added here. */
const isAbout = /_ids?$|^(type|session_time|bib_number)$/;

/**
 * Within a change of the storage: what the server will never take of these changes, which are leaving the
 * queue, stays readable here.
 */
export async function keepRefused(
  draft: Draft,
  changes: readonly PendingChange[],
  refusals: readonly Refusal[],
): Promise<void> {
  if (refusals.length === 0) return;
  const reasons = new Map(refusals.map((refusal) => [changeKey(refusal), refusal.reason]));
  const key = STORAGE_KEYS.REJECTED_CHANGES_ARCHIVE;
  const archive = await draft.get<readonly RefusedChange[]>(key, []);
  const refusedIds = new Set(refusals.map(({ id }) => id));
  const kept = changes.flatMap((change): RefusedChange[] => {
    if (isToldByEntry(change, refusedIds)) return [];
    const { type, action, id, data: record, timestamp, isSentAgain } = change;
    const reason = reasons.get(changeKey(change));
    // The server has lost the user's record, and what it held stands nowhere else.
    const isLost =
      isSentAgain && action !== 'delete' && record.user_id === useStore.getState().user?.id;
    const written = writtenHere(isLost ? { ...change, action: 'create' } : change);
    const data = reason === 'apply_failed' ? written : withoutPeople(written);
    const links = Object.entries(record).flatMap(([field, value]) => (field === 'id' ? [] : value));
    // Who was entered in an event or a team, for instance, has no text, but is missing all the same.
    const isMissed = action === 'create' && !links.some((value) => refusedIds.has(value as string));
    if (!reason || (Object.keys(data).length === 0 && !isMissed)) return [];
    // The store still has what this answer takes away; what an earlier one took lies here.
    const day =
      recordDay(useStore.getState(), type, record) ??
      archive.find((other) => links.includes(other.id))?.day ??
      null;
    const about = Object.fromEntries(
      Object.entries(record).filter(([field, value]) => value && isAbout.test(field)),
    );
    const corrected = isLost ? [] : correctedRows(change.former?.shots);
    const isCorrected = corrected.length > 0 && { corrected };
    return [{ type, action, id, data, timestamp, reason, day, about, ...isCorrected }];
  });
  if (kept.length > 0) draft.set(key, [...archive, ...kept].slice(-MAX_STORED_CHANGE_COPIES));
}

/**
 * A session may leave the plan while its athlete logs it without a network. What they wrote is in the diary entry
 * that came with it: nothing is lost then.
 */
function isToldByEntry({ type, data }: PendingChange, refusedIds: ReadonlySet<string>): boolean {
  const entryId = data.diary_entry_id as string;
  if (type !== 'plan_completion' || !entryId || refusedIds.has(entryId)) return false;
  const { diaryEntries, diaryActivities } = useStore.getState();
  const [entry] = rowsBy(diaryEntries, 'id', entryId);
  const activities = rowsBy(diaryActivities, 'diary_entry_id', entryId);
  const texts = [entry?.content, ...activities.map(({ notes }) => notes)];
  return entry !== undefined && (!data.notes || texts.includes(data.notes as string));
}

/** What this user entered: of a record that was only edited here, the edited fields. */
export function writtenHere(
  change: Pick<PendingChange, 'type' | 'action' | 'data' | 'former'>,
): PendingChange['data'] {
  const { type, action, data, former } = change;
  if (action === 'delete') return {};
  const isEdit = former && action === 'update';
  const edited = Object.keys(former ?? {}).filter((field) => former![field]!.length > 0);
  const all = isEdit ? [] : (comparedFields[type] ?? Object.keys(data));
  const fields = [...new Set([...all, ...edited])];
  const written = Object.fromEntries(
    fields.filter((field) => isText(field, data[field])).map((field) => [field, data[field]]),
  );
  // Those of others have come from the server.
  const named = isEdit && former.shots && new Set(former.shots.map((shot) => Object(shot).id));
  const isOwn = ({ id, is_dirty }: Shot) => (named ? named.has(id) : is_dirty !== false);
  const shots = (Array.isArray(data.shots) ? (data.shots as Shot[]) : []).filter(
    (shot) => !shot.deleted && (action === 'create' || isOwn(shot)),
  );
  return shots.length > 0 ? { ...written, stance: data.stance, shots } : written;
}

function isText(field: string, value: unknown): boolean {
  const isEmpty = value == null || value === '' || value === false || Object(value).length === 0;
  return !isEmpty && !bookkeepingFields.has(field) && !isBesides(field) && field !== 'shots';
}

const withoutPeople = (data: PendingChange['data']) =>
  Object.fromEntries(Object.entries(data).filter(([field]) => !personal.includes(field)));
