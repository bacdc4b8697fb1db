export type FormerValues = Record<string, readonly unknown[]>;

/** One local change that the server has not taken yet; at most one for each record. */
export interface PendingChange {
  /** The kind of record, such as "athlete" or "diary_entry". */
  type: string;
  action: 'create' | 'update' | 'delete';
  /** The record's id; for "cycle_settings" the athlete's. */
  id: string;
  /** The whole record as stored; for a delete only `id` and `deleted`, see `mergedData`. */
  data: Record<string, unknown>;
  /** When the latest edit was merged in, see `nextStamp`: ISO 8601 in UTC, compared as text. */
  timestamp: string;
  /**
   * Of the changed fields all values that they had here since the server took the record. Without it
   * the change is about the whole record. The server hears of it where it joins edits.
   */
  former?: FormerValues;
  /** How often a sync said that the server could not apply it. */
  applyFailedCount?: number;
  /**
   * The server had this record and has lost it, or its latest state; `former` tells what was edited since. Or another
   * device may have made it, too: the server joins the two by field.
   */
  isSentAgain?: boolean;
  /** Why the last sync left it here, in the server's words, `AWAITS_OWNER` or `TOO_LARGE`. */
  keptFor?: string;
}

/** The server has lost what it belongs to: it waits for another device to bring that, see `recoveryEnd`. */
export const AWAITS_OWNER = 'awaits_owner';

/** Even alone it is more than the server takes at once. */
export const TOO_LARGE = 'too_large';

/** Without a time it gets the moment at which it enters the queue. */
export type NewChange = Omit<PendingChange, 'timestamp'> & { timestamp?: string };

export type ChangeRef = Pick<PendingChange, 'type' | 'id'>;

/** Why the server has not taken a change. */
export interface Refusal extends ChangeRef {
  reason: string;
}

/** Links, places and modes say nothing without the record that they stood in. */
export const isBesides = (field: string): boolean =>
  /^(id|sort_order|zone_split_mode)$|_ids?$/.test(field);

/** Such a change stays on the device, with what its user wrote, until they delete it. */
export interface RefusedChange
  extends Omit<PendingChange, 'former' | 'applyFailedCount' | 'keptFor'> {
  /** Missing in those that an older version of the app set aside, as the two below. */
  reason?: string;
  /** On which the record lies; null where it has none. */
  day?: string | null;
  /** Whom and what it was about, by id: a name shows only while the user sees the record. */
  about?: Readonly<Record<string, unknown>>;
  /** Ids of shots that were only corrected here: the server has them already. */
  corrected?: readonly string[];
  isRead?: boolean;
}

export const PENDING_CHANGES_WARNING_THRESHOLD = 800;
export const MAX_PENDING_CHANGES = 1000;
/**
 * Above it, what the health store gives waits beside the queue, which would drop the user's own edits else: a
 * year of it is 3,000 records.
 */
export const QUEUE_LIMIT_FOR_IMPORTS = 500;
/** Of trimmed and of rejected changes, the newest copies that are kept. */
export const MAX_STORED_CHANGE_COPIES = 500;

export function changeKey({ type, id }: ChangeRef): string {
  return `${type}:${id}`;
}

/** A record that the server has not seen stays a create, however often it is edited. */
function mergedAction(
  queued: PendingChange['action'],
  next: PendingChange['action'],
): PendingChange['action'] {
  return queued === 'create' && next === 'update' ? 'create' : next;
}

/** The server may have taken a queued create already, just as it may not know of it. */
function mergedFormer(queued: PendingChange, next: PendingChange): FormerValues | undefined {
  if (keepsEdit(queued, next)) return queued.former;
  if (!next.former || (!queued.former && queued.action !== 'create')) return undefined;
  // What it had no room for it never had, and would have none for in here.
  if (queued.keptFor === TOO_LARGE) return queued.former && { ...next.former, ...queued.former };
  const merged = { ...queued.former };
  for (const [field, values] of Object.entries(next.former)) {
    merged[field] = [...(merged[field] ?? []), ...values];
  }
  return merged;
}

/** Removing somebody else's record only ends the share: an edit made before counts for the others. */
const keepsEdit = (queued: PendingChange, next: PendingChange) =>
  next.action === 'delete' && queued.action === 'update' && queued.data.is_shared === true;

const mergedData = (queued: PendingChange, next: PendingChange): PendingChange['data'] =>
  keepsEdit(queued, next) ? { ...queued.data, ...next.data } : next.data;

/** The queue with the changes merged in, each in the place that its record had already. */
export function mergeIntoQueue(
  queue: readonly PendingChange[],
  changes: readonly PendingChange[],
): PendingChange[] {
  const merged = [...queue];
  const places = new Map(queue.map((change, place) => [changeKey(change), place]));
  for (const change of changes) {
    const key = changeKey(change);
    const place = places.get(key);
    if (place === undefined) {
      places.set(key, merged.push(change) - 1);
      continue;
    }
    const queued = merged[place]!;
    const { action, applyFailedCount, isSentAgain } = queued;
    const former = mergedFormer(queued, change);
    const data = mergedData(queued, change);
    merged[place] = { ...change, data, action: mergedAction(action, change.action), former };
    if (!former) delete merged[place].former;
    if (applyFailedCount !== undefined) merged[place].applyFailedCount = applyFailedCount;
    if (isSentAgain) merged[place].isSentAgain = true;
  }
  return merged;
}

/** The newest changes that fit, and the oldest that don't. */
export function splitAtCap(queue: PendingChange[]): {
  kept: PendingChange[];
  surplus: PendingChange[];
} {
  if (queue.length <= MAX_PENDING_CHANGES) return { kept: queue, surplus: [] };
  const byAge = [...queue].sort((a, b) =>
    a.timestamp < b.timestamp ? -1 : Number(a.timestamp > b.timestamp),
  );
  const count = queue.length - MAX_PENDING_CHANGES;
  return { kept: byAge.slice(count), surplus: byAge.slice(0, count) };
}
