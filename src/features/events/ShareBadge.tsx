import { useTranslation } from 'react-i18next';
import { QuietBadge } from '@/ui/components/QuietBadge';
import type { Event } from './model/event';
import { useEventAccess } from './useEventAccess';
import { useTakesPart } from './useTakesPart';

/** On another user's event: what this user may do with it. */
export function ShareBadge({ event }: { event: Event }) {
  const { t } = useTranslation();
  const { canEdit } = useEventAccess(event);
  const takesPart = useTakesPart();
  if (!event.is_shared) return null;
  if (event.is_derived) {
    return (
      <QuietBadge text={t(takesPart(event) ? 'events.takingPart' : 'events.viaSharedAthlete')} />
    );
  }
  return <QuietBadge text={t(canEdit ? 'common.shared' : 'common.readOnly')} />;
}
