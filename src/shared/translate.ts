import type { TFunction } from 'i18next';
import { SOCIAL_PLATFORMS } from '@/features/athletes/model/athlete';
import { EQUIPMENT_TYPES } from '@/features/equipment/model/equipment';
import { EVENT_TYPES } from '@/features/events/model/event';
import type { TextIn, TextKey } from '@/i18n/textKey';

/** A function that names a stored value; it shows a value that it does not know as it is. */
function labelsFor<Group extends string>(group: Group, values: readonly TextIn<Group>[]) {
  const known: readonly string[] = values;
  return <Value extends string | null | undefined>(t: TFunction, value: Value): string | Value =>
    value && known.includes(value) ? t(`${group}.${value}` as TextKey) : value;
}

export const translateGender = labelsFor('athletes.genders', ['male', 'female', 'other']);
export const translateSocialPlatform = labelsFor('athletes.socialPlatforms', SOCIAL_PLATFORMS);
export const translateEquipmentType = labelsFor('equipment.types', EQUIPMENT_TYPES);
export const translateSessionType = labelsFor('shooting.types', ['training', 'zeroing', 'race']);
export const translateEventType = labelsFor('events.types', EVENT_TYPES);
export const translateShareType = labelsFor('share.types', ['athlete', 'event', 'team']);

/** A target takes five shots; any other position is shown in English. */
export function translateShotPosition(t: TFunction, position: number): string {
  return t(`stats.shot${position}`, { defaultValue: `Shot ${position}` });
}
