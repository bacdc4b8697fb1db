import { i18n } from '@/i18n';
import type { CoachBoardAttention, ReasonCode, Signal } from '../model/readinessBoard';
import { reasonText, recencyText, signalText } from './signals';

const { t } = i18n;
const caution: Signal = { tone: 'warn', shape: 'tri', label_code: 'caution' };
const newer = { tone: 'new', shape: 'star', label_code: 'constructor' } as unknown as Signal;

test.each([
  { signal: caution, text: '▲ Caution' },
  { signal: { ...caution, shape: newer.shape }, text: 'Caution' },
  { signal: newer, text: '' },
])('a signal reads "$text"', ({ signal, text }) => {
  expect(signalText(signal, t)).toBe(text);
});

test.each([
  { codes: ['low_recovery', 'fatigued'], text: 'Low recovery · Fatigued' },
  { codes: ['of_a_newer_server', 'fatigued'], text: 'Fatigued' },
  { codes: ['of_a_newer_server'], text: 'Caution' },
  { codes: [], text: 'Caution' },
])('the reasons $codes read "$text"', ({ codes, text }) => {
  const athlete = { ...caution, reason_codes: codes as ReasonCode[] } as CoachBoardAttention;
  expect(reasonText(athlete, t)).toBe(text);
});

test.each([
  { days: null, text: '' },
  { days: -2, text: 'Trained today' },
  { days: 0, text: 'Trained today' },
  { days: 1, text: 'Trained yesterday' },
  { days: 2, text: '2 days since last session' },
])('$days days since the last session read "$text"', ({ days, text }) => {
  expect(recencyText(days, t)).toBe(text);
});
