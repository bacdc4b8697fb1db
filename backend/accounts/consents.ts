import {
  CONSENT_TYPES,
  type ConsentRecord,
  type ConsentSettings,
  type ConsentType,
} from '@/features/account/model/consents';
import type { Database } from '../database/openDatabase';

/** Raised when a policy changes; whoever agreed to an older one is asked again. */
const policyVersions: Record<ConsentType, string> = {
  terms_privacy: '1.0',
  health_data: '1.0',
  cycle_data: '1.0',
  marketing: '1.0',
};

export async function grantConsents(
  database: Database,
  userId: string,
  types: readonly ConsentType[],
): Promise<void> {
  if (types.length === 0) return;
  const consented_at = new Date().toISOString();
  await database
    .insertInto('consents')
    .values(
      types.map((type) => ({
        user_id: userId,
        type,
        is_granted: 1,
        policy_version: policyVersions[type],
        consented_at,
      })),
    )
    .onConflict((conflict) =>
      conflict.columns(['user_id', 'type']).doUpdateSet((excluded) => ({
        is_granted: excluded.ref('excluded.is_granted'),
        policy_version: excluded.ref('excluded.policy_version'),
        consented_at: excluded.ref('excluded.consented_at'),
      })),
    )
    .execute();
}

export async function consentStatus(database: Database, userId: string): Promise<ConsentSettings> {
  const rows = await database
    .selectFrom('consents')
    .selectAll()
    .where('user_id', '=', userId)
    .execute();
  const recordOf = (type: ConsentType): ConsentRecord => {
    const row = rows.find((each) => each.type === type);
    const granted = row?.is_granted === 1;
    return {
      granted,
      policy_version: row?.policy_version ?? null,
      consented_at: row?.consented_at ?? null,
      current_version: policyVersions[type],
      requires_update: granted && row.policy_version !== policyVersions[type],
    };
  };
  const consents = Object.fromEntries(
    CONSENT_TYPES.map((type) => [type, recordOf(type)]),
  ) as Record<ConsentType, ConsentRecord>;
  return {
    consents,
    has_required_consents: consents.terms_privacy.granted,
    last_check_at: new Date().toISOString(),
  };
}
