import type { TFunction } from 'i18next';

/** As the systems word it, in lower case. */
const NETWORK_FAILURES = [
  'tls',
  'ssl',
  'secure connection',
  'network connection was lost',
  'timed out',
  'timeout',
  'could not connect',
  'unable to resolve host',
  'no address associated',
  'connection refused',
  'internet connection appears to be offline',
  'software caused connection abort',
];

export function isNetworkFailure(message: string): boolean {
  const text = message.toLowerCase();
  return NETWORK_FAILURES.some((words) => text.includes(words));
}

/** A failed connection in words for the user; any other message as it is. */
export function downloadFailureMessage(message: string, t: TFunction): string {
  return isNetworkFailure(message) ? t('export.networkFailed') : message;
}
