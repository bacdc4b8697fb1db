import type { FastifyReply, FastifyRequest } from 'fastify';
import { logger } from '@/shared/logger';
import { isContention } from '../database/transaction';
import { Refusal, requestLanguage, type Texts } from './refusal';

export const busy: Texts = {
  en: 'The server is busy. Please try again in a moment.',
  cs: 'Server je právě vytížený. Zkuste to prosím za chvíli znovu.',
  de: 'Der Server ist gerade ausgelastet. Bitte versuchen Sie es gleich noch einmal.',
  pl: 'Serwer jest teraz przeciążony. Spróbuj ponownie za chwilę.',
  fr: 'Le serveur est très sollicité. Réessayez dans un instant.',
};

const failed: Texts = {
  en: 'Something went wrong on the server. Please try again later.',
  cs: 'Na serveru se něco pokazilo. Zkuste to prosím později.',
  de: 'Auf dem Server ist etwas schiefgegangen. Bitte versuchen Sie es später noch einmal.',
  pl: 'Coś poszło nie tak na serwerze. Spróbuj ponownie później.',
  fr: 'Un problème est survenu sur le serveur. Réessayez plus tard.',
};

const tooLarge: Texts = {
  en: 'This is too large for the server.',
  cs: 'Tohle je na server příliš velké.',
  de: 'Das ist zu groß für den Server.',
  pl: 'To jest zbyt duże dla serwera.',
  fr: 'C’est trop volumineux pour le serveur.',
};

const unreadable: Texts = {
  en: 'The server could not read this request.',
  cs: 'Server tomuto požadavku nerozuměl.',
  de: 'Der Server konnte diese Anfrage nicht lesen.',
  pl: 'Serwer nie mógł odczytać tego żądania.',
  fr: 'Le serveur n’a pas pu lire cette demande.',
};

function asRefusal(error: unknown): Refusal {
  if (error instanceof Refusal) return error;
  if (isContention(error)) return new Refusal(503, busy);
  // Fastify's own refusals, of a body that is no JSON for instance.
  const { statusCode = 500 } = Object(error) as { statusCode?: number };
  if (statusCode === 413) return new Refusal(413, tooLarge);
  return statusCode < 500 ? new Refusal(statusCode, unreadable) : new Refusal(500, failed);
}

/** Queries, ids and codes in an address may be secrets: the log gets the route's pattern. */
function loggedAddress(request: FastifyRequest): string {
  const pattern = request.routeOptions.url;
  if (pattern && !pattern.endsWith('*')) return pattern;
  return request.url.replace(/\?.*/, '').replace(/[^/]{16,}/g, '…');
}

/** Whoever asked has closed the connection before the answer's end, as phones do all the time. */
const isGone = (error: unknown) =>
  (error as { code?: unknown } | null)?.code === 'ERR_STREAM_PREMATURE_CLOSE';

/** The one place where failures turn into answers, and into a line of the log each. */
export function answerFailure(error: unknown, request: FastifyRequest, reply: FastifyReply) {
  const { status, texts, details } = asRefusal(error);
  const line = `[Server] ${status} ${request.method} ${loggedAddress(request)}`;
  if (status === 500 && !isGone(error)) logger.error(line, error);
  else logger.warn(line);

  const language = requestLanguage(request);
  const errors =
    details.errors &&
    Object.fromEntries(
      Object.entries(details.errors).map(([field, list]) => [field, list.map((t) => t[language])]),
    );
  if (details.retryAfter) reply.header('Retry-After', details.retryAfter);
  return reply.status(status).send({ message: texts[language], errors, ...details.members });
}
