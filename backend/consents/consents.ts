import { randomUUID } from 'node:crypto';
import {
  ALL_CONSENT_TYPES,
  type ConsentRecord,
  type ConsentSettings,
  type ConsentType,
  INITIAL_CONSENT_RECORD,
} from '@/features/account/model/consents';
import type { Database } from '../database/openDatabase';

/**
 * The policies in force: whoever agreed to another version is asked again. One that is missing has
 * never changed.
 */
export type PolicyVersions = Partial<Record<ConsentType, string>>;

/** What the history keeps besides the change itself. */
interface ChangeDetails {
  time?: string;
  source?: string;
  app_version?: string;
}

const versionOf = (policies: PolicyVersions, type: ConsentType) =>
  policies[type] ?? INITIAL_CONSENT_RECORD.current_version;

export async function grantConsents(
  database: Database,
  userId: string,
  types: readonly ConsentType[],
  policies: PolicyVersions,
  details: ChangeDetails = {},
): Promise<void> {
  for (const type of new Set(types)) {
    const policy_version = versionOf(policies, type);
    const known = await findConsent(database, userId, type);
    const isGranted = known?.is_granted === 1;
    if (isGranted && known.policy_version === policy_version) continue;
    const action = isGranted ? 'updated' : 'granted';
    const time = await noteChange(database, userId, type, action, policy_version, details);
    const consent = { is_granted: 1, policy_version, consented_at: time };
    await database
      .insertInto('consents')
      .values({ user_id: userId, type, ...consent })
      .onConflict((conflict) => conflict.columns(['user_id', 'type']).doUpdateSet(consent))
      .execute();
  }
}

export async function withdrawConsent(
  database: Database,
  userId: string,
  type: ConsentType,
  details: ChangeDetails,
): Promise<void> {
  const known = await findConsent(database, userId, type);
  if (known?.is_granted !== 1) return;
  await noteChange(database, userId, type, 'withdrawn', known.policy_version, details);
  await database
    .updateTable('consents')
    .set({ is_granted: 0 })
    .where('user_id', '=', userId)
    .where('type', '=', type)
    .execute();
}

function findConsent(database: Database, userId: string, type: ConsentType) {
  return database
    .selectFrom('consents')
    .selectAll()
    .where('user_id', '=', userId)
    .where('type', '=', type)
    .executeTakeFirst();
}

/** Gives the time of the change. */
async function noteChange(
  database: Database,
  user_id: string,
  consent_type: ConsentType,
  action: 'granted' | 'updated' | 'withdrawn',
  policy_version: string,
  { time = new Date().toISOString(), ...request }: ChangeDetails,
): Promise<string> {
  const change = { id: randomUUID(), user_id, consent_type, action, policy_version };
  await database
    .insertInto('consent_changes')
    .values({ ...change, source: null, app_version: null, ...request, created_at: time })
    .execute();
  return time;
}

export async function consentStatus(
  database: Database,
  userId: string,
  policies: PolicyVersions,
): Promise<ConsentSettings> {
  const rows = await database
    .selectFrom('consents')
    .selectAll()
    .where('user_id', '=', userId)
    .execute();
  const recordOf = (type: ConsentType): ConsentRecord => {
    const row = rows.find((each) => each.type === type);
    const granted = row?.is_granted === 1;
    const current_version = versionOf(policies, type);
    return {
      granted,
      policy_version: row?.policy_version ?? null,
      consented_at: row?.consented_at ?? null,
      current_version,
      requires_update: granted && row.policy_version !== current_version,
    };
  };
  const consents = Object.fromEntries(
    ALL_CONSENT_TYPES.map((type) => [type, recordOf(type)]),
  ) as Record<ConsentType, ConsentRecord>;
  return {
    consents,
    has_required_consents: consents.terms_privacy.granted,
    last_check_at: new Date().toISOString(),
  };
}
