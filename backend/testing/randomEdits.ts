import type { SyncConflict } from '@/app/shared/syncConflict';
import type { Athlete } from '@/features/athletes/model/athlete';
import type { DiaryEntry } from '@/features/diary/model/diaryEntry';
import type { Event } from '@/features/events/model/event';
import {
  makeAthlete,
  makeDiaryEntry,
  makeEvent,
  makeShootingSession,
  makeShot,
} from '@/testing/factories';
import type { Server } from '../createServer';
import { type Device, openDevice } from './openDevice';
import { createUser, signIn } from './signIn';

export interface Outcome {
  edits: number;
  lostEdits: string[];
  doubledRecords: string[];
  /** The device had seen all that it was told it had not. */
  falseConflicts: number;
  conflicts: number;
  /** What a device holds otherwise than the server. */
  differences: string[];
}

interface Row {
  id: string;
  notes?: string | null;
  athlete_id?: string;
  revision?: number;
  deleted_at?: string | null;
}

const collections = ['athletes', 'events', 'diaryEntries', 'shootingSessions'] as const;
type Collection = (typeof collections)[number];

const types: Record<Collection, string> = {
  athletes: 'athlete',
  events: 'event',
  diaryEntries: 'diary_entry',
  shootingSessions: 'shooting_session',
};

const lists: Record<Collection, string> = {
  athletes: 'athletes',
  events: 'events',
  diaryEntries: 'diary_entries',
  shootingSessions: 'shooting_sessions',
};

/** Every edit leaves a word of its own in the record's notes, so that nothing can go unnoticed. */
const wordsOf = (row?: { notes?: unknown } | null) =>
  new Set(
    String(row?.notes ?? '')
      .split(' ')
      .filter(Boolean),
  );

/**
 * Three devices of one user edit, delete and synchronise as chance has it, over a network that loses
 * answers, with runs that end early, cursors that get lost and sign-outs. The same seed makes the same
 * choices.
 */
export class RandomEdits {
  private readonly devices: Device[] = [];
  /** By word the record that holds it, and the athlete of that record. */
  private readonly words = new Map<string, { id: string; athleteId?: string }>();
  /** Words that a user gave up knowingly: with a delete or the settling of a conflict. */
  private readonly givenUp = new Set<string>();
  private readonly running = new Set<Promise<unknown>>();
  private conflicts = 0;
  private falseConflicts = 0;
  private seed: number;
  private email = '';

  constructor(
    private readonly servers: readonly Server[],
    seed: number,
  ) {
    this.seed = seed;
  }

  async run(edits: number): Promise<Outcome> {
    ({ email: this.email } = await createUser(this.servers[0]!, 'Jana'));
    for (let index = 0; index < 3; index++) {
      const device = openDevice(this.servers[index % this.servers.length]!);
      this.devices.push(device);
      // Nearly every run takes several requests.
      Object.assign(device.syncConfig, { maxBatchSize: 3 });
      await this.signIn(device);
      await device.sync();
    }
    while (this.words.size < edits) await this.act(this.pick(this.devices));
    await Promise.all(this.running);
    await this.settle();
    return this.judge();
  }

  private random(): number {
    this.seed = (this.seed + 0x6d2b79f5) | 0;
    let value = Math.imul(this.seed ^ (this.seed >>> 15), this.seed | 1);
    value ^= value + Math.imul(value ^ (value >>> 7), value | 61);
    return ((value ^ (value >>> 14)) >>> 0) / 2 ** 32;
  }

  private pick<Item>(items: readonly Item[]): Item {
    return items[Math.floor(this.random() * items.length)]!;
  }

  private async act(device: Device): Promise<void> {
    const chance = this.random();
    if (chance < 0.15) await this.create(device);
    else if (chance < 0.67) await this.edit(device);
    else if (chance < 0.69) await this.remove(device);
    else if (chance < 0.96) await this.synchronise(device);
    else if (chance < 0.995) await device.keyValueStore.removeItem('@kestrova:last_sync');
    else await this.signOutAndIn(device);
  }

