import type { FastifyReply, FastifyRequest } from 'fastify';
import type { Transaction } from 'kysely';
import type { Language } from '@/i18n/languages';
import { logger } from '@/shared/logger';
import { eraseConsentedYears } from '../consents/eraseConsentedData';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { inTransaction } from '../database/transaction';
import { localeOf } from '../documents/documentDays';
import { escapeHtml, htmlPage } from '../http/htmlPage';
import { requestLanguage } from '../http/refusal';
import type { Api } from '../http/validation';
import { parentRefused } from '../mail/accountMails';
import { deleteAccount, eraseYearsOfAccount } from '../profile/deleteAccount';
import { type Clock, raiseClock } from '../sync/clock';
import { confirmAddress } from './endUnproven';
import {
  deletionTexts,
  invalidText,
  invalidTitle,
  pageTexts,
  withdrawalTexts,
} from './linkPageTexts';
import { approveMinor, awaitedParent, isUnderAge, withdrawApproval } from './parentalConsent';
import type { SignInContext } from './signInContext';
import { tokenOwner } from './tokens';
import { findUser, preferencesOf } from './users';

interface LinkPage {
  purpose: keyof typeof pageTexts;
  isDone: (database: Database, userId: string) => Promise<boolean>;
  act: (transaction: Transaction<Tables>, userId: string, clock: Clock) => Promise<void>;
}

const pages: LinkPage[] = [
  {
    purpose: 'verify-email',
    isDone: async (database, userId) =>
      preferencesOf(await findUser(database, userId)).email_verified === true,
    act: (transaction, userId, clock) => confirmAddress({ transaction, clock }, userId),
  },
  {
    purpose: 'parental-consent',
    isDone: async (database, userId) => !(await awaitedParent(database, userId)),
    act: approveMinor,
  },
];

/** Mail scanners open links by themselves: only the button of the page does what the link is for. */
export function addLinkPages(api: Api, { database, sendMail }: SignInContext): void {
  // A form without fields; what counts stands in the address.
  api.addContentTypeParser('application/x-www-form-urlencoded', (_, payload, done) => {
    payload.resume().on('end', () => done(null));
  });

  for (const { purpose, isDone, act } of pages) {
    const texts = pageTexts[purpose];
    const address = `/${purpose}/:token` as const;

    api.get<{ Params: { token: string } }>(address, async (request, reply) => {
      const { token } = request.params;
      const user = await findReader(database, token, purpose);
      if (!user) return showInvalid(request, reply);
      const { title, question, button, refuse, done } = texts[user.language];
      if (await isDone(database, user.id)) {
        const { offer, link } = withdrawalTexts[user.language];
        const further = `<p>${offer}</p><p><a href="${token}/withdraw">${link}</a></p>`;
        const isOffered = purpose === 'parental-consent' && (await isUnderAge(database, user.id));
        return show(reply, user.language, title, status(done) + (isOffered ? further : ''));
      }
      const when = writeInstant(user.created_at, user.language);
      // Years of training may lie in an account that was open.
      const wasOpen =
        purpose === 'parental-consent' && (await awaitedParent(database, user.id))?.withdrawn_at;
      const refusing = wasOpen ? 'get' : 'post';
      const forms = `<form method="post"><button>${button}</button></form>
        <form method="${refusing}" action="${token}/refuse"><button class="other">${refuse}</button></form>`;
      const asked = escapeHtml(question({ ...user, when }));
      return show(reply, user.language, title, `<p>${asked}</p>${forms}`);
    });

    api.post<{ Params: { token: string } }>(address, async (request, reply) => {
      const user = await findReader(database, request.params.token, purpose);
      if (user) {
        await inTransaction(database, async (transaction) =>
          // A device may be changing the same preferences.
          act(transaction, user.id, await raiseClock(transaction)),
        );
      }
      // The same address tells what came of it. Loaded again, it repeats nothing.
      return reply.redirect(request.url, 303);
    });

    // Anybody can register with any address, and for any child.
    api.post<{ Params: { token: string } }>(`${address}/refuse`, async (request, reply) => {
      const user = await findReader(database, request.params.token, purpose);
      if (user && !(await isDone(database, user.id))) {
        await eraseYearsOfAccount(database, user.id, []);
      }
      const isDeleted =
        user &&
        (await inTransaction(database, async (transaction) => {
          const clock = await raiseClock(transaction);
          if (await isDone(transaction, user.id)) return false;
          const session = { userId: user.id, deviceId: '', tokenHash: '' };
          await deleteAccount({ transaction, clock, session }, []);
          return true;
        }));
      if (!isDeleted) return reply.redirect(request.url.replace(/\/refuse$/, ''), 303);
      if (purpose === 'parental-consent') {
        // The parent has done their part, whether or not it can be told.
        await sendMail({ to: user.email, ...parentRefused[user.language] }).catch((error) =>
          logger.error('[Mail] A refusal was not told:', error),
        );
      }
      const { title, refused } = texts[user.language];
      return show(reply, user.language, title, status(refused));
    });
  }
  addWithdrawal(api, database);
  addDeletion(api, database);
}

