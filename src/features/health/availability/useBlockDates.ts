import { useTranslation } from 'react-i18next';
import { formatDate } from '@/shared/dateFormat';
import type { AthleteAvailability } from '../model/availability';

/** Writes from when until when a block lasts. */
export function useBlockDates() {
  const { t } = useTranslation();
  return ({ starts_on, ends_on }: AthleteAvailability) => {
    const first = formatDate(starts_on);
    if (!ends_on) return t('availability.sinceOpen', { date: first });
    return ends_on === starts_on ? first : `${first} – ${formatDate(ends_on)}`;
  };
}
