/*
 * Serves the live map page and handles its forms. A GET looks up the cookie's token and answers
 * with the sign-in form, the list of events or the running map. A POST carries an action: signing
 * in and entering a code prove the account and set the cookie, while the others act on the map or
 * sign out. Apart from refused sign-ins, which are answered with a page directly, a handled form
 * ends in a redirect back to the GET, so the page is always built from what the database holds.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import type { FastifyReply, FastifyRequest } from 'fastify';
import type { z } from 'zod';
import type { Language } from '@/i18n/languages';
import { credentials } from '../accounts/proveAccount';
import { challenge, proveSecondFactor, proveSignIn } from '../accounts/proveSignIn';
import { decrypt } from '../accounts/secretKey';
import type { SignInContext } from '../accounts/signInContext';
import { issueToken, redeemToken, tokenOwner } from '../accounts/tokens';
import { findUser, preferencesOf } from '../accounts/users';
import { heavyTurns } from '../http/accountTurns';
import { formTexts } from '../http/formFile';
import { Refusal, requestLanguage } from '../http/refusal';
import { type Api, invalidInput } from '../http/validation';
import { endMap, eventsToShow, runningMaps, startMap } from './liveMaps';
import { codePage, eventsPage, mapPage, pageAddress, signInPage } from './livePage';
import { readRiders } from './readRiders';

/**
 * Read once while the module loads, so a missing file shows at the start and not at the first
 * request.
 */
const renewScript = readFileSync(join(__dirname, 'renewPage.js'));

const COOKIE = 'kestrova-live-maps';
const DAY_S = 24 * 60 * 60;

/**
 * The name must stand at the start or after a semicolon, so a cookie whose name merely ends the
 * same way doesn't match. Without the cookie the result is an empty string.
 */
const cookieOf = ({ headers }: FastifyRequest): string =>
  new RegExp(`(?:^|; *)${COOKIE}=([0-9a-f]+)`).exec(headers.cookie ?? '')?.[1] ?? '';

/**
 * Throws a Refusal instead of a zod error, because the POST route turns only refusals into a page.
 */
function checked<Schema extends z.ZodType>(schema: Schema, sent: unknown): z.output<Schema> {
  const { data } = schema.safeParse(sent);
  if (!data) throw new Refusal(422, invalidInput);
  return data;
}

/** Whoever was refused may try again, or goes on with the second factor. */
function pageAfter(
  { texts, details }: Refusal,
  sent: Record<string, string>,
  language: Language,
): string {
  const { two_factor_token, error_code } = details.members ?? {};
  if (two_factor_token) return codePage(language, String(two_factor_token));
  // A wrong code leads back to the code form with the same token. Once the challenge has expired
  // no code could help, so the sign-in starts anew.
  return sent.action === 'code' && error_code !== 'TWO_FACTOR_CHALLENGE_EXPIRED'
    ? codePage(language, sent.two_factor_token ?? '', texts[language])
    : signInPage(language, sent.email, texts[language]);
}

async function pageOf(
  { database, secretKey }: SignInContext,
  userId: string,
  spoken: Language,
): Promise<string> {
  // The language chosen in the account wins over the one the browser asks for.
  const language = preferencesOf(await findUser(database, userId)).language ?? spoken;
  const map = await runningMaps(database)
    .select(['live_maps.id', 'code', 'ends_at', 'event.data'])
    .where('live_maps.user_id', '=', userId)
    .executeTakeFirst();
  const code = map && decrypt(map.code, secretKey);
  // Nobody could join it any more.
  if (map && !code) await endMap(database, userId);
  if (!map || !code) return eventsPage(language, await eventsToShow(database, userId));
  // The spread also brings the encrypted code, so the readable one must come after it to replace
  // it.
  return mapPage(language, {
    ...map,
    eventName: String(JSON.parse(map.data).name ?? ''),
    code,
    riders: await readRiders(database, map.id),
  });
}

/**
 * For the screen of a venue. It has a sign-in of its own, which opens nothing else: whoever comes to that
 * computer later must not find a coach's account.
 */
export function addLiveMapPage(api: Api, context: SignInContext): void {
  const { database } = context;

  const setCookie = (reply: FastifyReply, token: string, seconds: number) => {
    // Browsers generally don't keep a Secure cookie that arrives over plain http, so the flag
    // depends on the public address.
    const safety = context.publicUrl().startsWith('https:') ? '; Secure' : '';
    const rules = `Path=${pageAddress}; Max-Age=${seconds}; HttpOnly; SameSite=Strict${safety}`;
    // Waiting for what this gives would mean waiting for the answer to be sent.
    void reply.header('Set-Cookie', `${COOKIE}=${token}; ${rules}`);
  };
  api.get('/live-maps/renew.js', async (_, reply) =>
    reply.type('text/javascript').send(renewScript),
  );

  api.get('/live-maps', async (request, reply) => {
    reply.type('text/html');
    const userId = await tokenOwner(database, cookieOf(request), 'live-maps');
    if (!userId) return signInPage(requestLanguage(request));
    // The map may take long to build, so that work goes through heavyTurns under the user's id.
    // The sign-in page needs no turn.
    return heavyTurns.runWithRest(userId, () => pageOf(context, userId, requestLanguage(request)));
  });

  api.post('/live-maps', async (request, reply) => {
    const sent = await formTexts(request);
    if (sent.action === 'sign-in' || sent.action === 'code') {
      try {
        const userId =
          sent.action === 'code'
            ? await proveSecondFactor(context, request, checked(challenge, sent))
            : await proveSignIn(database, request, checked(credentials, sent));
        // Reached only when the proof succeeded, as both ways of proving throw otherwise.
        setCookie(reply, await issueToken(database, userId, 'live-maps'), DAY_S);
      } catch (failure) {
        // Anything but a refusal is a real failure and is left to the server's error handling.
        if (!(failure instanceof Refusal)) throw failure;
        const page = pageAfter(failure, sent, requestLanguage(request));
        return reply.status(failure.status).type('text/html').send(page);
      }
      // With 303 the browser fetches the page by GET, so reloading it doesn't send the password
      // again.
      return reply.redirect(pageAddress, 303);
    }
    const token = cookieOf(request);
    const userId = await tokenOwner(database, token, 'live-maps');
    if (userId && sent.action === 'start') await startMap(context, userId, sent.event_id ?? '');
    if (userId && sent.action === 'end') await endMap(database, userId);
    // Needs no valid sign-in: even when the token has run out, the cookie is cleared, as a Max-Age
    // of 0 makes the browser drop it.
    if (sent.action === 'sign-out') {
      await redeemToken(database, token, 'live-maps');
      setCookie(reply, '', 0);
    }
    return reply.redirect(pageAddress, 303);
  });
}