/** Asks once more. Its button does what the one for a new account does at once. */
function addDeletion(api: Api, database: Database): void {
  const address = '/parental-consent/:token/refuse';
  api.get<{ Params: { token: string } }>(address, async (request, reply) => {
    const { token } = request.params;
    const user = await findReader(database, token, 'parental-consent');
    if (!user) return showInvalid(request, reply);
    if (!(await awaitedParent(database, user.id))) return reply.redirect(`../${token}`, 303);
    const { question, button, back } = deletionTexts[user.language];
    const content = `<p>${escapeHtml(question(user))}</p><p><a href="../${token}">${back}</a></p>
      <form method="post"><button class="other">${button}</button></form>`;
    return show(reply, user.language, button, content);
  });
}

/** On a page of its own: a second tap on the button that agrees must not take it back. */
function addWithdrawal(api: Api, database: Database): void {
  const address = '/parental-consent/:token/withdraw';
  const findParent = async (token: string) => {
    const user = await findReader(database, token, 'parental-consent');
    return user && (await isUnderAge(database, user.id)) ? user : null;
  };

  api.get<{ Params: { token: string } }>(address, async (request, reply) => {
    const user = await findParent(request.params.token);
    if (!user) return showInvalid(request, reply);
    const { title, question, button, done, back } = withdrawalTexts[user.language];
    const content = (await awaitedParent(database, user.id))
      ? `${status(done)}<p><a href="../${request.params.token}">${back}</a></p>`
      : `<p>${escapeHtml(question(user))}</p><form method="post"><button>${button}</button></form>`;
    return show(reply, user.language, title, content);
  });

  api.post<{ Params: { token: string } }>(address, async (request, reply) => {
    const user = await findParent(request.params.token);
    if (user && !(await awaitedParent(database, user.id))) {
      for (const type of ['health_data', 'cycle_data'] as const) {
        await eraseConsentedYears(database, user.id, type);
      }
      await inTransaction(database, async (transaction) =>
        withdrawApproval(transaction, user.id, await raiseClock(transaction)),
      );
    }
    return reply.redirect(request.url, 303);
  });
}

async function findReader(database: Database, token: string, purpose: LinkPage['purpose']) {
  const userId = await tokenOwner(database, token, purpose);
  const user = userId && (await findUser(database, userId));
  return user ? { ...user, language: preferencesOf(user).language ?? 'en' } : null;
}

const status = (text: string) => `<p role="status">${text}</p>`;

function show(reply: FastifyReply, language: Language, title: string, content: string) {
  const page = htmlPage(language, title, `<main><h1>${title}</h1>${content}</main>`);
  return reply.type('text/html').send(page);
}

function showInvalid(request: FastifyRequest, reply: FastifyReply) {
  const language = requestLanguage(request);
  const text = `<p>${invalidText[language]}</p>`;
  return show(reply.status(404), language, invalidTitle[language], text);
}

function writeInstant(instant: string, language: Language): string {
  const format = { dateStyle: 'long', timeStyle: 'short', timeZone: 'UTC' } as const;
  return `${new Date(instant).toLocaleString(localeOf(language), format)} UTC`;
}
