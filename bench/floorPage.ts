/*
 * Keeps a squad's records as JSON texts in IndexedDB, reads an athlete's back, and stores and
 * sends edits. `fill` has to run before `open` can find anything, and `edit` before `send`. Each
 * step opens the database for itself and shares nothing with the others but what is stored there.
 */
import { isEdited, makeSquad } from './squad';

/**
 * The least that a browser can do for the work of `appPage.ts`: one text an athlete and year in plain
 * IndexedDB, and one request for all edits.
 */

const done = <Value>(request: IDBRequest<Value>): Promise<Value> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/**
 * The stores are created only when the database is new. They have no key path, so each `put` must
 * name its key. Without a mode the transaction can only read.
 */
async function storeOf(name: 'years' | 'pending', mode?: 'readwrite'): Promise<IDBObjectStore> {
  const request = indexedDB.open('floor', 1);
  request.onupgradeneeded = () => {
    for (const store of ['years', 'pending']) request.result.createObjectStore(store);
  };
  // IndexedDB commits a transaction once it has no open requests, so a caller must make its
  // requests right after receiving the store and await nothing else in between.
  return (await done(request)).transaction(name, mode).objectStore(name);
}

/**
 * A successful `put` isn't committed yet. Only the end of the transaction shows that the data was
 * kept, and an abort rejects.
 */
const complete = ({ transaction }: IDBObjectStore): Promise<void> =>
  new Promise((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error);
  });

function makeRows() {
  const { shootingSessions, shots, diaryEntries: entries } = makeSquad();
  // Grouped once, so that each session finds its shots without a search through all of them. A
  // session without shots gets `undefined`, which `JSON.stringify` leaves out.
  const shotsOf = Map.groupBy(shots, (shot) => shot.shooting_session_id);
  const sessions = shootingSessions.map((row) => ({ ...row, shots: shotsOf.get(row.id) }));
  return { sessions, entries };
}

export async function fill(): Promise<void> {
  const { sessions, entries } = makeRows();
  const rows = [
    ...sessions.map((row) => ({ ...row, year: row.session_date.slice(0, 4) })),
    ...entries.map((row) => ({ ...row, year: row.entry_date.slice(0, 4) })),
  ];
  const years = await storeOf('years', 'readwrite');
  // Sessions and diary entries of a year share one text. A row of 2026-01-10 goes under the
  // athlete's id, a slash and 2026.
  for (const [key, group] of Map.groupBy(rows, (row) => `${row.athlete_id}/${row.year}`)) {
    years.put(JSON.stringify(group), key);
  }
  await complete(years);
}

export async function open(athleteId: string): Promise<number> {
  const own = IDBKeyRange.bound(`${athleteId}/`, `${athleteId}/\uffff`);
  const texts = await done((await storeOf('years')).getAll(own));
  return texts.flatMap((text) => JSON.parse(text)).length;
}

export async function edit(round: number): Promise<void> {
  const { sessions, entries } = makeRows();
  const edited = [...sessions.filter(isEdited.session), ...entries.filter(isEdited.entry)];
  const pending = await storeOf('pending', 'readwrite');
  pending.put(JSON.stringify(edited), round);
  await complete(pending);
}

export async function send(): Promise<void> {
  const [body] = await done<string[]>((await storeOf('pending')).getAll());
  const { ok, status } = await fetch('/push', { method: 'POST', body });
  // Throws before anything is cleared, so edits that the server refused stay stored.
  if (!ok) throw new Error(`push: ${status}`);
  // The transaction that read the edits ended while the request was under way, so clearing needs a
  // new one.
  const pending = await storeOf('pending', 'readwrite');
  pending.clear();
  await complete(pending);
}
