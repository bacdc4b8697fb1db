import { isDeepStrictEqual } from 'node:util';
import type { Selectable } from 'kysely';
import { type RecordCollection, recordCollections } from '@/data/storage/collections';
import { RecordGone } from '@/data/storage/recordEdit';
import type { ShownSession } from '@/data/storage/sessionWrites';
import type { EntryEdit } from '@/features/diary/saveEntry';
import type { PlanCompletion } from '@/features/plans/model/planCompletion';
import type { PlannedSession } from '@/features/plans/model/trainingPlan';
import type { Shot } from '@/features/shooting/model/shot';
import { isApiError } from '@/server/apiError';
import { canKeepBoth } from '@/server/sync/keepBoth';
import { kindOfType } from '@/shared/recordKinds';
import type { SyncConflict } from '@/shared/syncConflict';
import {
  makePlannedSession,
  makeShootingSession,
  makeShot,
  makeTrainingWeek,
} from '@/testing/factories';
import type { Server } from '../createServer';
import type { DatabaseOptions } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { inTransaction } from '../database/transaction';
import { raiseClock } from '../sync/clock';
import { erasedData } from '../sync/eraseRecords';
import { type Device, openDevice } from './openDevice';
import {
  addRow,
  collectionOf,
  kindOf,
  makeRow,
  type Row,
  rowsOf,
  shownRows,
  updateRow,
  type Week,
} from './randomRecords';
import { connectAthlete, shareItem } from './sharing';
import { createUser } from './signIn';
import { Strangers } from './strangers';

export interface Outcome {
  edits: number;
  lostEdits: string[];
  /** Shots, weeks and sessions that somebody removed and that are there again. */
  returnedParts: string[];
  doubledRecords: string[];
  /** The device had seen all that it was told it had not. */
  falseConflicts: number;
  conflicts: number;
  /** What a device holds otherwise than a new one of the same user. */
  differences: string[];
  /** What strangers did to somebody who had shown them no more than a few names. */
  damage: string[];
}

type Share = Selectable<Tables['shares']>;
/** By athlete. */
type Connections = Map<string, Selectable<Tables['connections']>[]>;

/** Lets servers go on from an earlier copy of their database. */
export interface Backup {
  copy: () => Promise<DatabaseOptions>;
  startServer: (copy: DatabaseOptions) => Promise<Server>;
}

interface Player extends Device {
  user: { id: string; email: string };
  /** Records whose change the server refused for good: the device keeps them, and tells its user. */
  refused: Set<string>;
  /** What its user read there before signing out. */
  read: Set<string>;
}

/** A word or part that somebody wrote. */
interface Mark {
  id: string;
  writer: Player;
}

type Data = Record<string, unknown>;

const idsOf = (rows: unknown) =>
  (Array.isArray(rows) ? rows : []).filter(isLive).map(({ id }) => id);
const isLive = (row: { deleted?: boolean; deleted_at?: string | null }) =>
  !row.deleted && !row.deleted_at;
const partsOf = ({ shots, weeks }: Data): string[] => [
  ...idsOf(shots),
  ...idsOf(weeks),
  ...(Array.isArray(weeks) ? weeks : [])
    .filter(isLive)
    .flatMap((week) => idsOf(week.plannedSessions ?? week.planned_sessions)),
];

const textFields = {
  athleteAvailabilities: 'note',
  diaryEntries: 'content',
  equipment: 'description',
  teams: 'description',
  trainingPlans: 'description',
} as const;

/** There is nothing to write in these. */
const links: readonly RecordCollection[] = ['athleteTeams', 'diaryEntryShootingSessions'];

/**
 * A second text, which only a newer app knows. Where edits count as a whole, or two records become one, the
 * server can't tell that somebody wrote it.
 */
function hasRemark(name: RecordCollection): boolean {
  const { isSharedByField, isOneOnly } = kindOf(name);
  return isSharedByField === true && !isOneOnly;
}

const textField = (name: RecordCollection) =>
  name in textFields ? textFields[name as keyof typeof textFields] : 'notes';

/** Every edit leaves a word of its own in the notes, or a part, so that nothing can go unnoticed. */
function marksOf(data: object | null | undefined): Set<string> {
  const record = (data ?? {}) as Data;
  // The notes of a plan's completions travel under another name.
  const fields = ['notes', 'athlete_notes', 'remark', ...Object.values(textFields)];
  const texts = fields.map((field) => record[field]);
  const words = texts.join(' ').match(/\bw\d+\b/g) ?? [];
  return new Set([...words, ...partsOf(record)]);
}

/** Refusals that the user is asked about, or that a consent or the end of a restriction ends. */
const openReasons = ['modified_on_server', 'deleted', 'consent_required', 'processing_restricted'];

/**
 * Two users with two devices each make, edit, delete, share and synchronise records of all kinds as
 * chance has it, over a network that loses answers, with runs that end early, cursors that get lost,
 * consents that are withdrawn, restrictions, and sign-outs. The same seed makes the same choices.
 */
