import { SOCIAL_PLATFORMS } from '@/features/athletes/model/athlete';
import { EQUIPMENT_TYPES } from '@/features/equipment/model/equipment';
import { EVENT_TYPES } from '@/features/events/model/event';

type Translate = (key: string) => string;

/** A function that names a stored value; it shows a value that it does not know as it is. */
function labelsFor(keyPrefix: string, values: readonly string[]) {
  return <Value extends string | null | undefined>(t: Translate, value: Value): string | Value =>
    value && values.includes(value) ? t(`${keyPrefix}.${value}`) : value;
}

export const translateGender = labelsFor('athletes.genders', ['male', 'female', 'other']);
export const translateSocialPlatform = labelsFor('athletes.socialPlatforms', SOCIAL_PLATFORMS);
export const translateEquipmentType = labelsFor('equipment.types', EQUIPMENT_TYPES);
export const translateSessionType = labelsFor('shooting.types', ['training', 'zeroing', 'race']);
export const translateEventType = labelsFor('events.types', EVENT_TYPES);
export const translateShareType = labelsFor('share.types', ['athlete', 'event', 'team']);

/** A target takes five shots; any other position is shown in English. */
export function translateShotPosition(t: Translate, position: number): string {
  return [1, 2, 3, 4, 5].includes(position) ? t(`stats.shot${position}`) : `Shot ${position}`;
}
