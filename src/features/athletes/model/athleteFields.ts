import {
  draftToOrder,
  orderToDraft,
  sanitizeTargetOrder,
  type TargetOrderDraft,
} from '@/features/shooting/model/targetOrder';
import { numberForField } from '@/shared/formatNumber';
import { LONGEST_CODE, LONGEST_LINE } from '@/shared/textLimits';
import type { Athlete, AthleteLink, Gender } from './athlete';
import { AthleteFormSchema } from './athleteSchemas';

/** What the athlete form holds, each under the name of the record's field that it ends in. */
interface AthleteFields {
  firstname: string;
  lastname: string;
  icon_id: string | null;
  gender: Gender | null;
  birth_date: string | null;
  /** Numbers as typed. */
  weight: string;
  height: string;
  tshirt_size: string;
  trousers_size: string;
  email: string;
  phone: string;
  links: AthleteLink[];
  target_order: { prone: TargetOrderDraft; standing: TargetOrderDraft };
}

export type AthleteDetails = Pick<Athlete, keyof AthleteFields>;

/** What the server takes of those that it doesn't take at any length. */
export const LONGEST_TEXTS = {
  tshirt_size: LONGEST_CODE,
  trousers_size: LONGEST_CODE,
  email: LONGEST_LINE,
  phone: LONGEST_LINE,
} as const;

export const hasTooLongText = (fields: AthleteFields): boolean =>
  fields.links.some(({ url }) => url.length > LONGEST_LINE) ||
  Object.entries(LONGEST_TEXTS).some(
    ([name, limit]) => fields[name as keyof typeof LONGEST_TEXTS].length > limit,
  );

/** The latest measurement is newer than the weight of the record. */
export function fieldsOf(athlete?: Athlete, measuredWeight?: number): AthleteFields {
  const order = sanitizeTargetOrder(athlete?.target_order);
  return {
    firstname: athlete?.firstname ?? '',
    lastname: athlete?.lastname ?? '',
    icon_id: athlete?.icon_id ?? null,
    gender: athlete?.gender ?? null,
    birth_date: athlete?.birth_date ?? null,
    weight: numberForField(measuredWeight ?? athlete?.weight),
    height: numberForField(athlete?.height),
    tshirt_size: athlete?.tshirt_size ?? '',
    trousers_size: athlete?.trousers_size ?? '',
    email: athlete?.email ?? '',
    phone: athlete?.phone ?? '',
    links: athlete?.links ?? [],
    target_order: { prone: orderToDraft(order?.prone), standing: orderToDraft(order?.standing) },
  };
}

/** What the fields are in the record. */
export function detailsOf(fields: AthleteFields): AthleteDetails {
  const { weight, height, tshirt_size, trousers_size } = AthleteFormSchema.shape;
  const links = fields.links.filter(({ url }) => url.trim());
  const prone = draftToOrder(fields.target_order.prone);
  const standing = draftToOrder(fields.target_order.standing);
  return {
    ...fields,
    weight: weight.parse(fields.weight),
    height: height.parse(fields.height),
    tshirt_size: tshirt_size.parse(fields.tshirt_size),
    trousers_size: trousers_size.parse(fields.trousers_size),
    email: fields.email.trim() || null,
    phone: fields.phone.trim() || null,
    links: links.length > 0 ? links : null,
    target_order: prone || standing ? { prone, standing } : null,
  };
}
