import { i18n } from '@/i18n';
import { EVENT_TYPES, type EventType } from './event';

type MaybeType = EventType | null | undefined;

/** The server may know types that this app doesn't: they count as training. */
export function getEventTypeLabel(type: MaybeType): string {
  return i18n.t(`events.types.${type && EVENT_TYPES.includes(type) ? type : 'training'}`);
}

/** For a badge: "TC" for a training camp. */
export const getEventTypeInitials = (type: MaybeType): string =>
  getEventTypeLabel(type)
    .split(' ')
    .map((word) => word.charAt(0).toUpperCase())
    .join('');

/** The same in every strip, dot and badge. */
export function getEventTypeColor<Color>(
  type: MaybeType,
  colors: { error: Color; warning: Color; primary: Color },
): Color {
  if (type === 'competition') return colors.error;
  return type === 'training_camp' ? colors.warning : colors.primary;
}
