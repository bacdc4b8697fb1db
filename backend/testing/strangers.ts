import { randomUUID } from 'node:crypto';
import type { DeletionPreview } from '@/features/account/model/deletionPreview';
import { type RecordKind, recordKinds } from '@/shared/recordKinds';
import type { Server } from '../createServer';
import { allKinds, type Kind, oneOfEachKind } from './oneOfEachKind';
import { connectAthlete, shareItem } from './sharing';
import { createUser, password, type Row, signIn } from './signIn';

interface Stranger {
  id: string;
  email: string;
  device: Awaited<ReturnType<typeof signIn>>;
}

/** How `RandomEdits` decides. */
export interface Chance {
  random: () => number;
  pick: <Item>(items: readonly Item[]) => Item;
}

type Ref = Pick<Row, 'id'> & { type: string };

const kinds: readonly RecordKind[] = Object.values(recordKinds);
const rootKinds = ['athletes', 'events', 'teams', 'equipment'] as const;
const rootTypes = rootKinds.map((name) => recordKinds[name].type);

const sampleOf = (kind: Kind): object => (kind === 'cycleSettings' ? {} : oneOfEachKind[kind]);

/** What takes an id in its address. */
const routes: readonly [route: (id: string) => string, body?: object][] = [
  [(id) => `DELETE /diary-entries/${id}`],
  [(id) => `DELETE /training-plans/${id}`],
  [(id) => `DELETE /diary-templates/${id}`],
  [(id) => `DELETE /session-library/${id}`],
  [(id) => `DELETE /diary-comments/${id}`],
  [(id) => `DELETE /my-connections/${id}`],
  [(id) => `DELETE /teams/${id}/detach`],
  [(id) => `POST /athletes/${id}/promote`],
  [(id) => `PUT /athletes/${id}/set-my-athlete`],
  [(id) => `POST /diary-entries/${id}/comments`, { body: 'Who are you?' }],
  [() => 'DELETE /diary-entries/bulk'],
];

/**
 * Users who speak the API without the app and choose ids: those of other people's records, of every kind. They share
 * with one another, hand athletes over and delete their accounts.
 */
export class Strangers {
  private count = 0;

  private constructor(
    private readonly server: Server,
    private readonly chance: Chance,
    private readonly name: string,
    /** Has one record of each kind, and does nothing. */
    private readonly bystander: Stranger,
    private readonly strangers: Stranger[],
    private before: string,
  ) {}

  static async begin(server: Server, chance: Chance, name: string): Promise<Strangers> {
    const bystander = await openAccount(server, 'Ida');
    const strangers = [await openAccount(server, 'Marek'), await openAccount(server, 'Olga')];
    const all = new Strangers(server, chance, name, bystander, strangers, '');
    await bystander.device.sync(recordsOf(name));
    for (const stranger of strangers) await all.showTo(stranger);
    all.before = await all.readBystander();
    return all;
  }

  async act(): Promise<void> {
    const { random, pick } = this.chance;
    const stranger = pick(this.strangers);
    const chance = random();
    if (chance < 0.6) await this.send(stranger);
    else if (chance < 0.7) await this.call(stranger);
    else if (chance < 0.78) await this.decide(stranger);
    else if (chance < 0.92) await this.share(stranger);
    else if (chance < 0.95) await this.withdrawConsent(stranger);
    else await this.leave(stranger);
  }

  /** What is not as it was, of the bystander's records and of what she sees. */
  async damage(): Promise<string[]> {
    const [before, after] = [this.before, await this.readBystander()].map((text) =>
      text.split('\n'),
    );
    return [
      ...before!.filter((line) => !after!.includes(line)).map((line) => `was ${line}`),
      ...after!.filter((line) => !before!.includes(line)).map((line) => `is ${line}`),
    ];
  }

  private async readBystander(): Promise<string> {
    const { id, device } = this.bystander;
    const stored = await this.server.database
      .selectFrom('records')
      .selectAll()
      .where('owner_id', '=', id)
      .orderBy('type')
      .execute();
    device.forget();
    const { changes } = await device.sync();
    // Whoever sees her athlete may enter her in an event of his own, which she then sees.
    const derived = (changes.events ?? []).filter(({ is_derived }) => is_derived);
    const isDerived = (id: unknown) => derived.some((event) => event.id === id);
    const seen = kinds.flatMap(({ list }) =>
      (changes[list] ?? [])
        .filter(({ id, event_id }) => !isDerived(list === 'events' ? id : event_id))
        .map((row) => ({ list, ...row })),
    );
    // What a stranger failed to delete goes out once more as it is: no harm lies in the time of that.
    const untimed = { changed_at: undefined, synced_at: undefined };
    return [...stored, ...seen].map((row) => JSON.stringify({ ...row, ...untimed })).join('\n');
  }

  /** Whoever may look still changes nothing. */
  private async showTo(stranger: Stranger): Promise<void> {
    for (const type of ['team', 'event']) {
      await shareItem(this.server, type, idOf(this.name, type), stranger);
    }
  }

  /** Of all that is in the database, the stranger's own left out. */
  private othersRecords({ id }: Stranger): Promise<Ref[]> {
    return this.server.database
      .selectFrom('records')
      .select(['id', 'type'])
      .where('owner_id', '!=', id)
      .orderBy('id')
      .orderBy('type')
      .execute();
  }

  private ownRoots({ id }: Stranger): Promise<Ref[]> {
    return this.server.database
      .selectFrom('records')
      .select(['id', 'type'])
      .where('owner_id', '=', id)
      .where('type', 'in', rootTypes)
      .where('deleted_at', 'is', null)
      .orderBy('id')
      .execute();
  }

