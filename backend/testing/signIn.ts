import { randomUUID } from 'node:crypto';
import type { ConsentType } from '@/features/account/model/consents';
import type { SyncConflict } from '@/shared/syncConflict';
import { createAccount } from '../accounts/users';
import type { Server } from '../createServer';
import { callApi } from './callApi';
import { withRequiredFields } from './requiredFields';

export type Row = Record<string, unknown> & { id: string };
export type Changes = Record<string, Row[]>;

export const password = 'snow and wind';

/** An account, and by its e-mail address any number of devices on it. */
export async function createUser(
  server: Server,
  name: string,
  consents: readonly ConsentType[] = ['terms_privacy', 'health_data', 'cycle_data'],
): Promise<{ id: string; email: string }> {
  const email = `${name.toLowerCase()}-${randomUUID()}@example.org`;
  const preferences = { email_verified: true };
  const id = await createAccount(server.database, { email, name, password, consents, preferences });
  return { id, email };
}

/** A device that speaks the API without the app's client: it sends what it is told to. */
export async function signIn(server: Server, { email }: { email: string }, word = password) {
  const device = { 'X-Device-Id': randomUUID() };
  const login = await callApi(server, 'POST /auth/login', { email, password: word }, device);
  const token: string = login.body.token;
  const headers = { Authorization: `Bearer ${token}` };
  let cursor: string | null = null;

  const call = (route: string, body?: unknown) => callApi(server, route, body, headers);

  /** Keeps the cursor as the app does. */
  async function sync(changes: Changes = {}, request_id: string = randomUUID()) {
    const { status, body } = await call('POST /sync', {
      request_id,
      last_synced_at: cursor,
      changes: withRequiredFields(changes),
    });
    if (status !== 200) throw new Error(`${status}: ${JSON.stringify(body)}`);
    cursor = body.synced_at;
    return {
      conflicts: body.conflicts as SyncConflict[],
      reasons: (body.conflicts as SyncConflict[]).map(({ reason }) => reason),
      changes: body.server_changes as Changes,
    };
  }
  /** The next answer brings everything. */
  function forget() {
    cursor = null;
  }
  return { token, call, sync, forget };
}

/** A coach and somebody else, each with a device. */
export async function signInTwo(server: Server) {
  const [coach, other] = [await createUser(server, 'Jana'), await createUser(server, 'Petr')];
  return {
    coach,
    other,
    phone: await signIn(server, coach),
    laptop: await signIn(server, other),
  };
}
