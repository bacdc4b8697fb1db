import type { Athlete } from '@/features/athletes/model/athlete';
import { i18n } from '@/i18n';

/** "Guest" in all languages of the app: two coaches of one event may have different ones. */
const GUEST_NAME = /^(?:guest|host|gast|gość|invité) (\d+)$/iu;

/** "Guest 03" after "Guest 02". */
export function nextGuestName(athletes: readonly Athlete[], eventId: string): string {
  const numbers = athletes
    .filter((athlete) => athlete.is_guest && athlete.guest_event_id === eventId)
    .map(({ firstname }) => Number(GUEST_NAME.exec(firstname ?? '')?.[1] ?? 0));
  const next = Math.max(0, ...numbers) + 1;
  return `${i18n.t('events.guest')} ${String(next).padStart(2, '0')}`;
}