  private async send(stranger: Stranger): Promise<void> {
    const { random, pick } = this.chance;
    const others = await this.othersRecords(stranger);
    const own = await this.ownRoots(stranger);
    const idFor = (type: string) => {
      const fitting = (random() < 0.7 ? own : others).filter((ref) => ref.type === type);
      return pick(fitting)?.id ?? pick(others).id;
    };
    const changes: Record<string, Row[]> = {};
    for (let count = 0; count < 3; count++) {
      const name = pick<Kind>(random() < 0.5 ? allKinds : rootKinds);
      const kind: RecordKind = recordKinds[name];
      this.count += 1;
      const isNew = random() < 0.3;
      const isDelete = !isNew && random() < 0.3;
      const links = kind.parents.map(({ field, type }) => [field, idFor(type)]);
      const chosen = {
        ...sampleOf(name),
        ...Object.fromEntries(links),
        guest_event_id: null,
        id: isNew ? `s${this.count}-${this.name}` : pick(others).id,
        revision: pick([undefined, 0, 1_000_000, 2_000_000_000]),
        ...(isDelete ? { deleted: true } : partsOf(name, () => pick(others).id)),
      };
      changes[kind.list] = [...(changes[kind.list] ?? []), chosen];
    }
    await stranger.device.sync(changes);
  }

  private async call({ device, id }: Stranger): Promise<void> {
    const { pick } = this.chance;
    const others = await this.othersRecords({ id } as Stranger);
    const [route, body = { ids: [pick(others).id] }] = pick(routes);
    await device.call(route(pick(others).id), body);
  }

  /** As if the server had asked. */
  private async decide(stranger: Stranger): Promise<void> {
    const { pick } = this.chance;
    const { id, type } = pick(await this.othersRecords(stranger));
    await stranger.device.call('POST /sync/resolve-conflict', {
      request_id: randomUUID(),
      type: pick([type, ...rootTypes]),
      id,
      resolution: pick(['keep_local', 'keep_both']),
      local_data: pick([null, { id, name: 'Mine', deleted: true }]),
    });
  }

  private async share(stranger: Stranger): Promise<void> {
    const { random, pick } = this.chance;
    const item = pick(await this.ownRoots(stranger));
    const other = this.strangers.find((each) => each !== stranger)!;
    if (!item) return;
    const { database } = this.server;
    const ofItem = database.deleteFrom('shares').where('item_id', '=', item.id);
    await ofItem.where('item_type', '=', item.type).execute();
    if (random() < 0.3) return;
    const connection = await database
      .selectFrom('connections')
      .select('id')
      .where('athlete_id', '=', item.id)
      .executeTakeFirst();
    if (item.type === 'athlete' && !connection && random() < 0.5) {
      await connectAthlete(this.server, item.id, other);
    } else await shareItem(this.server, item.type, item.id, other, pick(['edit', 'view']));
  }

  private async withdrawConsent({ device }: Stranger): Promise<void> {
    const source = { source: 'app', app_version: '1.0.0' };
    const consent_type = this.chance.pick(['health_data', 'cycle_data']);
    const withdrawal = { consent_type, confirm_data_deletion: true, ...source };
    await device.call('POST /consent/withdraw', withdrawal);
    await device.call('POST /consent/grant', { consents: [{ type: consent_type }], ...source });
  }

  /** Somebody else keeps the athletes who can stay; another stranger comes. */
  private async leave(stranger: Stranger): Promise<void> {
    const { device } = stranger;
    const preview = await device.call('GET /auth/account/deletion-preview');
    const { needs_selection } = preview.body as DeletionPreview;
    const ownership_transfers = needs_selection.map(({ id, shared_with }) => ({
      athlete_id: id,
      new_owner_id: this.chance.pick(shared_with!).user_id,
    }));
    const deletion = { password, confirm_deletion: true, ownership_transfers };
    const { status, body } = await device.call('DELETE /auth/account', deletion);
    if (status !== 200) throw new Error(`${status}: ${JSON.stringify(body)}`);
    const next = await openAccount(this.server, 'Marek');
    this.strangers.splice(this.strangers.indexOf(stranger), 1, next);
    await this.showTo(next);
  }
}

async function openAccount(server: Server, name: string): Promise<Stranger> {
  const user = await createUser(server, name);
  await server.database.deleteFrom('request_limits').execute();
  return { ...user, device: await signIn(server, user) };
}

const idOf = (name: string, type: string) => `${type}-${name}`;

/** The rows inside such a record. */
function partsOf(kind: Kind, newId: (type: string) => string): object {
  if (kind === 'shootingSessions') return { shots: [{ id: newId('shot') }] };
  if (kind !== 'trainingPlans') return {};
  const planned_sessions = [{ id: newId('planned_session') }];
  return { weeks: [{ id: newId('week'), planned_sessions }] };
}

/** One of each kind, with ids that tell which. */
function recordsOf(name: string): Record<string, Row[]> {
  return Object.fromEntries(
    allKinds.map((kind) => {
      const { list, type, parents }: RecordKind = recordKinds[kind];
      const links = parents.map((parent) => [parent.field, idOf(name, parent.type)]);
      const row = {
        ...sampleOf(kind),
        ...Object.fromEntries(links),
        ...(type === 'athlete' && { guest_event_id: null }),
        ...partsOf(kind, (part) => idOf(name, part)),
        id: idOf(name, type),
      };
      return [list, [row]];
    }),
  );
}