  private newWord(id: string, athleteId?: string): string {
    const word = `w${this.words.size}`;
    this.words.set(word, { id, athleteId });
    return word;
  }

  private async create(device: Device): Promise<void> {
    const { storage } = device;
    const id = `r${this.words.size}-${this.seed}`;
    const athlete = this.pick(await storage.getAthletes());
    const event = this.pick(await storage.getEvents());
    const kind = athlete ? this.pick(collections) : 'athletes';
    const notes = this.newWord(id, athlete?.id);
    const record = { id, notes, is_dirty: true, synced_at: null };
    if (kind === 'athletes') await storage.addAthlete(makeAthlete(record));
    else if (kind === 'events') await storage.addEvent(makeEvent(record));
    else if (kind === 'diaryEntries') {
      await storage.addDiaryEntry({ ...makeDiaryEntry(record), athlete_id: athlete!.id });
    } else {
      const links = { athlete_id: athlete!.id, event_id: event?.id ?? null };
      const session = makeShootingSession({ ...record, ...links });
      const shot = makeShot({ id: `s-${id}`, shooting_session_id: id });
      await storage.addShootingSession(session, [shot]);
    }
  }

  private async pickRow(device: Device): Promise<[Collection, Row] | undefined> {
    const kind = this.pick(collections);
    const row = this.pick(await this.rows(device, kind));
    return row && [kind, row];
  }

  private rows({ storage }: Device, kind: Collection): Promise<Row[]> {
    const readers = {
      athletes: storage.getAthletes,
      events: storage.getEvents,
      diaryEntries: storage.getDiaryEntries,
      shootingSessions: storage.getShootingSessions,
    };
    return readers[kind]();
  }

  private async edit(device: Device): Promise<void> {
    const found = await this.pickRow(device);
    if (!found) return;
    const { storage } = device;
    const [kind, row] = found;
    const notes = `${row.notes ?? ''} ${this.newWord(row.id, row.athlete_id)}`;
    if (kind === 'athletes') await storage.updateAthlete(row.id, { notes }, row as Athlete);
    else if (kind === 'events') await storage.updateEvent(row.id, { notes }, row as Event);
    else if (kind === 'diaryEntries') {
      await storage.updateDiaryEntry(row.id, { notes } as object, row as DiaryEntry);
    } else {
      const shots = await storage.getShotsForSession(row.id);
      await storage.addShootingSession(
        { ...makeShootingSession(row), notes, revision: row.revision ?? 0 },
        shots,
      );
    }
  }

  private async remove(device: Device): Promise<void> {
    const found = await this.pickRow(device);
    if (!found) return;
    const [kind, row] = found;
    for (const word of wordsOf(row)) this.givenUp.add(word);
    await device.deleteLocalRecord(types[kind], row.id);
  }

  private async synchronise(device: Device): Promise<void> {
    const { faults, syncConfig } = device;
    const chance = this.random();
    if (chance < 0.15) faults.losesAnswerTo = () => this.random() < 0.5;
    if (chance > 0.9) Object.assign(syncConfig, { syncTimeoutMs: 20 });
    const run = device.sync();
    this.running.add(run);
    // The user goes on meanwhile.
    while (this.random() < 0.5) await this.edit(device);
    const { conflicts } = await run;
    this.running.delete(run);
    faults.losesAnswerTo = null;
    Object.assign(syncConfig, { syncTimeoutMs: 30_000 });
    for (const conflict of conflicts) await this.decide(device, conflict);
  }

  private async decide(device: Device, conflict: SyncConflict): Promise<void> {
    const { type, id, reason, local, server } = conflict;
    if (reason !== 'modified_on_server' && reason !== 'deleted') return;
    const kind = collections.find((name) => types[name] === type)!;
    const present = (await this.rows(device, kind)).find((row) => row.id === id);
    const mine = new Set([...wordsOf(local), ...wordsOf(present)]);
    const theirs = wordsOf(server);
    if (reason === 'modified_on_server') {
      this.conflicts += 1;
      if ([...theirs].every((word) => mine.has(word)) && !local?.deleted) this.falseConflicts += 1;
    }
    const keepsLocal = reason !== 'deleted' && this.random() < 0.5;
    const strategy = keepsLocal ? 'keep_local' : 'keep_server';
    const { success } = await device.syncService.resolveConflict(conflict, strategy);
    if (!success) return;
    const [kept, dropped] = keepsLocal ? [mine, theirs] : [theirs, mine];
    for (const word of dropped) {
      if (!kept.has(word) || local?.deleted || server?.deleted_at) this.givenUp.add(word);
    }
  }

