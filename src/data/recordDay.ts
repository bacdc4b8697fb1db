import { isDayKey } from '@/shared/days';
import { kindOfType } from '@/shared/recordKinds';
import { rowsBy } from './rows';
import { collectionOfType } from './storage/collections';
import { storeField } from './store/storedLists';
import type { AppState } from './store/useStore';

type Row = Record<string, unknown>;

/** Of kinds that the table gives no day, since the server doesn't look for them by it. */
const furtherDays = ['event_date', 'starts_on', 'start_date', 'service_date'];

/** The day that a record is about, else that of what it belongs to. */
export function recordDay(state: AppState, type: string, record: Row): string | null {
  const kind = kindOfType.get(type);
  for (const field of [kind?.day, ...furtherDays]) {
    const value = field && record[field];
    // Some fields hold an instant.
    const day = typeof value === 'string' && value.slice(0, 10);
    if (isDayKey(day)) return day;
  }
  const [link] = kind?.parents ?? [];
  const parent = link && findRecord(state, link.type, record[link.field]);
  return parent ? recordDay(state, link.type, parent) : null;
}

/** As the screens have it. */
export function findRecord(state: AppState, type: string, id: unknown): Row | undefined {
  const name = collectionOfType.get(type);
  const rows = name && (state[storeField(name)] as { id: string }[]);
  return rows && (rowsBy(rows, 'id', id as string)[0] as unknown as Row | undefined);
}
