import type { TFunction } from 'i18next';
import { formatDateShort, formatTimeOfDay } from '@/shared/dateFormat';
import { translateSessionType } from '@/shared/translate';
import type { ShootingSession } from './model/shootingSession';

/** What tells a shooting from the athlete's others: "Race session, 12 Mar, 14:05". */
export function sessionName(
  t: TFunction,
  session: Pick<ShootingSession, 'type' | 'session_date' | 'session_time'>,
): string {
  return [
    t('spoken.session', { type: translateSessionType(t, session.type) }),
    formatDateShort(session.session_date),
    formatTimeOfDay(session.session_time),
  ]
    .filter(Boolean)
    .join(', ');
}
