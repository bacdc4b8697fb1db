import {
  draftToOrder,
  orderToDraft,
  sanitizeTargetOrder,
  type TargetOrderDraft,
} from '@/features/shooting/model/targetOrder';
import type { Athlete, AthleteLink, Gender } from './athlete';
import { AthleteFormSchema } from './athleteSchemas';

/** What the athlete form holds, each under the name of the record's field that it ends in. */
export interface AthleteFields {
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

/** The latest measurement is newer than the weight of the record. */
export function fieldsOf(athlete?: Athlete, measuredWeight?: number): AthleteFields {
  const order = sanitizeTargetOrder(athlete?.target_order);
  return {
    firstname: athlete?.firstname ?? '',
    lastname: athlete?.lastname ?? '',
    icon_id: athlete?.icon_id ?? null,
    gender: athlete?.gender ?? null,
    birth_date: athlete?.birth_date ?? null,
    weight: String(measuredWeight ?? athlete?.weight ?? ''),
    height: String(athlete?.height ?? ''),
    tshirt_size: athlete?.tshirt_size ?? '',
    trousers_size: athlete?.trousers_size ?? '',
    email: athlete?.email ?? '',
    phone: athlete?.phone ?? '',
    links: athlete?.links ?? [],
    target_order: { prone: orderToDraft(order?.prone), standing: orderToDraft(order?.standing) },
  };
}

/** The record's values, or what is wrong with the fields. */
export function checkFields(fields: AthleteFields) {
  const { data, error } = AthleteFormSchema.safeParse(fields);
  if (error) return { issues: error.issues };
  const links = fields.links.filter(({ url }) => url.trim());
  const prone = draftToOrder(fields.target_order.prone);
  const standing = draftToOrder(fields.target_order.standing);
  const details: AthleteDetails = {
    ...data,
    icon_id: fields.icon_id,
    birth_date: fields.birth_date,
    email: fields.email.trim() || null,
    phone: fields.phone.trim() || null,
    links: links.length > 0 ? links : null,
    target_order: prone || standing ? { prone, standing } : null,
  };
  return { details };
}

/** Only what the user has changed: the rest may have been edited elsewhere meanwhile. */
export function changedDetails(
  details: AthleteDetails,
  fields: AthleteFields,
  before: AthleteFields,
): Partial<AthleteDetails> {
  const changed = (Object.keys(fields) as (keyof AthleteFields)[]).filter(
    (name) => JSON.stringify(fields[name]) !== JSON.stringify(before[name]),
  );
  return Object.fromEntries(changed.map((name) => [name, details[name]]));
}
