import type { Athlete } from '@/features/athletes/model/athlete';
import { normalizeHealthSharingSettings } from '@/features/health/model/healthSharing';
import { Refusal, type Texts } from '../http/refusal';
import { diaryScope, isTrusted } from '../sync/access';
import { withholdingPurposes } from '../sync/heldBackAthletes';
import { limitingAthletes, reckoningPurposes } from '../sync/limitingAthletes';
import { personsOf } from '../sync/personsOf';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { batchesOf } from '../sync/records';

export const notShared: Texts = {
  en: 'These figures aren’t shared with you.',
  cs: 'Tyto údaje s vámi nikdo nesdílí.',
  de: 'Diese Werte sind nicht für Sie freigegeben.',
  pl: 'Te dane nie są Ci udostępnione.',
  fr: 'Ces données ne sont pas partagées avec vous.',
};

const consentNeeded: Texts = {
  en: 'Turn on health data consent in Settings to see fitness, fatigue and form.',
  cs: 'Kondici, únavu a formu uvidíte po udělení souhlasu se zdravotními daty v nastavení.',
  de: 'Um Fitness, Ermüdung und Form zu sehen, willigen Sie in den Einstellungen in die Nutzung von Gesundheitsdaten ein.',
  pl: 'Aby zobaczyć kondycję, zmęczenie i formę, włącz w ustawieniach zgodę na dane zdrowotne.',
  fr: 'Pour voir la condition, la fatigue et la forme, activez le consentement aux données de santé dans les paramètres.',
};

/** Those of the athletes who, as persons, haven't agreed to the use of their health data. */
async function athletesWithoutConsent(
  { transaction }: Sight,
  athleteIds: readonly string[],
): Promise<Set<string>> {
  const persons = await personsOf(transaction, athleteIds);
  const agreed = new Set<string>();
  for (const batch of batchesOf(new Set(persons.map(({ userId }) => userId)))) {
    const consents = await transaction
      .selectFrom('consents')
      .select('user_id')
      .where('user_id', 'in', batch)
      .where('type', '=', 'health_data')
      .where('is_granted', '=', 1)
      .execute();
    for (const { user_id } of consents) agreed.add(user_id);
  }
  return new Set(persons.flatMap(({ athleteId, userId }) => (agreed.has(userId) ? [] : athleteId)));
}

/**
 * Those of the athletes whose load and form, or readiness, the reader sees. It is worked out from the diary
 * or from measured values, but tells of the body: whoever isn't the athlete needs the athlete's leave,
 * besides the right to see the diary.
 */
export async function athletesWhoShare(
  sight: Sight,
  what: 'share_training_load' | 'share_recovery' | 'share_hrv',
  athletes: readonly Athlete[],
): Promise<Set<string>> {
  const { access } = sight;
  const [own, others] = [true, false].map((isOwn) =>
    athletes.filter(({ id }) => isTrusted(access.level('athlete', id)) === isOwn),
  );
  const sharing = others!
    // Those who only look at a team see no coach's diary.
    .filter(({ id }) => access.scopes.has(diaryScope(id, 'coach')))
    .filter((each) => normalizeHealthSharingSettings(each.health_sharing_settings)[what])
    .map(({ id }) => id);
  const withoutConsent = await athletesWithoutConsent(sight, sharing);
  const purposes = [...reckoningPurposes, ...withholdingPurposes];
  const limiting = await limitingAthletes(sight, sharing, purposes);
  return new Set([
    ...own!.map(({ id }) => id),
    ...sharing.filter((id) => !withoutConsent.has(id) && !limiting.has(id)),
  ]);
}

/** The athlete, for whoever may see the load; anybody else is refused. */
export async function readLoadedAthlete(sight: Sight, id: string): Promise<Athlete> {
  const [athlete] = await readRecords<Athlete>(sight, { type: 'athlete', ids: [id] });
  const sharing = await athletesWhoShare(sight, 'share_training_load', athlete ? [athlete] : []);
  if (!athlete || !sharing.has(id)) throw new Refusal(403, notShared);
  if (!sight.access.consents.has('health_data')) {
    throw new Refusal(403, consentNeeded, { members: { error_code: 'CONSENT_REQUIRED' } });
  }
  return athlete;
}