export class RandomEdits {
  private readonly devices: Player[] = [];
  /** By word or part the record that holds it. */
  private readonly marks = new Map<string, Mark>();
  /** What a user gave up knowingly: with a delete or the settling of a conflict. */
  private readonly givenUp = new Set<string>();
  /** With the records that they were removed from. */
  private readonly removedParts = new Map<string, string>();
  /** Written in a field that this version of the app doesn't know. */
  private readonly remarks = new Set<string>();
  /** Stands in two records since somebody kept both versions, or one that others had deleted. */
  private readonly copied = new Set<string>();
  private readonly running = new Set<Promise<unknown>>();
  /** As they were when the servers lost them. */
  private lostAccess: { shares: Share[]; connections: Connections } = {
    shares: [],
    connections: new Map(),
  };
  /** As the older copy had them. */
  private copiedConnections: Connections = new Map();
  private edits = 0;
  private conflicts = 0;
  private falseConflicts = 0;
  private seed: number;

  /** Where the devices reach the servers. */
  private readonly addresses: readonly { url: string }[];

  constructor(
    private servers: readonly Server[],
    seed: number,
    private readonly backup?: Backup,
  ) {
    this.seed = seed;
    this.addresses = servers.map(({ url }) => ({ url }));
  }

  async run(edits: number): Promise<Outcome> {
    const [server] = this.servers;
    const [jana, petr] = [await createUser(server!, 'Jana'), await createUser(server!, 'Petr')];
    for (const [index, user] of [jana, jana, petr, petr].entries()) {
      const device = this.openPlayer(user, this.addresses[index % this.addresses.length]!);
      this.devices.push(device);
      this.hearRefusals(device);
      // Nearly every run takes several requests.
      Object.assign(device.syncConfig, { maxBatchSize: 3 });
      await this.signIn(device);
      await device.syncManager.forceSync();
    }
    if (this.backup) {
      await this.play(edits / 3);
      const copy = await this.backup.copy();
      await this.play((edits * 2) / 3);
      await this.goOnFrom(copy);
    }
    const chance = {
      random: () => this.random(),
      pick: <Item>(items: readonly Item[]) => this.pick(items),
    };
    const strangers = await Strangers.begin(this.servers[0]!, chance, `${this.seed}`);
    await this.play(edits, strangers);
    await this.settle();
    return { ...(await this.judge()), damage: await strangers.damage() };
  }

  private async play(edits: number, strangers?: Strangers): Promise<void> {
    while (this.edits < edits) {
      await this.act(this.pick(this.devices));
      if (strangers && this.random() < 0.2) await strangers.act();
    }
    await Promise.all(this.running);
  }

  /** The servers have lost whatever came after the copy. */
  private async goOnFrom(copy: DatabaseOptions): Promise<void> {
    const { database } = this.servers[0]!;
    const stored = await database.selectFrom('records').select(['owner_id', 'data']).execute();
    // What was deleted comes back on some devices and not on others, and what its author's devices lack on none.
    const kept = new Map<string, Set<string>>();
    for (const device of this.devices) {
      const marks = [...(kept.get(device.user.id) ?? []), ...(await marksOn(device))];
      kept.set(device.user.id, new Set(marks));
    }
    for (const { owner_id, data } of stored) {
      for (const mark of marksOf(JSON.parse(data))) {
        if (!kept.get(owner_id)?.has(mark)) this.givenUp.add(mark);
      }
    }
    this.removedParts.clear();
    this.lostAccess = {
      shares: await database.selectFrom('shares').selectAll().execute(),
      connections: await connectionsOf(this.servers[0]!),
    };
    this.servers = await Promise.all(this.servers.map(() => this.backup!.startServer(copy)));
    this.copiedConnections = await connectionsOf(this.servers[0]!);
    for (const [index, { url }] of this.servers.entries()) this.addresses[index]!.url = url;
    for (const device of this.devices) {
      if ((await device.apiClient.verifySession()) !== 'valid') await this.signIn(device);
    }
  }

