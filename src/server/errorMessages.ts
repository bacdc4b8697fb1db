import { i18n } from '@/i18n';
import { isSupportedLanguage, type Language } from '@/i18n/languages';
import { INVALID_RESPONSE } from './apiError';
import { isJsonObject } from './jsonObject';

type Kind =
  | 'network'
  | 'timeout'
  | 'unauthorized'
  | 'forbidden'
  | 'notFound'
  | 'validation'
  | 'conflict'
  | 'unknown';

const messages: Record<Language, Record<Kind, string>> = {
  en: {
    network: 'Unable to connect. Please check your internet connection.',
    timeout: 'Request timed out. Please try again.',
    unauthorized: 'Your session has expired. Please log in again.',
    forbidden: "You don't have permission to do this.",
    notFound: 'The requested resource was not found.',
    validation: 'Please check your input and try again.',
    conflict: 'This conflicts with existing data. Please refresh and try again.',
    unknown: 'An unexpected error occurred. Please try again.',
  },
  cs: {
    network: 'Nelze se připojit. Zkontrolujte prosím připojení k internetu.',
    timeout: 'Požadavek vypršel. Zkuste to prosím znovu.',
    unauthorized: 'Vaše relace vypršela. Přihlaste se prosím znovu.',
    forbidden: 'Nemáte oprávnění k této akci.',
    notFound: 'Požadovaný zdroj nebyl nalezen.',
    validation: 'Zkontrolujte prosím své zadání a zkuste to znovu.',
    conflict: 'Konflikt s existujícími daty. Obnovte stránku a zkuste to znovu.',
    unknown: 'Došlo k neočekávané chybě. Zkuste to prosím znovu.',
  },
  de: {
    network: 'Verbindung nicht möglich. Bitte überprüfen Sie Ihre Internetverbindung.',
    timeout: 'Zeitüberschreitung der Anfrage. Bitte versuchen Sie es erneut.',
    unauthorized: 'Ihre Sitzung ist abgelaufen. Bitte melden Sie sich erneut an.',
    forbidden: 'Sie haben keine Berechtigung für diese Aktion.',
    notFound: 'Die angeforderte Ressource wurde nicht gefunden.',
    validation: 'Bitte überprüfen Sie Ihre Eingabe und versuchen Sie es erneut.',
    conflict: 'Konflikt mit vorhandenen Daten. Bitte aktualisieren und erneut versuchen.',
    unknown: 'Ein unerwarteter Fehler ist aufgetreten. Bitte versuchen Sie es erneut.',
  },
  pl: {
    network: 'Nie można się połączyć. Sprawdź połączenie z internetem.',
    timeout: 'Przekroczono czas oczekiwania. Spróbuj ponownie.',
    unauthorized: 'Twoja sesja wygasła. Zaloguj się ponownie.',
    forbidden: 'Nie masz uprawnień do tej operacji.',
    notFound: 'Nie znaleziono żądanego zasobu.',
    validation: 'Sprawdź wprowadzone dane i spróbuj ponownie.',
    conflict: 'Konflikt z istniejącymi danymi. Odśwież i spróbuj ponownie.',
    unknown: 'Wystąpił nieoczekiwany błąd. Spróbuj ponownie.',
  },
  fr: {
    network: 'Connexion impossible. Vérifiez votre connexion Internet.',
    timeout: 'Le délai d’attente est dépassé. Réessayez.',
    unauthorized: 'Votre session a expiré. Reconnectez-vous.',
    forbidden: 'Vous n’avez pas l’autorisation d’effectuer cette action.',
    notFound: 'La ressource demandée est introuvable.',
    validation: 'Vérifiez votre saisie et réessayez.',
    conflict: 'Conflit avec des données existantes. Actualisez puis réessayez.',
    unknown: 'Une erreur inattendue s’est produite. Réessayez.',
  },
};

const pleaseWait: Record<Language, (seconds: number) => string> = {
  en: (seconds) => `Too many requests. Please wait ${seconds} seconds before trying again.`,
  cs: (seconds) => `Příliš mnoho pokusů. Zkuste to prosím znovu za ${seconds} s.`,
  de: (seconds) => `Zu viele Anfragen. Bitte warten Sie ${seconds} Sekunden.`,
  pl: (seconds) => `Zbyt wiele prób. Spróbuj ponownie za ${seconds} s.`,
  fr: (seconds) => `Trop de tentatives. Réessayez dans ${seconds} secondes.`,
};

/** By which words of a failure's message its kind is known; the first that fits counts. */
const signs = {
  network: /network|connection/i,
  timeout: /timeout|timed out/i,
  unauthorized: /unauthorized|session expired|unauthenticated/i,
  forbidden: /forbidden|permission/i,
  notFound: /not found/i,
  conflict: /conflict/i,
};
const kindsWithSigns = Object.keys(signs) as (keyof typeof signs)[];

/** One sentence for the user about whatever failed, in the current language. */
export function getErrorMessage(error: unknown): string {
  const code = i18n.language?.slice(0, 2);
  const language = isSupportedLanguage(code) ? code : 'en';
  const texts = messages[language];
  const { status, retryAfter } = isJsonObject(error) ? error : {};
  if (status === 429 && typeof retryAfter === 'number') return pleaseWait[language](retryAfter);

  const message = messageOf(error);
  const kind = kindsWithSigns.find((name) => signs[name].test(message));
  if (kind) return texts[kind];

  const [firstField] = Object.keys(errorsOf(error));
  if (firstField !== undefined) return getFieldErrors(error, firstField)[0] || texts.validation;

  // What a server says when it has broken down is not for users.
  return message && !/500|Exception/.test(message) ? message : texts.unknown;
}

/**
 * The server's sentence about a refusal as it stands; empty when it sent none. Where the API client
 * speaks for it, in English only, the user reads the same in the current language.
 */
export function getServerMessage(error: unknown): string {
  const { status } = isJsonObject(error) ? error : {};
  const isFromClient = status === undefined || status === 401 || status === 429;
  return isFromClient ? getErrorMessage(error) : messageOf(error);
}

/** What the server says about one field of a form. */
export function getFieldErrors(error: unknown, field: string): string[] {
  const texts = errorsOf(error)[field];
  return Array.isArray(texts) ? texts.filter((text) => typeof text === 'string') : [];
}

export function isNetworkError(error: unknown): boolean {
  return signs.network.test(messageOf(error));
}

export function isAuthError(error: unknown): boolean {
  return signs.unauthorized.test(messageOf(error));
}

function messageOf(error: unknown): string {
  const { message } = isJsonObject(error) ? error : {};
  return typeof message === 'string' && message !== INVALID_RESPONSE ? message : '';
}

function errorsOf(error: unknown): Record<string, unknown> {
  return isJsonObject(error) && isJsonObject(error.errors) ? error.errors : {};
}
