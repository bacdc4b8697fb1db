import { fontMetricsFor, maxDigits, measureText } from './panelFonts';

export const MAX_COUNTDOWN_DISPLAY_SECONDS = 9999;

export interface PanelTimeText {
  text: string;
  format: 'mm:ss' | 'hh:mm:ss' | 'seconds';
  /** With plain seconds: there are more than the panel can show. */
  saturated?: boolean;
}

const two = (value: number) => String(value).padStart(2, '0');

function partsOf(seconds: number) {
  const whole = Math.max(0, Math.floor(seconds));
  const minutes = Math.floor(whole / 60);
  return { whole, minutes, hours: Math.floor(minutes / 60), rest: two(whole % 60) };
}

/** The first form that fits, else plain seconds. */
function fitted(
  forms: PanelTimeText[],
  seconds: number,
  width: number,
  metrics = fontMetricsFor(width),
): PanelTimeText {
  const fitting = forms.find(({ text }) => measureText(text, metrics) <= width);
  if (fitting) return fitting;
  const most = 10 ** maxDigits(width, metrics) - 1;
  const { whole } = partsOf(seconds);
  return { text: String(Math.min(whole, most)), format: 'seconds', saturated: whole > most };
}

export function formatPanelMinutesSeconds(
  seconds: number,
  width: number,
  height = width,
  metrics = fontMetricsFor(width, height),
): PanelTimeText {
  const { minutes, rest } = partsOf(seconds);
  return fitted([{ text: `${two(minutes)}:${rest}`, format: 'mm:ss' }], seconds, width, metrics);
}

export function formatPanelTime(
  seconds: number,
  width: number,
  height = width,
  metrics = fontMetricsFor(width, height),
): PanelTimeText {
  const { minutes, hours, rest } = partsOf(seconds);
  const long = `${two(hours)}:${two(minutes % 60)}:${rest}`;
  const forms: PanelTimeText[] = [{ text: `${two(minutes)}:${rest}`, format: 'mm:ss' }];
  if (hours > 0) forms.unshift({ text: long, format: 'hh:mm:ss' });
  return fitted(forms, seconds, width, metrics);
}

/** The texts to try, the longest first. */
export function panelTimeCandidates(seconds: number): string[] {
  const { whole, minutes, hours, rest } = partsOf(seconds);
  const texts = [`${two(minutes)}:${rest}`, `${minutes}:${rest}`, String(whole)];
  if (hours > 0) texts.unshift(`${hours}:${two(minutes % 60)}:${rest}`);
  return [...new Set(texts)];
}

export type LedClockPlan =
  { owner: 'countdown'; kind: 'countdown'; seconds: number } | { owner: 'clock'; kind: 'clock' };

/** What a clock shows on a panel: the seconds to the start, or without one in sight the time of day. */
export function planLedClockDisplay(startAt: number | null, now: number): LedClockPlan {
  const seconds = startAt === null ? 0 : Math.ceil((startAt - now) / 1000);
  return seconds > 0 && seconds <= MAX_COUNTDOWN_DISPLAY_SECONDS
    ? { owner: 'countdown', kind: 'countdown', seconds }
    : { owner: 'clock', kind: 'clock' };
}