  private async signIn(device: Device): Promise<void> {
    // All devices of all seeds come from one address.
    await this.servers[0]!.database.deleteFrom('request_limits').execute();
    await device.signIn(this.email);
  }

  /** What has not reached the server goes with a sign-out, so nobody signs out before it has. */
  private async signOutAndIn(device: Device): Promise<void> {
    const { success } = await device.sync();
    if (!success || (await device.pending()).length > 0) return;
    await device.authService.logout();
    await this.signIn(device);
    await device.sync();
  }

  private async settle(): Promise<void> {
    for (let quietRounds = 0, round = 0; quietRounds < 2 && round < 30; round++) {
      let isQuiet = true;
      for (const device of this.devices) {
        const { success, conflicts } = await device.sync();
        for (const conflict of conflicts) await this.decide(device, conflict);
        if (!success || conflicts.length > 0 || (await device.pending()).length > 0)
          isQuiet = false;
      }
      quietRounds = isQuiet ? quietRounds + 1 : 0;
    }
  }

  private async judge(): Promise<Outcome> {
    const server = await signIn(this.servers[0]!, { email: this.email });
    const { changes } = await server.sync();
    const differences: string[] = [];
    const firstWords = new Map<string, string>();
    const doubledRecords: string[] = [];
    const present = new Set<string>();
    const athletes = changes.athletes as Row[];
    const living = new Set(athletes.filter((row) => !row.deleted_at).map(({ id }) => id));
    // Whoever wrote about an athlete who was just deleted elsewhere keeps it on their own device.
    const isOfAthlete = (id?: string) => id === undefined || living.has(id);
    const deleted = new Set<string>();
    for (const kind of collections) {
      const rows = (changes[lists[kind]] ?? []) as Row[];
      const live = rows.filter((row) => !row.deleted_at);
      for (const row of rows) if (row.deleted_at) deleted.add(row.id);
      for (const row of live) {
        for (const word of wordsOf(row)) present.add(word);
        const [first] = wordsOf(row);
        if (firstWords.has(first!)) doubledRecords.push(`${firstWords.get(first!)} and ${row.id}`);
        firstWords.set(first!, row.id);
      }
      const onServer = textOf(live);
      for (const [index, device] of this.devices.entries()) {
        const held = { stored: await this.rows(device, kind), shown: device.state[kind] };
        for (const [how, rows] of Object.entries(held)) {
          const text = textOf(rows.filter((row: Row) => isOfAthlete(row.athlete_id)));
          if (text === onServer) continue;
          differences.push(`device ${index}, ${how} ${kind}: ${difference(text, onServer)}`);
        }
      }
    }
    const isGone = (word: string) => {
      const { id, athleteId } = this.words.get(word)!;
      return deleted.has(id) || !isOfAthlete(athleteId);
    };
    return {
      edits: this.words.size,
      lostEdits: [...this.words.keys()].filter(
        (word) => !present.has(word) && !this.givenUp.has(word) && !isGone(word),
      ),
      doubledRecords,
      falseConflicts: this.falseConflicts,
      conflicts: this.conflicts,
      differences,
    };
  }
}

const textOf = (rows: readonly Row[]) =>
  rows
    .map(({ id, notes }) => `${id}: ${notes}`)
    .sort()
    .join('\n');

function difference(here: string, there: string): string {
  const lines = new Set(there.split('\n'));
  const own = new Set(here.split('\n'));
  const only = [...own].filter((line) => !lines.has(line));
  return `${only.join(', ')} | ${[...lines].filter((line) => !own.has(line)).join(', ')}`;
}
