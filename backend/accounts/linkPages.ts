import type { FastifyReply } from 'fastify';
import type { Transaction } from 'kysely';
import type { Language } from '@/i18n/languages';
import { logger } from '@/shared/logger';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import { inTransaction } from '../database/transaction';
import { localeOf } from '../documents/documentDays';
import { escapeHtml, htmlPage } from '../http/htmlPage';
import { requestLanguage } from '../http/refusal';
import type { Api } from '../http/validation';
import { parentRefused } from '../mail/accountMails';
import { deleteAccount } from '../profile/deleteAccount';
import { acceptInvitations } from '../sharing/grants';
import { raiseClock } from '../sync/clock';
import { invalidText, invalidTitle, pageTexts } from './linkPageTexts';
import { approveMinor, awaitsParent } from './parentalConsent';
import type { SignInContext } from './signInContext';
import { tokenOwner } from './tokens';
import { changePreferences, findUser, preferencesOf } from './users';

interface LinkPage {
  purpose: keyof typeof pageTexts;
  isDone: (database: Database, userId: string) => Promise<boolean>;
  act: (transaction: Transaction<Tables>, userId: string) => Promise<void>;
}

const pages: LinkPage[] = [
  {
    purpose: 'verify-email',
    isDone: async (database, userId) =>
      preferencesOf(await findUser(database, userId)).email_verified === true,
    act: async (transaction, userId) => {
      await changePreferences(transaction, userId, { email_verified: true });
      await acceptInvitations({ transaction }, await findUser(transaction, userId));
    },
  },
  {
    purpose: 'parental-consent',
    isDone: async (database, userId) => !(await awaitsParent(database, userId)),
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
    const show = (reply: FastifyReply, language: Language, title: string, content: string) =>
      reply
        .type('text/html')
        .send(htmlPage(language, title, `<main><h1>${title}</h1>${content}</main>`));
    const showDone = (reply: FastifyReply, language: Language, done = texts[language].done) =>
      show(reply, language, texts[language].title, `<p role="status">${done}</p>`);
    const findReader = async (token: string) => {
      const userId = await tokenOwner(database, token, purpose);
      const user = userId && (await findUser(database, userId));
      return user ? { ...user, language: preferencesOf(user).language ?? 'en' } : null;
    };

    api.get<{ Params: { token: string } }>(address, async (request, reply) => {
      const user = await findReader(request.params.token);
      if (!user) {
        const language = requestLanguage(request);
        const text = `<p>${invalidText[language]}</p>`;
        return show(reply.status(404), language, invalidTitle[language], text);
      }
      if (await isDone(database, user.id)) return showDone(reply, user.language);
      const { title, question, button, refuse } = texts[user.language];
      const when = writeInstant(user.created_at, user.language);
      const forms = `<form method="post"><button>${button}</button></form>
        <form method="post" action="${request.params.token}/refuse"><button class="other">${refuse}</button></form>`;
      const asked = escapeHtml(question({ ...user, when }));
      return show(reply, user.language, title, `<p>${asked}</p>${forms}`);
    });

    api.post<{ Params: { token: string } }>(address, async (request, reply) => {
      const user = await findReader(request.params.token);
      // The same address tells why.
      if (!user) return reply.redirect(request.url, 303);
      await inTransaction(database, async (transaction) => {
        // A device may be changing the same preferences.
        await raiseClock(transaction);
        await act(transaction, user.id);
      });
      return showDone(reply, user.language);
    });

    // Anybody can register with any address, and for any child.
    api.post<{ Params: { token: string } }>(`${address}/refuse`, async (request, reply) => {
      const user = await findReader(request.params.token);
      if (!user) return reply.redirect(request.url.replace(/\/refuse$/, ''), 303);
      const isDeleted = await inTransaction(database, async (transaction) => {
        const clock = await raiseClock(transaction);
        if (await isDone(transaction, user.id)) return false;
        const session = { userId: user.id, deviceId: '', tokenHash: '' };
        await deleteAccount({ transaction, clock, session }, []);
        return true;
      });
      if (isDeleted && purpose === 'parental-consent') {
        // The parent has done their part, whether or not it can be told.
        await sendMail({ to: user.email, ...parentRefused[user.language] }).catch((error) =>
          logger.error('[Mail] A refusal was not told:', error),
        );
      }
      return showDone(reply, user.language, isDeleted ? texts[user.language].refused : undefined);
    });
  }
}

function writeInstant(instant: string, language: Language): string {
  const format = { dateStyle: 'long', timeStyle: 'short', timeZone: 'UTC' } as const;
  return `${new Date(instant).toLocaleString(localeOf(language), format)} UTC`;
}
