import { z } from 'zod';
import { keyValueStore } from '@/platform/keyValueStore';
import { StoreTakenError } from '@/platform/keyValueStore.types';
import { logger } from '@/shared/logger';
import type { StopwatchState } from './stopwatchState';

// The stopwatch belongs to the device: it is never synchronised and outlives a sign-out.
const STATE_KEY = '@stopwatch_state';
const SETTINGS_KEY = '@stopwatch_settings';

export interface StopwatchSettings {
  largeDisplay: boolean;
  /** The buttons ignore presses. */
  lockScreen: boolean;
  showLapTime: boolean;
  showTotalTime: boolean;
  showDeltaFirst: boolean;
  showBestWorst: boolean;
  showAverage: boolean;
  /** Stored with the others; nothing shows it. */
  showVsBest: boolean;
}

const defaultStopwatchSettings: StopwatchSettings = {
  largeDisplay: false,
  lockScreen: false,
  showLapTime: true,
  showTotalTime: true,
  showDeltaFirst: false,
  showBestWorst: false,
  showAverage: false,
  showVsBest: false,
};

const storedState: z.ZodType<StopwatchState> = z.object({
  id: z.string(),
  started_at: z.number().nullable(),
  accumulated_ms: z.number(),
  status: z.enum(['idle', 'running', 'paused']),
  laps: z.array(
    z.object({
      lap_number: z.number(),
      total_time_ms: z.number(),
      lap_time_ms: z.number(),
      created_at: z.number(),
      note: z.string().optional(),
    }),
  ),
});

// None of these fails towards its caller.

/** Gives whether it lies on the device now. */
export async function saveStopwatchState(state: StopwatchState): Promise<boolean> {
  try {
    await keyValueStore.setItem(STATE_KEY, JSON.stringify(state));
    return true;
  } catch (error) {
    // Another browser tab works with it now.
    if (error instanceof StoreTakenError) return true;
    logger.error('[stopwatchStorage] Error saving state:', error);
    return false;
  }
}

export async function loadStopwatchState(): Promise<StopwatchState | null> {
  try {
    const text = await keyValueStore.getItem(STATE_KEY);
    return text === null ? null : storedState.parse(JSON.parse(text));
  } catch (error) {
    logger.error('[stopwatchStorage] Error loading state:', error);
    return null;
  }
}

export async function clearStopwatchState(): Promise<void> {
  try {
    await keyValueStore.removeItem(STATE_KEY);
  } catch (error) {
    logger.error('[stopwatchStorage] Error clearing state:', error);
  }
}

/** Times are the device's, but what was written about them is its user's. */
export async function forgetStopwatchNotes(): Promise<void> {
  const state = await loadStopwatchState();
  if (!state?.laps.some(({ note }) => note)) return;
  await saveStopwatchState({
    ...state,
    laps: state.laps.map((lap) => ({ ...lap, note: undefined })),
  });
}

export async function saveStopwatchSettings(settings: StopwatchSettings): Promise<void> {
  try {
    await keyValueStore.setItem(SETTINGS_KEY, JSON.stringify(settings));
  } catch (error) {
    logger.error('[stopwatchStorage] Error saving settings:', error);
  }
}

export async function loadStopwatchSettings(): Promise<StopwatchSettings> {
  try {
    const text = await keyValueStore.getItem(SETTINGS_KEY);
    const stored = z.record(z.string(), z.unknown()).parse(text === null ? {} : JSON.parse(text));
    return { ...defaultStopwatchSettings, ...stored };
  } catch (error) {
    logger.error('[stopwatchStorage] Error loading settings:', error);
    return defaultStopwatchSettings;
  }
}
