import { fontMetricsFor, glyphHeight, maxDigits, measureText } from './panelFonts';

export type PanelReading = 'distance' | 'pace' | 'time';
/** However they were switched on. */
export const READING_ORDER: readonly PanelReading[] = ['distance', 'pace', 'time'];

export interface PanelReadingValues {
  distance: string;
  distanceUnit?: 'km' | 'm' | '';
  pace: string | null;
  /** Several say the same, the longest first. */
  time: string | readonly string[] | null;
}

export interface CountdownThenUpPlan {
  phase: 'idle' | 'countdown' | 'countup';
  seconds: number;
}

/** Down to the start, then up. Instants are milliseconds. */
export function planCountdownThenUp(
  startedAt: number | null,
  countdownSeconds: number,
  now: number,
): CountdownThenUpPlan {
  if (startedAt === null) return { phase: 'idle', seconds: 0 };
  const remaining = startedAt + Math.max(0, Math.floor(countdownSeconds)) * 1000 - now;
  return remaining > 0
    ? { phase: 'countdown', seconds: Math.ceil(remaining / 1000) }
    : { phase: 'countup', seconds: Math.floor(Math.abs(remaining) / 1000) };
}

export const MAX_OFFSET_KM = 9999;

/** Metres; 0 for anything but a positive number. */
export function parseOffsetKm(text: string): number {
  const typed = text.trim().replace(',', '.');
  if (!/^(\d+\.?\d*|\.\d+)$/.test(typed)) return 0;
  return Math.round(Math.min(Number(typed), MAX_OFFSET_KM) * 1000);
}

/** What stays of the typed kilometres: four digits and one decimal. */
export function sanitiseOffsetInput(text: string): string {
  const [whole = '', ...decimals] = text.split(/[.,]/).map((part) => part.replace(/\D/g, ''));
  const kilometres = whole.slice(0, String(MAX_OFFSET_KM).length);
  return decimals.length > 0 ? `${kilometres},${decimals.join('').slice(0, 1)}` : kilometres;
}

export interface PanelDistance {
  text: string;
  unit: 'km' | 'm';
  /** It is more than the panel can show. */
  saturated?: true;
}

export function formatPanelDistance(
  metres: number,
  width: number,
  height = width,
  metrics = fontMetricsFor(width, height),
): PanelDistance {
  const distance = Number.isFinite(metres) && metres > 0 ? metres : 0;
  const fits = (text: string) => measureText(text, metrics) <= width;
  // Cut, not rounded: nobody has ridden what isn't behind them.
  const hundreds = Math.floor(distance / 100);
  const exact = `${Math.floor(hundreds / 10)},${hundreds % 10}`;
  if (distance < 1000) {
    const text = String(Math.round(distance));
    return fits(text) ? { text, unit: 'm' } : { text: exact, unit: 'km' };
  }
  const whole = String(Math.floor(distance / 1000));
  const text = [exact, whole].find(fits);
  if (text) return { text, unit: 'km' };
  return { text: '9'.repeat(maxDigits(width, metrics)), unit: 'km', saturated: true };
}

/** From seconds a kilometre; null where there is none to show. */
export function formatPanelPace(
  pace: number | null | undefined,
  width: number,
  height = width,
  metrics = fontMetricsFor(width, height),
): string | null {
  if (!pace || !Number.isFinite(pace) || pace < 0) return null;
  const seconds = Math.round(pace);
  const minutes = Math.floor(seconds / 60);
  const text = `${minutes}:${String(seconds % 60).padStart(2, '0')}`;
  return minutes <= 99 && measureText(text, metrics) <= width ? text : null;
}

export const MAX_PANEL_LINES = 2;
/** The widest that a reading usually gets: by these the layout is chosen, so that it doesn't jump. */
const TEMPLATES: Record<PanelReading, readonly string[]> = {
  distance: ['88,8'],
  pace: ['88:88', '8:88'],
  time: ['88:88', '8:88'],
};

const timesOf = ({ time }: PanelReadingValues) =>
  (typeof time === 'string' ? [time] : (time ?? [])).filter(Boolean);

const presentReadings = (enabled: readonly PanelReading[], values: PanelReadingValues) =>
  READING_ORDER.filter((reading) => {
    const isThere = reading === 'time' ? timesOf(values).length > 0 : Boolean(values[reading]);
    return isThere && enabled.includes(reading);
  });

/** It neither comes nor goes with the digits. */
function stableDistanceUnit(unit: string | undefined, fits: (text: string) => boolean): string {
  return [unit ?? '', unit?.[0] ?? ''].find((each) => fits(TEMPLATES.distance[0] + each)) ?? '';
}

/** As many readings as fit in one line, those that matter least go first. */
export function composePanelReadings(
  enabled: readonly PanelReading[],
  values: PanelReadingValues,
  width: number,
  height = width,
  metrics = fontMetricsFor(width, height),
): string {
  const present = presentReadings(enabled, values);
  const fits = (text: string) => measureText(text, metrics) <= width;
  const unit = stableDistanceUnit(values.distanceUnit, fits);
  const times = timesOf(values);
  for (let count = present.length; count > 0; count -= 1) {
    const shown = present.slice(0, count);
    for (const shownUnit of new Set([unit, ''])) {
      for (const time of times.length > 0 ? times : ['']) {
        const texts = { distance: values.distance + shownUnit, pace: values.pace, time };
        const line = shown.map((reading) => texts[reading]).join(' ');
        if (fits(line)) return line;
      }
    }
  }
  const [first] = present;
  if (!first) return '';
  return first === 'time' ? times.at(-1)! : values[first]!;
}

/** One line, or where that could become too long the first two readings below one another. */
export function composePanelLines(
  enabled: readonly PanelReading[],
  values: PanelReadingValues,
  width: number,
  height = width,
  metrics = fontMetricsFor(width, height),
): string[] {
  const present = presentReadings(enabled, values);
  const fits = (text: string) => measureText(text, metrics) <= width;
  const unit = stableDistanceUnit(values.distanceUnit, fits);
  const single = composePanelReadings(enabled, values, width, height, metrics);
  const oneLine = single ? [single] : [];

  const widest = present.map((reading) => {
    const templates = TEMPLATES[reading].map((text) =>
      reading === 'distance' ? text + unit : text,
    );
    return templates.find(fits) ?? templates.at(-1)!;
  });
  const needed = MAX_PANEL_LINES * (glyphHeight(metrics) + metrics.spacing) - metrics.spacing;
  const canSplit =
    present.length > 1 &&
    !fits(widest.join(' ')) &&
    needed <= height &&
    widest.slice(0, MAX_PANEL_LINES).every(fits);
  if (!canSplit) return oneLine;
  const times = timesOf(values);
  const texts = {
    distance: values.distance + unit,
    pace: values.pace ?? '',
    time: times.find(fits) ?? times.at(-1) ?? '',
  };
  return present.slice(0, MAX_PANEL_LINES).map((reading) => texts[reading]);
}
