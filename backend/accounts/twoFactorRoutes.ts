import { z } from 'zod';
import { inTransaction } from '../database/transaction';
import { Refusal, refuseField, type Texts } from '../http/refusal';
import { allowRepeated, hashRequest, noteAnswered } from '../http/repeatedRequests';
import type { Api } from '../http/validation';
import { appText } from './appTexts';
import { requireConfirmedAddress } from './requireConfirmedAddress';
import { requirePassword } from './requirePassword';
import { hasJustSignedIn, requireSession } from './sessions';
import type { SignInContext } from './signInContext';
import {
  endTwoFactor,
  isSetupOpen,
  isTwoFactorOn,
  replaceRecoveryCodes,
  startTwoFactor,
  takeAuthenticatorCode,
} from './twoFactor';

const proof = z.object({ password: z.string().min(1).max(1000) });
const proofIfAsked = proof.partial();
const firstCode = z.object({ code: z.string().max(100) });

const isOn: Texts = {
  en: 'Two-factor authentication is on already.',
  cs: 'Dvoufázové ověření už je zapnuté.',
  de: 'Die Zwei-Faktor-Anmeldung ist schon eingeschaltet.',
  pl: 'Logowanie dwuetapowe jest już włączone.',
  fr: 'La double authentification est déjà activée.',
};

/** Switches the second factor of the account on and off. */
export function addTwoFactor(api: Api, { database, secretKey }: SignInContext): void {
  api.get('/auth/two-factor', async (request) => {
    const { userId } = await requireSession(database, request);
    const enabled = await isTwoFactorOn(database, userId);
    const { codes } = await database
      .selectFrom('recovery_codes')
      .select((row) => row.fn.countAll<number>().as('codes'))
      .where('user_id', '=', userId)
      .executeTakeFirstOrThrow();
    return { enabled, recovery_codes_remaining: enabled ? codes : 0 };
  });

  api.post('/auth/two-factor', { schema: { body: proofIfAsked } }, async (request) => {
    const session = await requireSession(database, request);
    const { userId } = session;
    const { password } = request.body;
    // Whoever finds an unlocked phone could lock its owner out for good.
    if (password) await requirePassword(database, userId, password);
    else if (!(await hasJustSignedIn(database, session))) {
      throw refuseField('password', appText('passwordRequired'));
    }
    return inTransaction(database, async (transaction) => {
      await requireConfirmedAddress(transaction, userId);
      if (await isTwoFactorOn(transaction, userId)) throw new Refusal(422, isOn);
      const secret = await startTwoFactor(transaction, userId, secretKey);
      return { secret, recovery_codes: await replaceRecoveryCodes(transaction, userId) };
    });
  });

  api.post('/auth/two-factor/confirm', { schema: { body: firstCode } }, async (request) => {
    const { userId } = await requireSession(database, request);
    const hash = hashRequest(request, secretKey);
    await allowRepeated(database, hash, () =>
      inTransaction(database, async (transaction) => {
        await requireConfirmedAddress(transaction, userId);
        if (!(await isSetupOpen(transaction, userId))) {
          throw refusedCode('TWO_FACTOR_SETUP_EXPIRED', 'twoFactorSetupExpired');
        }
        if (!(await takeAuthenticatorCode(transaction, userId, request.body.code, secretKey))) {
          throw refusedCode('TWO_FACTOR_INVALID_CODE', 'twoFactorInvalidCode');
        }
        await transaction
          .updateTable('two_factor')
          .set({ confirmed_at: new Date().toISOString() })
          .where('user_id', '=', userId)
          .execute();
        await noteAnswered(transaction, hash);
      }),
    );
    return {};
  });

  api.delete('/auth/two-factor', { schema: { body: proof } }, async (request) => {
    const { userId } = await requireSession(database, request);
    await requirePassword(database, userId, request.body.password);
    await inTransaction(database, (transaction) => endTwoFactor(transaction, userId));
    return {};
  });

  api.post('/auth/two-factor/recovery-codes', { schema: { body: proof } }, async (request) => {
    const { userId } = await requireSession(database, request);
    await requirePassword(database, userId, request.body.password);
    return inTransaction(database, async (transaction) => ({
      recovery_codes: await replaceRecoveryCodes(transaction, userId),
    }));
  });
}

export function refusedCode(error_code: string, text: Parameters<typeof appText>[0]): Refusal {
  return new Refusal(422, appText(text), { members: { error_code } });
}
