import { i18n } from '@/i18n';
import { getErrorMessage, getServerMessage } from './errorMessages';

const invalid = (errors: object) => ({ message: 'The data was invalid.', status: 422, errors });

beforeEach(() => i18n.changeLanguage('en'));

test.each([
  [new TypeError('Network request failed'), /^Unable to connect/],
  [{ message: 'Request timed out. Please check your connection and try again.' }, /^Unable to con/],
  [{ message: 'Upload timed out' }, /^Request timed out/],
  [{ message: 'Session expired. Please log in again.' }, /^Your session has expired/],
  [{ message: 'FORBIDDEN' }, /^You don't have permission/],
  [{ message: 'No query results: not found' }, /^The requested resource/],
  [{ message: 'Conflict', errors: { email: ['Taken'] } }, /^This conflicts/],
  [invalid({ email: ['Taken', 'Too long'], name: ['Missing'] }), /^Taken$/],
  [invalid({ email: [], name: ['Missing'] }), /^Please check your input/],
  [invalid({ email: 'Taken' }), /^Please check your input/],
  [invalid({}), /^The data was invalid\.$/],
  [{ message: 'Too many requests. Please wait 60 seconds.' }, /^Too many requests. Please wait 60/],
  [{ message: 'SQLException in line 3' }, /^An unexpected error/],
  [{ message: 'Status 500' }, /^An unexpected error/],
  [{ message: '', errors: null }, /^An unexpected error/],
  [null, /^An unexpected error/],
  [404, /^An unexpected error/],
])('%p is told as %p', (error, sentence) => {
  expect(getErrorMessage(error)).toMatch(sentence);
});

test.each([
  ['cs-CZ', 'Došlo k neočekávané chybě. Zkuste to prosím znovu.'],
  ['it', 'An unexpected error occurred. Please try again.'],
])('in %s it says "%s"', async (language, sentence) => {
  await i18n.changeLanguage(language);
  expect(getErrorMessage(null)).toBe(sentence);
});

test.each([
  [{ message: 'Network error. Please check your connection.' }, /^Verbindung nicht möglich/],
  [{ message: 'Too many requests.', status: 429, retryAfter: 40 }, /40 Sekunden/],
  [{ message: 'Keine Verbindung zur Mailbox: conflict', status: 422 }, /^Keine Verbindung zur/],
  [{ message: '', status: 422 }, /^$/],
])('a German reads for %p: %p', async (error, sentence) => {
  await i18n.changeLanguage('de');
  expect(getServerMessage(error)).toMatch(sentence);
});
