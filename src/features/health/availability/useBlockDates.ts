import { useTranslation } from 'react-i18next';
import { formatDate } from '@/app/shared/dateFormat';
import type { AthleteAvailability } from '../model/availability';

/** Writes from when until when a block lasts. */
export function useBlockDates() {
  const { t } = useTranslation();
  return ({ starts_on, ends_on }: AthleteAvailability) =>
    ends_on
      ? `${formatDate(starts_on)} – ${formatDate(ends_on)}`
      : t('availability.sinceOpen', { date: formatDate(starts_on) });
}