  private openPlayer(user: Player['user'], server: { url: string }): Player {
    const player = { user, refused: new Set(), read: new Set() };
    return Object.assign(Object.create(openDevice(server)), player);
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

  private async act(device: Player): Promise<void> {
    const chance = this.random();
    if (chance < 0.18) await this.create(device);
    else if (chance < 0.64) await this.edit(device);
    else if (chance < 0.66) await this.remove(device);
    else if (chance < 0.93) await this.synchronise(device);
    else if (chance < 0.95) await device.keyValueStore.removeItem('@kestrova:last_sync');
    else if (chance < 0.955) await this.signOutAndIn(device);
    else if (chance < 0.975) await this.changeShare();
    else if (chance < 0.985) await this.changeConnection();
    else if (chance < 0.992) await this.changeConsent(device);
    else await this.changeRestriction(device);
  }

  private mark(writer: Player, name: string, id: string): string {
    this.marks.set(name, { id, writer });
    return name;
  }

  private newWord(device: Player, id: string): string {
    this.edits += 1;
    return this.mark(device, `w${this.edits}`, id);
  }

  private newPart(device: Player, id: string): string {
    return this.mark(device, `p${this.marks.size}-${this.seed}`, id);
  }

  private async editableRows(device: Player, name: RecordCollection): Promise<Row[]> {
    const isEditable = (row: Row) => row.shared_permission !== 'view' && !row.is_derived;
    const athletes = (await rowsOf(device, 'athletes')).filter(isEditable).map(({ id }) => id);
    const rows = await rowsOf(device, name);
    const starters = name === 'shootingSessions' ? await this.starters(device) : [];
    const isStarter = (row: Row) =>
      starters.some(
        ({ athlete_id, event_id }) => athlete_id === row.athlete_id && event_id === row.event_id,
      );
    return rows.filter(
      (row) =>
        isEditable(row) && (!row.athlete_id || athletes.includes(row.athlete_id) || isStarter(row)),
    );
  }

  /** Whoever edits an event records all who start in it, also others' athletes. */
  private async starters(device: Player): Promise<Pick<Row, 'athlete_id' | 'event_id'>[]> {
    const events = (await this.editableRows(device, 'events')).map(({ id }) => id);
    const entries = await rowsOf(device, 'eventAthletes');
    return entries
      .filter(({ event_id }) => events.includes(event_id as string))
      .map(({ athlete_id, event_id }) => ({ athlete_id, event_id }));
  }

  private hasConsent({ state }: Player, name: RecordCollection): boolean {
    const { consent } = kindOf(name);
    return !consent || Boolean(state.consentSettings.consents[consent]?.granted);
  }

  private async create(device: Player): Promise<void> {
    const hasAthlete = (await rowsOf(device, 'athletes')).length > 0;
    const name = hasAthlete ? this.pick(recordCollections) : 'athletes';
    if (!this.hasConsent(device, name)) return;
    if (name === 'planCompletions') return this.logSession(device);
    const id = `r${this.marks.size}-${this.seed}`;
    const parents = await this.pickParents(device, name);
    if (!parents) return;
    const day = await this.freeDay(device, name, parents);
    const row = makeRow(name, {
      ...parents,
      ...day,
      ...(name === 'trainingPlans' && {
        user_id: device.user.id,
        weeks: [this.newWeek(device, id), this.newWeek(device, id)],
      }),
      // Two devices may import the same workout.
      ...(name === 'diaryActivities' && { health_source_id: this.pick([null, null, 'a', 'b']) }),
      // All on one day, of which there is one check-in.
      ...(name === 'diaryEntries' && this.marks.size % 2 === 0 && { entry_type: 'daily_check_in' }),
      // Typed by hand: what a phone imports gives way to others' edits.
      ...(kindOf(name).consent && { source: 'manual', health_source_id: null }),
      // Without the health consent a typed weight stays on its device, and devices differ.
      ...(name === 'athletes' && { weight: null }),
      // An import gives way to what was edited meanwhile.
      ...(kindOf(name).consent && { source: 'manual' }),
      // Of another's illness coaches see and change only the end.
      ...(name === 'athleteAvailabilities' && { state: 'away' }),
      id,
      ...(!links.includes(name) && { [textField(name)]: this.newWord(device, id) }),
      remark: null,
      is_dirty: true,
      synced_at: null,
    });
    if (name === 'shootingSessions')
      await this.saveSession(device, row, [this.newShot(device, id)]);
    else await addRow(device, name, row);
  }

  /** Anew, or in the place of the log that is there; some take theirs back. */
  private async logSession(device: Player): Promise<void> {
    const plans = await this.editableRows(device, 'trainingPlans');
    const session = this.pick(plans.flatMap(plannedSessions)) as PlannedSession | undefined;
    if (!session) return;
    const logs = (await rowsOf(device, 'planCompletions')) as readonly PlanCompletion[];
    const shown = logs.find((log) => log.planned_session_id === session.id) ?? null;
    if (shown && this.random() < 0.2) {
      for (const mark of marksOf(shown)) this.givenUp.add(mark);
      await device.clearPlanCompletion(session.id);
      return;
    }
    this.edits += 1;
    const word = `w${this.edits}`;
    const { completion } = await device.recordPlanCompletion({
      session,
      shown,
      athleteId: '',
      completedDate: '2026-02-01',
      fallbackTitle: '',
      input: {
        status: this.pick(['completed', 'partial', 'skipped'] as const),
        notes: `${shown?.notes ?? ''} ${word}`,
        diary_entry_id: shown?.diary_entry_id,
      },
    });
    this.mark(device, word, completion.id);
  }

  /** Null when there is nothing that such a record could belong to. */
  private async pickParents(device: Player, name: RecordCollection): Promise<Data | null> {
    const starter = name === 'shootingSessions' && this.pick(await this.starters(device));
    if (starter && this.random() < 0.5) return { ...starter, equipment_id: null };
    const links: Data = {};
    // The screens offer an entry only its own athlete's sessions, and a reading only her cycles.
    let athleteId: string | null | undefined;
    const isOfAthlete = (row: Row) => !athleteId || !row.athlete_id || row.athlete_id === athleteId;
    for (const { field, type, isOptional } of kindOf(name).parents) {
      const rows = await this.editableRows(device, collectionOf(type));
      const parent = this.pick(rows.filter(isOfAthlete));
      if (!parent && !isOptional) return null;
      athleteId ??= type === 'athlete' ? parent?.id : parent?.athlete_id;
      // Else half of the athletes would be guests.
      if (field !== 'guest_event_id') links[field] = parent?.id ?? null;
    }
    return links;
  }

  /** The form of a day that has its record already would edit that one. */
  private async freeDay(device: Player, name: RecordCollection, { athlete_id }: Data) {
    const field = name === 'femaleCycles' ? 'start_date' : 'date';
    if (field === 'date' && !kindOf(name).isOneADay) return undefined;
    const taken = (await rowsOf(device, name)).filter((row) => row.athlete_id === athlete_id);
    const days = Array.from(
      { length: 28 },
      (_, day) => `2026-02-${String(day + 1).padStart(2, '0')}`,
    );
    const free = days.filter((date) => !taken.some((row) => (row as Data & Row)[field] === date));
    return { [field]: this.pick(free) };
  }

  private newShot = (device: Player, sessionId: string) =>
    makeShot({
      id: this.newPart(device, sessionId),
      shooting_session_id: sessionId,
      is_dirty: undefined,
    });

  private newPlannedSession = (device: Player, planId: string) =>
    makePlannedSession({ id: this.newPart(device, planId), is_dirty: true, synced_at: null });

  private newWeek(device: Player, planId: string): Week {
    const plannedSessions = [this.newPlannedSession(device, planId)];
    const id = this.newPart(device, planId);
    return makeTrainingWeek({ id, plannedSessions, is_dirty: true, synced_at: null });
  }

  private async edit(device: Player): Promise<void> {
    const name = this.pick(recordCollections);
    const row = this.pick(await this.editableRows(device, name));
    if (!row || links.includes(name)) return;
    if (name === 'trainingPlans' && (row.user_id !== device.user.id || this.random() < 0.1)) {
      this.edits += 1;
      const status = this.pick(['active', 'paused', 'archived']);
      return updateRow(device, name, row, { status });
    }
    const isOld = name === 'shootingSessions' && this.hasOldApp(device);
    const field = hasRemark(name) && !isOld && this.random() < 0.5 ? 'remark' : textField(name);
    const word = this.newWord(device, row.id);
    if (field === 'remark') this.remarks.add(word);
    const changes = { [field]: `${row[field] ?? ''} ${word}` };
    if (name === 'shootingSessions') await this.editShots(device, row, changes);
    else if (name === 'trainingPlans') {
      await updateRow(device, name, row, { ...changes, weeks: this.editWeeks(device, row) });
    } else if (name === 'diaryEntries' && this.random() < 0.7)
      await this.saveEntry(device, row, changes);
    else await updateRow(device, name, row, changes);
    await this.keepInForm(device, name, row, changes);
  }

  /** A synchronisation may have taken the record away before the edit was written: its form keeps the words. */
  private async keepInForm(device: Player, name: RecordCollection, row: Row, changes: object) {
    if ((await rowsOf(device, name)).some(({ id }) => id === row.id)) return;
    const written = new Set([...(await this.unsentMarks(device)), ...(await keptMarks(device))]);
    const before = marksOf(row);
    for (const mark of marksOf(changes)) {
      if (!before.has(mark) && !written.has(mark)) this.givenUp.add(mark);
    }
  }

  /** As the form does it, on the server first. */
  private async saveEntry(device: Player, row: Row, changes: object): Promise<void> {
    const edit = { id: row.id, userId: device.user.id, shown: row, changes };
    try {
      await device.saveEntry(edit as object as EntryEdit);
    } catch (error) {
      if (!isApiError(error) && (error as Error).message !== new RecordGone().message) throw error;
      // The form keeps what the server refuses.
      for (const mark of marksOf(changes)) if (!marksOf(row).has(mark)) this.givenUp.add(mark);
    }
  }

  /** Older apps don't tell what they have changed in a shooting. */
  private hasOldApp = (device: Player) => this.devices.indexOf(device) === 2;

  private async editShots(device: Player, row: Row, changes: object): Promise<void> {
    const shots = await device.storage.getShotsForSession(row.id);
    const removed = this.random() < 0.2 ? this.pick(shots) : undefined;
    const added = this.random() < 0.3 ? [this.newShot(device, row.id)] : [];
    if (removed) this.removeParts(row.id, removed.id);
    const kept = shots.map((shot) => (shot === removed ? { ...shot, deleted: true } : shot));
    const shown = this.hasOldApp(device) ? undefined : { session: row, shots };
    await this.saveSession(device, { ...row, ...changes }, [...kept, ...added], shown);
  }

  private saveSession(
    { storage }: Player,
    session: Row,
    shots: readonly Shot[],
    shown?: { session: Row; shots: readonly Shot[] },
  ) {
    const { revision = 0 } = session;
    return storage.addShootingSession(
      { ...makeShootingSession(session as object), revision },
      shots,
      shown as ShownSession | undefined,
    );
  }

  private editWeeks(device: Player, { id, weeks = [] }: Row): Week[] {
    const chance = this.random();
    const chosen = this.pick(weeks);
    if (chance < 0.2 || !chosen) return [...weeks, this.newWeek(device, id)];
    if (chance < 0.3) {
      this.removeParts(id, ...partsOf({ weeks: [chosen] }));
      return weeks.filter((week) => week !== chosen);
    }
    const { plannedSessions = [] } = chosen;
    if (chance > 0.6) {
      const moved = chance > 0.8 ? this.pick(plannedSessions) : undefined;
      return moved ? withMoved(weeks, moved, this.pick(weeks)) : weeks;
    }
    const removed = chance < 0.4 ? this.pick(plannedSessions) : undefined;
    if (removed) this.removeParts(id, removed.id);
    const sessions = removed
      ? plannedSessions.filter((session) => session !== removed)
      : [...plannedSessions, this.newPlannedSession(device, id)];
    return weeks.map((week) => (week === chosen ? { ...week, plannedSessions: sessions } : week));
  }

  private removeParts(recordId: string, ...ids: string[]): void {
    for (const id of ids) {
      this.removedParts.set(id, recordId);
      this.givenUp.add(id);
    }
  }

  private async remove(device: Player): Promise<void> {
    // Whoever is taken off a start list may be shooting just then.
    const name = this.random() < 0.3 ? 'eventAthletes' : this.pick(recordCollections);
    const row = this.pick(await this.editableRows(device, name));
    if (!row) return;
    // What hangs on the record and was never sent goes with it.
    const before = [...(await this.unsentMarks(device)), ...(await marksOn(device))];
    await device.storage.deleteRecord(name, row.id);
    // An edit goes along with the end of a share, and nobody hears whether it was still taken.
    const last = (await device.pending()).find(({ id }) => id === row.id)?.data;
    const after = new Set([...(await this.unsentMarks(device)), ...(await marksOn(device))]);
    for (const mark of marksOf(last)) after.delete(mark);
    for (const mark of [...marksOf(row), ...before]) if (!after.has(mark)) this.givenUp.add(mark);
  }

  private async unsentMarks(device: Player): Promise<Set<string>> {
    return new Set((await device.pending()).flatMap(({ data }) => [...marksOf(data)]));
  }

  private async synchronise(device: Player): Promise<void> {
    const { faults, syncConfig } = device;
    const chance = this.random();
    if (chance < 0.15) faults.losesAnswerTo = () => this.random() < 0.5;
    else if (chance < 0.35) {
      // The phone goes into a tunnel.
      let answers = Math.floor(this.random() * 8);
      faults.losesAnswerTo = () => --answers < 0;
    }
    if (chance > 0.9) Object.assign(syncConfig, { syncTimeoutMs: 20 });
    const run = device.syncManager.forceSync();
    this.running.add(run);
    // The user goes on meanwhile.
    while (this.random() < 0.5) await this.edit(device);
    const { conflicts } = await run;
    this.running.delete(run);
    faults.losesAnswerTo = null;
    Object.assign(syncConfig, { syncTimeoutMs: 30_000 });
    for (const conflict of conflicts) await this.decide(device, conflict);
  }

  /** Nobody decides about these: the change is over, and its texts stay to be read. */
  private hearRefusals(device: Player): void {
    const { http } = device;
    const { send } = http;
    http.send = async (url, request) => {
      const answer = await send(url, request);
      if (!url.endsWith('/sync') || !answer.ok) return answer;
      const { conflicts = [] }: { conflicts?: SyncConflict[] } = await answer.clone().json();
      for (const { id, reason, local } of conflicts) {
        if (openReasons.includes(reason)) continue;
        device.refused.add(id);
        // Shots that were new go on in a session of the device alone, named after the first of them.
        for (const shot of idsOf(local?.shots)) device.refused.add(shot);
        this.forgetRemovals(id);
      }
      return answer;
    };
  }

  /** Somebody else's version stands now, with all that it had. */
  private forgetRemovals(id: string): void {
    for (const [part, recordId] of this.removedParts) {
      if (recordId === id) this.removedParts.delete(part);
    }
  }

  private async decide(device: Player, conflict: SyncConflict): Promise<void> {
    const { type, id, reason, fields, local, server } = conflict;
    if (reason === 'deleted') return this.decideAboutDeleted(device, conflict);
    if (reason !== 'modified_on_server') return;
    // With what was written since.
    const waiting = (await device.pending()).find((each) => each.type === type && each.id === id);
    // Of the other fields nothing is at stake.
    const marksIn = (record: object | undefined) => {
      const isAsked = ([field]: [string, unknown]) => !fields || fields.includes(field);
      return marksOf(Object.fromEntries(Object.entries(record ?? {}).filter(isAsked)));
    };
    const mine = new Set([...marksIn(local), ...marksIn(waiting?.data)]);
    const theirs = marksIn(server);
    this.conflicts += 1;
    if ([...theirs].every((mark) => mine.has(mark)) && !local?.deleted) this.falseConflicts += 1;
    const both = canKeepBoth(conflict) ? (['keep_both'] as const) : [];
    const strategy = this.pick(['keep_local', 'keep_server', ...both] as const);
    const { success } = await device.syncService.resolveConflict(conflict, strategy);
    if (!success) return;
    this.forgetRemovals(id);
    if (strategy === 'keep_both') {
      for (const mark of [...mine, ...theirs]) this.copied.add(mark);
      // In the copy the others' weeks, sessions and shots have ids of their own.
      for (const mark of theirs)
        if (mark.startsWith('p') && !mine.has(mark)) this.givenUp.add(mark);
      return;
    }
    const [kept, dropped] = strategy === 'keep_local' ? [mine, theirs] : [theirs, mine];
    for (const mark of dropped) {
      if (!kept.has(mark) || local?.deleted || server?.deleted_at) this.givenUp.add(mark);
    }
  }

  /** What is kept goes on in new records, also with what others had removed before. */
  private async decideAboutDeleted(device: Player, conflict: SyncConflict): Promise<void> {
    const before = await this.unsentMarks(device);
    const strategy = this.pick(['keep_local', 'keep_server'] as const);
    await device.syncService.resolveConflict(conflict, strategy);
    const after = await this.unsentMarks(device);
    for (const mark of after) {
      this.copied.add(mark);
      this.removedParts.delete(mark);
    }
    for (const mark of before) {
      // The weeks and sessions of a plan made anew have other ids.
      const isGone = strategy === 'keep_server' || mark.startsWith('p');
      if (isGone && !after.has(mark)) this.givenUp.add(mark);
    }
  }

  private async signIn(device: Player): Promise<void> {
    // All devices of all seeds come from one address.
    await this.servers[0]!.database.deleteFrom('request_limits').execute();
    await device.signIn(device.user.email);
    device.state.setConsentSettings(await device.apiClient.getConsentStatus());
  }

  /** What has not reached the server goes with a sign-out, so nobody signs out before it has. */
  private async signOutAndIn(device: Player): Promise<void> {
    const { success } = await device.syncManager.forceSync();
    if (!success || (await device.pending()).length > 0) return;
    // The question names what the server has refused.
    for (const mark of await keptMarks(device)) device.read.add(mark);
    await device.authService.logout();
    device.refused.clear();
    await this.signIn(device);
    await this.synchronise(device);
  }

  private async changeShare(): Promise<void> {
    const { database } = this.servers[0]!;
    const owner = this.pick(this.devices).user;
    const other = this.devices.find(({ user }) => user !== owner)!.user;
    const items = await database
      .selectFrom('records')
      .select(['id', 'type'])
      .where('owner_id', '=', owner.id)
      .where('type', 'in', ['athlete', 'event', 'team', 'equipment'])
      .where('deleted_at', 'is', null)
      .orderBy('id')
      .execute();
    const item = this.pick(items);
    if (!item) return;
    const { numDeletedRows } = await database
      .deleteFrom('shares')
      .where('item_id', '=', item.id)
      .executeTakeFirst();
    if (numDeletedRows > 0 && this.random() < 0.5) return;
    const permission = this.pick(['edit', 'edit', 'view'] as const);
    await shareItem(this.servers[0]!, item.type, item.id, other, permission);
  }

  /** The other user is one of the athletes, until one of the two ends it. */
  private async changeConnection(): Promise<void> {
    const { database } = this.servers[0]!;
    const device = this.pick(this.devices);
    const other = this.devices.find(({ user }) => user !== device.user)!.user;
    const connection = await database
      .selectFrom('connections')
      .select('id')
      .where('user_id', 'in', [device.user.id, other.id])
      .where('status', '=', 'accepted')
      .executeTakeFirst();
    if (connection) {
      await device.apiClient.revokeAthleteConnection(connection.id);
      return;
    }
    const athletes = await this.editableRows(device, 'athletes');
    const athlete = this.pick(athletes.filter(({ user_id }) => user_id === device.user.id));
    if (athlete) await connectAthlete(this.servers[0]!, athlete.id, other);
  }

  private async changeConsent(device: Player): Promise<void> {
    const status = await device.apiClient.getConsentStatus();
    if (!status.consents.health_data?.granted) {
      await device.giveConsents([{ type: 'health_data' }]);
      return;
    }
    // It takes along what waits, and what was refused.
    const before = [...(await this.unsentMarks(device)), ...(await keptMarks(device))];
    // Nobody else may have what the server has lost.
    const marksHere = async () => (this.backup ? [...(await marksOn(device))] : []);
    before.push(...(await marksHere()));
    await device.withdrawConsent('health_data', '');
    const after = new Set([...(await this.unsentMarks(device)), ...(await marksHere())]);
    for (const mark of before) if (!after.has(mark)) this.givenUp.add(mark);
  }

  private async changeRestriction({ apiClient }: Player): Promise<void> {
    const { is_restricted } = await apiClient.getRestrictionStatus();
    if (is_restricted) await apiClient.liftRestriction();
    else await apiClient.restrictProcessing(['health_sync']);
  }

  /** What was shared since the copy, once the owners' devices have brought it back. */
  private async shareAgain(): Promise<void> {
    const { database } = this.servers[0]!;
    await this.untilQuiet(2);
    for (const share of this.lostAccess.shares) {
      const { item_id, user_id } = share;
      await database
        .deleteFrom('shares')
        .where('item_id', '=', item_id)
        .where('user_id', '=', user_id)
        .execute();
      await database.insertInto('shares').values(share).execute();
    }
    const present = await connectionsOf(this.servers[0]!);
    for (const [athleteId, lost] of this.lostAccess.connections) {
      // Those that somebody has changed since then stand.
      const copied = this.copiedConnections.get(athleteId);
      if (!isDeepStrictEqual(present.get(athleteId), copied)) continue;
      await inTransaction(database, async (transaction) => {
        const { time } = await raiseClock(transaction);
        await transaction.deleteFrom('connections').where('athlete_id', '=', athleteId).execute();
        await transaction.insertInto('connections').values(lost).execute();
        // With each agreement, and with its end, the profile goes out once more.
        await transaction
          .updateTable('records')
          .set({ changed_at: time })
          .where('type', '=', 'athlete')
          .where('id', '=', athleteId)
          .execute();
      });
    }
    await this.untilQuiet(2);
    // A week later nothing waits for them any more.
    for (const { storage } of this.devices) {
      await storage.change(async (draft) => draft.set('@kestrova:loss_noticed_at', undefined));
    }
  }

  private async settle(): Promise<void> {
    // Else changes would wait for ever.
    for (const device of this.devices) {
      await device.giveConsents([{ type: 'health_data' }]);
      await device.apiClient.liftRestriction();
    }
    if (this.backup) await this.shareAgain();
    await this.untilQuiet(30);
  }

  private async untilQuiet(rounds: number): Promise<void> {
    for (let quietRounds = 0, round = 0; quietRounds < 2 && round < rounds; round++) {
      let isQuiet = true;
      for (const device of this.devices) {
        const { success, conflicts } = await device.syncManager.forceSync();
        for (const conflict of conflicts) await this.decide(device, conflict);
        if (!success || conflicts.length > 0 || (await device.pending()).length > 0)
          isQuiet = false;
      }
      quietRounds = isQuiet ? quietRounds + 1 : 0;
    }
  }

  private async judge(): Promise<Omit<Outcome, 'damage'>> {
    const stored = await this.servers[0]!.database.selectFrom('records')
      .select(['id', 'type', 'athlete_id', 'deleted_at', 'data'])
      .where('owner_id', 'in', [...new Set(this.devices.map(({ user }) => user.id))])
      .execute();
    // Whatever the server had taken was there for whoever deleted it.
    const deleted = new Set(
      stored.flatMap(({ data, deleted_at }) => (deleted_at ? [...marksOf(JSON.parse(data))] : [])),
    );
    // With a withdrawn consent goes all that was kept under it.
    const isConsented = (type: string) => kindOfType.get(type)?.consent !== undefined;
    const erased = new Set(
      stored.flatMap(({ id, type, data }) => (data === erasedData && isConsented(type) ? id : [])),
    );
    const kept = new Map<Player, Set<string>>();
    for (const device of this.devices) kept.set(device, await keptMarks(device));
    const present = new Map<string, string>();
    const doubledRecords: string[] = [];
    const logged = new Set<string>();
    for (const { id, data } of stored.filter(({ deleted_at }) => !deleted_at)) {
      const record = JSON.parse(data);
      const parts = partsOf(record);
      if (new Set(parts).size < parts.length) doubledRecords.push(`a part of ${id}`);
      const { planned_session_id: session } = record;
      if (logged.has(session)) doubledRecords.push(`the log of ${session}`);
      if (session) logged.add(session);
      for (const mark of marksOf(record)) {
        if (present.has(mark) && !this.copied.has(mark))
          doubledRecords.push(`${present.get(mark)} and ${id}`);
        present.set(mark, id);
      }
    }
    const isKept = (mark: string, { id, writer }: Mark): boolean => {
      if (!this.backup) return kept.get(writer)!.has(mark);
      // The writer's device may have lost sight of the record before the loss, and only the user's other one has it.
      const own = this.devices.filter(({ user }) => user === writer.user);
      // Of a record that is lost with its athlete the app keeps the fields that it knows.
      const isLost = ({ state }: Player) => state.refusedChanges.some((each) => each.id === id);
      return own.some(
        (device) => kept.get(device)!.has(mark) || (this.remarks.has(mark) && isLost(device)),
      );
    };
    const lostEdits = [...this.marks].filter(
      ([mark, written]) =>
        !present.has(mark) &&
        !erased.has(written.id) &&
        !this.givenUp.has(mark) &&
        !deleted.has(mark) &&
        !written.writer.read.has(mark) &&
        !isKept(mark, written),
    );
    return {
      edits: this.edits,
      lostEdits: lostEdits.map(([mark, { id }]) => `${mark} of ${id}`),
      returnedParts: [...this.removedParts.keys()].filter((part) => present.has(part)),
      doubledRecords,
      falseConflicts: this.falseConflicts,
      conflicts: this.conflicts,
      differences: await this.compareWithNewDevices(),
    };
  }

  private async compareWithNewDevices(): Promise<string[]> {
    const differences: string[] = [];
    for (const user of new Set(this.devices.map((device) => device.user))) {
      const fresh = this.openPlayer(user, this.servers[0]!);
      await this.signIn(fresh);
      await fresh.syncManager.forceSync();
      const expected = await contentsOf(fresh);
      for (const device of this.devices) {
        if (device.user !== user) continue;
        for (const [place, lines] of await contentsOf(device)) {
          const others = expected.get(place)!;
          for (const id of new Set([...lines.keys(), ...others.keys()])) {
            const [line, other] = [lines.get(id), others.get(id)];
            if (line === other || (!other && device.refused.has(id))) continue;
            differences.push(
              `device ${this.devices.indexOf(device)}, ${place}: ${line} | ${other}`,
            );
          }
        }
      }
    }
    return differences;
  }
}

async function connectionsOf({ database }: Server): Promise<Connections> {
  const rows = await database.selectFrom('connections').selectAll().orderBy('id').execute();
  return Map.groupBy(rows, ({ athlete_id }) => athlete_id);
}

async function marksOn(device: Device): Promise<Set<string>> {
  const lists = await Promise.all(recordCollections.map((name) => rowsOf(device, name)));
  const marks = lists.flat().flatMap((row) => [...marksOf(row)]);
  return new Set([...marks, ...idsOf(await device.storage.getShots())]);
}

/** What the server has refused for good, and the device keeps. */
async function keptMarks(device: Device): Promise<Set<string>> {
  const texts = device.state.refusedChanges.map(({ data }) => data);
  // Shots are kept in a session of the device alone.
  const shootings = await rowsOf(device, 'shootingSessions');
  const marks = [...texts, ...shootings].flatMap((record) => [...marksOf(record)]);
  return new Set([...marks, ...idsOf(await device.storage.getShots())]);
}

/** As when a session is dragged to another week. */
function withMoved(weeks: readonly Week[], moved: { id: string }, target: Week): Week[] {
  const session = { ...moved, training_week_id: target.id, is_dirty: true };
  return weeks.map((week) => {
    const others = (week.plannedSessions ?? []).filter(({ id }) => id !== moved.id);
    return { ...week, plannedSessions: week === target ? [...others, session] : others };
  });
}

const plannedSessions = ({ weeks = [] }: Row) =>
  weeks.flatMap(({ plannedSessions = [] }) => plannedSessions);

/**
 * Each device stamps its copies, and what was removed is told to the server alone; the activities of an entry are
 * compared in their own list.
 */
const ignoredFields = [
  'is_dirty',
  'synced_at',
  'updated_at',
  'created_at',
  'revision',
  'activities',
  'removed_shots',
];

/** A record as a text that is the same wherever its contents are. */
function textOf(row: object): string {
  return JSON.stringify(row, (field, value) => {
    if (ignoredFields.includes(field) || value === null || value === false) return undefined;
    if (typeof value !== 'object') return value;
    if (Array.isArray(value)) return value.map(textOf).sort();
    return Object.fromEntries(Object.entries(value).sort(([a], [b]) => (a < b ? -1 : 1)));
  });
}

/** What the device has stored and what it shows: by list and id the records with their shots. */
async function contentsOf(device: Device): Promise<Map<string, Map<string, string>>> {
  const contents = new Map<string, Map<string, string>>();
  const add = (place: string, rows: readonly Row[], shots: readonly Shot[]) => {
    const texts = rows.map((row) => {
      const own = shots.filter((shot) => shot.shooting_session_id === row.id);
      return [row.id, textOf({ ...row, ...(own.length > 0 && { shots: own }) })] as const;
    });
    contents.set(place, new Map(texts));
  };
  const shots = await device.storage.getShots();
  for (const name of recordCollections) {
    add(`stored ${name}`, await rowsOf(device, name), shots);
    add(`shown ${name}`, shownRows(device, name), device.state.shots);
  }
  return contents;
}
