import { isSameContent } from '../contents';
import { joinLogs } from '../joinLogs';
import { kindOfType } from '../recordKinds';
import type { StoredRecord } from '../records';
import { refusalFor } from '../rights';
import type { KindRules } from './kindRules';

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

export const planCompletion: KindRules = {
  /**
   * Each device has also made a diary entry, but the athlete trained once. The first one stays, which
   * others may have answered.
   */
  async dropDoubles({ records, access }, { data }, first) {
    const ids = [data.diary_entry_id, first.data.diary_entry_id].map(String);
    await records.load(ids);
    const [entry, other] = ids.map((id) => records.find('diary_entry', id));
    const areThere = entry && other && !entry.deleted_at && !other.deleted_at;
    if (!areThere || entry === other || entry.owner_id !== other.owner_id) return;
    // A log may name any entry.
    if (refusalFor(kindOfType.get('diary_entry')!, access, entry, entry, true)) return;
    const isTold = (child: StoredRecord) =>
      child.type === 'diary_activity' && (!child.data.notes || child.data.notes === data.notes);
    const children = await records.childrenOf([entry]);
    if (!saysNothingNew(entry.data, other.data) || !children.every(isTold)) return;
    await records.bury(entry);
    data.diary_entry_id = other.id;
  },

  /** Of two logs the later one stays. */
  async replacesFirst(_push, _record, first, madeAt) {
    return typeof madeAt === 'string' && madeAt > String(first.data.updated_at);
  },

  joinTwins: joinLogs,
};
