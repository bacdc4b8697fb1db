import { z } from 'zod';
import { logger } from '@/shared/logger';
import { SOCIAL_PLATFORMS } from './athlete';

export const GenderSchema = z.enum(['male', 'female', 'other']);
export const SocialPlatformSchema = z.enum(SOCIAL_PLATFORMS);

export const AthleteLinkSchema = z.object({
  url: z.url(),
  platform: SocialPlatformSchema.nullable(),
  label: z.string().optional(),
});

/** Drops every other field of a record: never write back what it gives. */
export const AthleteSchema = z.object({
  id: z.uuid(),
  user_id: z.uuid(),
  firstname: z.string().min(1),
  lastname: z.string().min(1),
  gender: GenderSchema.nullable(),
  birth_date: z.iso.date().nullable(),
  weight: z.number().positive().nullable(),
  height: z.number().positive().nullable(),
  tshirt_size: z.string().nullable(),
  trousers_size: z.string().nullable(),
  email: z.email().nullish(),
  phone: z.string().max(50).nullish(),
  links: z.array(AthleteLinkSchema).nullish(),
  photo_url: z.union([z.url(), z.literal('')]).nullable(),
  is_guest: z.boolean().default(false),
  guest_event_id: z.string().nullish(),
  synced_at: z.iso.datetime({ offset: true }).nullable(),
  is_dirty: z.boolean().default(false),
});

export const AthleteUpdateSchema = AthleteSchema.omit({ id: true }).partial();

/** Four of the app's languages write a decimal comma. What is no positive number gives null. */
const typedNumber = z
  .string()
  .optional()
  .transform((text = '') => {
    // "1e3" is a slip, not a thousand.
    const number = /\de/i.test(text) ? 0 : Number.parseFloat(text.replace(',', '.'));
    return Number.isFinite(number) && number > 0 ? number : null;
  });
const typedSize = z
  .string()
  .optional()
  .transform((text) => text || null);

/** Texts as typed into a form, turned into a record's values. */
export const AthleteFormSchema = z.object({
  firstname: z.string().min(1, 'Firstname is required').max(100),
  lastname: z.string().min(1, 'Lastname is required').max(100),
  gender: GenderSchema.nullable(),
  weight: typedNumber,
  height: typedNumber,
  tshirt_size: typedSize,
  trousers_size: typedSize,
});

export function safeParse<Value>(schema: z.ZodType<Value>, value: unknown): Value | null {
  return schema.safeParse(value).data ?? null;
}

export function parseWithLog<Value>(
  schema: z.ZodType<Value>,
  value: unknown,
  label: string,
): Value | null {
  const { data, error } = schema.safeParse(value);
  if (error) logger.warn(`[Validation] Invalid ${label}:`, error.issues);
  return data ?? null;
}

/** The valid items; the log tells of the others. */
export function validateArray<Value>(
  schema: z.ZodType<Value>,
  items: readonly unknown[],
  label: string,
): Value[] {
  return items.flatMap((item, index) => {
    const { success, data, error } = schema.safeParse(item);
    if (success) return [data];
    logger.warn(`[Validation] Invalid ${label} at index ${index}:`, error.issues);
    return [];
  });
}
