import { createHmac, randomUUID } from 'node:crypto';
import type { FastifyInstance } from 'fastify';
import type { Language } from '@/i18n/languages';
import type { SecretKey } from '../accounts/secretKey';
import { hashToken } from '../accounts/tokens';
import { keepNewest } from '../database/keepNewest';
import type { Database } from '../database/openDatabase';
import { localeOf } from '../documents/documentDays';
import { escapeHtml, htmlPage } from '../http/htmlPage';
import { notFound, Refusal, requestLanguage, type Texts } from '../http/refusal';
import type { SendMail } from './sendMail';

const title: Texts = {
  en: 'Outbox',
  cs: 'Odchozí pošta',
  de: 'Postausgang',
  pl: 'Skrzynka nadawcza',
  fr: 'Boîte d’envoi',
};

const explanation: Texts = {
  en: 'No mail server is set up, so e-mails are kept here instead of being sent.',
  cs: 'Není nastavený poštovní server, a tak se e-maily neodesílají, ale ukládají sem.',
  de: 'Es ist kein Mailserver eingerichtet. E-Mails werden deshalb nicht verschickt, sondern hier abgelegt.',
  pl: 'Nie skonfigurowano serwera poczty, więc e-maile nie są wysyłane, tylko trafiają tutaj.',
  fr: 'Aucun serveur de messagerie n’est configuré : les e-mails sont conservés ici au lieu d’être envoyés.',
};

const empty: Texts = {
  en: 'No e-mails yet.',
  cs: 'Zatím žádné e-maily.',
  de: 'Noch keine E-Mails.',
  pl: 'Nie ma jeszcze żadnych e-maili.',
  fr: 'Aucun e-mail pour le moment.',
};

interface StoredMail {
  created_at: string;
  recipient: string;
  subject: string;
  text: string;
}

function renderText(text: string): string {
  // Split at the links, which end up at the odd places; a full stop behind one isn't part of it.
  return text
    .split(/(https?:\/\/[^\s<>"]*[^\s<>".,;:!?)])/)
    .map(escapeHtml)
    .map((part, index) => (index % 2 ? `<a href="${part}">${part}</a>` : part))
    .join('');
}

function renderPage(mails: StoredMail[], language: Language): string {
  const articles = mails.map(
    ({ subject, recipient, created_at, text }) => `<article>
      <h2>${escapeHtml(subject)}</h2>
      <small>${escapeHtml(recipient)} · ${new Date(created_at).toLocaleString(localeOf(language))}</small>
      <p>${renderText(text)}</p>
    </article>`,
  );
  const header = `<header><h1>${title[language]}</h1><p>${explanation[language]}</p></header>`;
  const list = articles.join('') || `<article>${empty[language]}</article>`;
  return htmlPage(language, title[language], header + list);
}

export function isLoopback(host: string): boolean {
  // Anybody can name a machine "127.elsewhere.example".
  return host === 'localhost' || /^127(\.\d+){3}$/.test(host) || /^\[?::1\]?$/.test(host);
}

/** Stands in for a mail server on one's own machine. */
export function outboxSender(database: Database): SendMail {
  return async ({ to, subject, text }) => {
    const created_at = new Date().toISOString();
    await database
      .insertInto('outbox_mails')
      .values({ id: randomUUID(), created_at, recipient: to, subject, text })
      .execute();
    await keepNewest(database, 'outbox_mails', 200);
  };
}

/**
 * The mails, newest first: a page for browsers, JSON for everyone else. Gives its path, with the key that
 * opens it: through a proxy on this machine, strangers look like its user.
 */
export function addOutbox(app: FastifyInstance, database: Database, secretKey: SecretKey): string {
  const key = createHmac('sha256', secretKey).update('outbox').digest('base64url');
  app.get<{ Querystring: { key?: unknown } }>('/outbox', async (request, reply) => {
    const isMeant = isLoopback(request.ip) && isLoopback(request.hostname);
    // Hashed, so that the time that the comparison takes tells nothing.
    if (!isMeant || hashToken(String(request.query.key)) !== hashToken(key)) {
      throw new Refusal(404, notFound);
    }
    const mails = await database
      .selectFrom('outbox_mails')
      .select(['created_at', 'recipient', 'subject', 'text'])
      .orderBy('created_at', 'desc')
      .execute();
    reply.header('Cache-Control', 'no-store').header('Vary', 'Accept, Accept-Language');
    if (!request.headers.accept?.includes('text/html')) return mails;
    return reply.type('text/html').send(renderPage(mails, requestLanguage(request)));
  });
  return `/outbox?key=${key}`;
}
