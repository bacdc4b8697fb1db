import { useTranslation } from 'react-i18next';
import { QuietBadge } from '@/ui/components/QuietBadge';
import type { Event } from './model/event';
import { useEventAccess } from './useEventAccess';
import { useDerivedText } from './useTakesPart';

/** On another user's event: what this user may do with it. */
export function ShareBadge({ event }: { event: Event }) {
  const { t } = useTranslation();
  const { canEdit } = useEventAccess(event);
  const derivedText = useDerivedText();
  if (!event.is_shared) return null;
  if (event.is_derived) {
    return <QuietBadge text={derivedText(event)} />;
  }
  return <QuietBadge text={t(canEdit ? 'common.shared' : 'common.readOnly')} />;
}
