import type { FastifyRequest } from 'fastify';
import { isSupportedLanguage, type Language } from '@/i18n/languages';

/** A text that people read; each table of them stands beside the code that uses it. */
export type Texts = Record<Language, string>;

export const notFound: Texts = {
  en: 'There is nothing at this address.',
  cs: 'Na této adrese nic není.',
  de: 'Unter dieser Adresse gibt es nichts.',
  pl: 'Pod tym adresem nic nie ma.',
  fr: 'Il n’y a rien à cette adresse.',
};

interface Details {
  /** What is wrong with single fields. */
  errors?: Record<string, Texts[]>;
  /** Further members of the answer, such as `error_code`. */
  members?: Record<string, unknown>;
  /** Whole seconds. */
  retryAfter?: number;
}

/** Thrown anywhere below a route, it becomes the answer: JSON in the reader's language. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly texts: Texts,
    readonly details: Details = {},
  ) {
    super(texts.en);
  }
}

/** Of one field of the request. */
export function refuseField(field: string, texts: Texts): Refusal {
  return new Refusal(422, texts, { errors: { [field]: [texts] } });
}

/** Browsers name the favourite first; nobody else is so particular that the weights would matter. */
export function requestLanguage(request: FastifyRequest): Language {
  const codes = (request.headers['accept-language'] ?? '').split(',');
  return (
    codes.map((code) => code.trim().slice(0, 2).toLowerCase()).find(isSupportedLanguage) ?? 'en'
  );
}
