import { z } from 'zod';
import { keyValueStore } from '@/platform/keyValueStore';
import { StoreTakenError } from '@/platform/keyValueStore.types';
import { logger } from '@/shared/logger';

// They belong to the device: they are never synchronised and outlive a sign-out.
const KEY = '@clock_settings';

export interface ClockSettings {
  /** In seconds. */
  selectedInterval: number | null;
  /** How many intervals are beeped after the start; null for no end. */
  intervalRepeats: number | null;
  /** Without it the clock neither sounds nor vibrates. */
  beepEnabled: boolean;
  /** Stored with the others; no screen changes these two. */
  vibrationEnabled: boolean;
  beepLocation: 'phone' | 'external' | 'both';
}

export const defaultClockSettings: ClockSettings = {
  selectedInterval: null,
  intervalRepeats: null,
  beepEnabled: true,
  vibrationEnabled: true,
  beepLocation: 'both',
};

/** All of them divide a minute: without a start time the beeps fall on the same seconds of each. */
export const CLOCK_INTERVAL_OPTIONS = [5, 10, 15, 20, 30, 60].map((seconds) => ({
  key: seconds,
  label: `${seconds}s`,
}));

/** Never fails. */
export async function loadClockSettings(): Promise<ClockSettings> {
  try {
    const text = await keyValueStore.getItem(KEY);
    if (!text) {
      logger.debug('[clockSettings] No saved settings, using defaults');
      return defaultClockSettings;
    }
    const stored = z.record(z.string(), z.unknown()).parse(JSON.parse(text));
    logger.debug('[clockSettings] Loaded settings:', stored);
    return { ...defaultClockSettings, ...stored };
  } catch (error) {
    logger.error('[clockSettings] Error loading settings:', error);
    return defaultClockSettings;
  }
}

/** Never fails. */
export async function saveClockSettings(settings: ClockSettings): Promise<void> {
  try {
    const text = JSON.stringify(settings);
    await keyValueStore.setItem(KEY, text);
    logger.debug('[clockSettings] Saved settings:', text);
  } catch (error) {
    // Another browser tab works with it now.
    if (!(error instanceof StoreTakenError)) {
      logger.error('[clockSettings] Error saving settings:', error);
    }
  }
}
