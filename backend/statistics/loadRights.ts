import type { Transaction } from 'kysely';
import type { Athlete } from '@/features/athletes/model/athlete';
import { normalizeHealthSharingSettings } from '@/features/health/model/healthSharing';
import type { Tables } from '../database/tables';
import { Refusal, type Texts } from '../http/refusal';
import { diaryScope, isTrusted } from '../sync/access';
import { withholdingPurposes } from '../sync/heldBackAthletes';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';

export const notShared: Texts = {
  en: 'These figures aren’t shared with you.',
  cs: 'Tyto údaje s vámi nikdo nesdílí.',
  de: 'Diese Werte sind nicht für Sie freigegeben.',
  pl: 'Te dane nie są Ci udostępnione.',
  fr: 'Ces données ne sont pas partagées avec vous.',
};

const consentNeeded: Texts = {
  en: 'Turn on health data consent in Settings to see fitness, fatigue and form.',
  cs: 'Kondici, únavu a formu uvidíte po udělení souhlasu se zdravotními údaji v nastavení.',
  de: 'Um Fitness, Ermüdung und Form zu sehen, willigen Sie in den Einstellungen in die Nutzung von Gesundheitsdaten ein.',
  pl: 'Aby zobaczyć wydolność, zmęczenie i formę, włącz w ustawieniach zgodę na dane zdrowotne.',
  fr: 'Pour voir la condition, la fatigue et la forme, activez le consentement aux données de santé dans les réglages.',
};

/** With a limit on one of these, nobody else works anything out from a person's diary. */
const reckoningPurposes = ['analytics', 'profiling'];

/** Who the athletes are, as far as they are anybody: the connected user, else an owner who says so. */
async function personsOf(
  transaction: Transaction<Tables>,
  athleteIds: readonly string[],
): Promise<{ athleteId: string; userId: string }[]> {
  if (athleteIds.length === 0) return [];
  const rows = await transaction
    .selectFrom('records as athlete')
    .leftJoin('connections', (join) =>
      join
        .onRef('connections.athlete_id', '=', 'athlete.id')
        .on('connections.status', '=', 'accepted'),
    )
    .leftJoin('users as owner', (join) =>
      join
        .onRef('owner.id', '=', 'athlete.owner_id')
        .onRef('owner.my_athlete_id', '=', 'athlete.id'),
    )
    .select(['athlete.id', 'connections.user_id as connected', 'owner.id as owner'])
    .where('athlete.type', '=', 'athlete')
    .where('athlete.id', 'in', athleteIds)
    .execute();
  return rows.flatMap(({ id, connected, owner }) => {
    const userId = connected ?? owner;
    return userId ? { athleteId: id, userId } : [];
  });
}

/** Those of the athletes who, as persons, have set a limit on one of the purposes. */
export async function limitingAthletes(
  { transaction, access }: Sight,
  athleteIds: readonly string[],
  purposes: readonly string[] = reckoningPurposes,
): Promise<Set<string>> {
  const persons = await personsOf(transaction, athleteIds);
  const others = persons.filter(({ userId }) => userId !== access.userId);
  if (others.length === 0) return new Set();
  const limits = await transaction
    .selectFrom('processing_limits')
    .select('user_id')
    .where('purpose', 'in', purposes)
    .where(
      'user_id',
      'in',
      others.map(({ userId }) => userId),
    )
    .execute();
  const limiting = new Set(limits.map(({ user_id }) => user_id));
  return new Set(
    others.flatMap(({ userId, athleteId }) => (limiting.has(userId) ? athleteId : [])),
  );
}

async function isConsentMissing({ transaction }: Sight, athleteId: string): Promise<boolean> {
  const [person] = await personsOf(transaction, [athleteId]);
  if (!person) return false;
  const consent = await transaction
    .selectFrom('consents')
    .select('type')
    .where('user_id', '=', person.userId)
    .where('type', '=', 'health_data')
    .where('is_granted', '=', 1)
    .executeTakeFirst();
  return consent === undefined;
}

/**
 * Who sees an athlete's load and form. It is worked out from the diary, but tells of the body: whoever isn't the
 * athlete needs the athlete's leave, besides the right to see the diary.
 */
export async function seesLoad(sight: Sight, athlete: Athlete): Promise<boolean> {
  const { access } = sight;
  const { id, health_sharing_settings } = athlete;
  if (isTrusted(access.level('athlete', id))) return true;
  // Those who only look at a team see no coach's diary.
  if (!access.scopes.has(diaryScope(id, 'coach'))) return false;
  if (!normalizeHealthSharingSettings(health_sharing_settings).share_training_load) return false;
  if (await isConsentMissing(sight, id)) return false;
  const purposes = [...reckoningPurposes, ...withholdingPurposes];
  return (await limitingAthletes(sight, [id], purposes)).size === 0;
}

/** The athlete, for whoever may see the load; anybody else is refused. */
export async function readLoadedAthlete(sight: Sight, id: string): Promise<Athlete> {
  const [athlete] = await readRecords<Athlete>(sight, { type: 'athlete', ids: [id] });
  if (!athlete || !(await seesLoad(sight, athlete))) throw new Refusal(403, notShared);
  if (!sight.access.consents.has('health_data')) {
    throw new Refusal(403, consentNeeded, { members: { error_code: 'CONSENT_REQUIRED' } });
  }
  return athlete;
}
