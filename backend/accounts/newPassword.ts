import { z } from 'zod';
import { isValidPassword } from '@/features/account/model/validators';
import type { Database } from '../database/openDatabase';
import { otherwise } from '../http/validation';
import { appText } from './appTexts';
import { voidPasswordTokens } from './tokens';

/** A new password in a request, which also wants `.refine(isConfirmed, unconfirmed)`. */
export const newPassword = {
  password: z
    .string()
    .max(1000)
    .refine(isValidPassword, otherwise(appText('passwordWeak'))),
  password_confirmation: z.string(),
};

export const isConfirmed = (body: { password: string; password_confirmation: string }) =>
  body.password === body.password_confirmation;

export const unconfirmed = {
  path: ['password_confirmation'],
  ...otherwise(appText('passwordMismatch')),
};

export async function changePassword(
  database: Database,
  userId: string,
  password_hash: string,
): Promise<void> {
  await database.updateTable('users').set({ password_hash }).where('id', '=', userId).execute();
  await voidPasswordTokens(database, userId);
}
