import { z } from 'zod';
import { keyValueStore } from '@/platform/keyValueStore';
import { logger } from '@/shared/logger';
import { DEFAULT_CLICK_VALUE_MM } from '../model/rifles';
import type { ShootingSessionType } from '../model/shootingSession';
import type { Stance } from '../model/shot';

// These records belong to the device: they are never synchronised and outlive a sign-out.
const DISPLAY_SETTINGS_KEY = '@shooting_display_settings';
const CHOICES_KEY = '@shooting_settings';
const EVENT_KEY = '@shooting_event';

/** "reassign" moves the shooting along, "switch" leaves it and begins a new one. */
export type SwitchBehavior = 'reassign' | 'switch';

export interface ShootingDisplaySettings {
  /** 1, 1.5 or 2. */
  shotMarkerScale: number;
  /** Earlier targets whose shots are drawn too, 0..5. */
  previousShotsCount: number;
  showAveragePosition: boolean;
  /** Each shot and each press on the board takes a lap while the timer runs. */
  timerAutoSplit: boolean;
  showSplitSum: boolean;
  athleteSwitchBehavior: SwitchBehavior;
  eventSwitchBehavior: SwitchBehavior;
  showAthleteTabs: boolean;
  /** Tablets only. */
  showAllZeroingTables: boolean;
  /** Tablets only: two athletes side by side. */
  splitScreenEnabled: boolean;
  targetZoomEnabled: boolean;
  showDispersion: boolean;
  /** For athletes whose rifle has no click value. */
  defaultClickValueMm: number;
  /** The board of five targets. */
  quickTallyEnabled: boolean;
  hideTimer: boolean;
}

export const defaultDisplaySettings: ShootingDisplaySettings = {
  shotMarkerScale: 1,
  previousShotsCount: 0,
  showAveragePosition: false,
  timerAutoSplit: true,
  showSplitSum: false,
  athleteSwitchBehavior: 'reassign',
  eventSwitchBehavior: 'reassign',
  showAthleteTabs: true,
  showAllZeroingTables: false,
  splitScreenEnabled: false,
  targetZoomEnabled: true,
  showDispersion: false,
  defaultClickValueMm: DEFAULT_CLICK_VALUE_MM,
  quickTallyEnabled: false,
  hideTimer: false,
};

/** What the next new recording begins with. */
interface ShootingChoices {
  /** The range lane, 1..30. */
  position: number;
  type: ShootingSessionType;
  stance: Stance;
}

/** An hour later it is another training. */
const CHOICES_LAST_MS = 3_600_000;

const storedRecord = z.record(z.string(), z.unknown());
const storedChoices = z.object({
  position: z.number(),
  type: z.enum(['training', 'zeroing', 'race']),
  stance: z.enum(['prone', 'standing']).catch('prone'),
  timestamp: z.number(),
});
const storedEvent = z.object({ eventId: z.coerce.string(), timestamp: z.number() });

// None of these fails towards its caller.

export async function loadDisplaySettings(): Promise<ShootingDisplaySettings> {
  try {
    const text = await keyValueStore.getItem(DISPLAY_SETTINGS_KEY);
    const stored = storedRecord.safeParse(text ? JSON.parse(text) : {});
    return { ...defaultDisplaySettings, ...stored.data };
  } catch (error) {
    logger.error('[shootingSettings] Error loading display settings:', error);
    return defaultDisplaySettings;
  }
}

export async function saveDisplaySettings(settings: ShootingDisplaySettings): Promise<void> {
  try {
    await keyValueStore.setItem(DISPLAY_SETTINGS_KEY, JSON.stringify(settings));
  } catch (error) {
    logger.error('[shootingSettings] Error saving display settings:', error);
  }
}

export async function loadShootingSettings(
  now: number = Date.now(),
): Promise<ShootingChoices | null> {
  try {
    const text = await keyValueStore.getItem(CHOICES_KEY);
    if (text === null) return null;
    const { timestamp, ...choices } = storedChoices.parse(JSON.parse(text));
    if (now - timestamp <= CHOICES_LAST_MS) return choices;
    await keyValueStore.removeItem(CHOICES_KEY);
  } catch (error) {
    logger.error('[shootingSettings] Error loading settings:', error);
  }
  return null;
}

export async function saveShootingSettings(
  { position, type, stance }: ShootingChoices,
  now: number = Date.now(),
): Promise<void> {
  try {
    const record = { position, type, stance, timestamp: now };
    await keyValueStore.setItem(CHOICES_KEY, JSON.stringify(record));
  } catch (error) {
    logger.error('[shootingSettings] Error saving settings:', error);
  }
}

/** Of a recording that was broken off, as by a reload. */
export async function loadOpenEvent(now: number = Date.now()): Promise<string | null> {
  try {
    const text = await keyValueStore.getItem(EVENT_KEY);
    if (text === null) return null;
    const { eventId, timestamp } = storedEvent.parse(JSON.parse(text));
    return now - timestamp <= CHOICES_LAST_MS ? eventId : null;
  } catch (error) {
    logger.error('[shootingSettings] Error loading the open event:', error);
    return null;
  }
}

/** Null once the recorder is left. */
export async function keepOpenEvent(
  eventId: string | null,
  now: number = Date.now(),
): Promise<void> {
  try {
    const record = { eventId, timestamp: now };
    if (eventId === null) await keyValueStore.removeItem(EVENT_KEY);
    else await keyValueStore.setItem(EVENT_KEY, JSON.stringify(record));
  } catch (error) {
    logger.error('[shootingSettings] Error saving the open event:', error);
  }
}
