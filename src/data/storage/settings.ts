import type { ConsentSettings } from '@/features/account/model/consents';
import type { DiaryVisibility } from '@/features/diary/model/diaryEntry';
import {
  DEFAULT_HEALTH_SETTINGS,
  type HealthSettings,
} from '@/features/health/model/healthSettings';
import { logger } from '@/shared/logger';
import { STORAGE_KEYS } from './keys';
import type { StorageCore } from './storageCore';

type DiaryForm = 'quick' | 'full';

/** How far the server's records have come to this device. */
export interface PullState {
  /** The server's time of the last completed pull; null asks for everything. */
  cursor: string | null;
  /** A long answer to it that broke off. */
  begun?: {
    /** What lies behind this place is missing. */
    after: string;
    /** Of the rest, what changed later. */
    syncedAt: string;
  };
}

const closedDiarySections = {
  activities: false,
  feelings: false,
  conditions: false,
  reflections: false,
  sessions: false,
};

// This build's first sync pulls everything: older ones stored less of each row.
const STORAGE_SCHEMA_VERSION = 3;

/** Single values: preferences, settings of the device, consents, the sync cursor. */
export function storedSettings(core: StorageCore) {
  async function ensureStorageSchema(): Promise<void> {
    const stamped = Number(await text(STORAGE_KEYS.STORAGE_SCHEMA)) || 0;
    if (stamped >= STORAGE_SCHEMA_VERSION) return;
    if (await text(STORAGE_KEYS.LAST_SYNC)) {
      logger.warn(
        `[StorageService] Storage schema → ${STORAGE_SCHEMA_VERSION}: clearing the sync cursor so the first sync of this build pulls everything`,
        { stamped },
      );
      await core.texts.removeItem(STORAGE_KEYS.LAST_SYNC);
    }
    await setText(STORAGE_KEYS.STORAGE_SCHEMA, String(STORAGE_SCHEMA_VERSION));
  }

  async function getPullState(): Promise<PullState> {
    await ensureStorageSchema();
    const stored = await text(STORAGE_KEYS.LAST_SYNC);
    return stored?.startsWith('{') ? JSON.parse(stored) : { cursor: stored };
  }

  /** All in one text, so that whatever drops the cursor drops the begun answer as well. */
  function setPullState(state: PullState): Promise<void> {
    const { cursor, begun } = state;
    logger.info('[StorageService] Setting last sync', begun ? state : cursor);
    return setText(STORAGE_KEYS.LAST_SYNC, cursor && !begun ? cursor : JSON.stringify(state));
  }

  function text(key: string): Promise<string | null> {
    return core.texts.getItem(key);
  }

  function setText(key: string, text: string): Promise<void> {
    return core.texts.setItem(key, text);
  }

  async function flag(key: string): Promise<boolean> {
    return (await text(key)) === 'true';
  }

  function setFlag(key: string, isOn: boolean): Promise<void> {
    return setText(key, String(isOn));
  }

  async function choice<Choice extends string>(
    key: string,
    choices: readonly Choice[],
    usual: Choice,
  ): Promise<Choice> {
    const stored = await text(key);
    return choices.find((choice) => choice === stored) ?? usual;
  }

  return {
    // Mirrors of the profile's preferences; a sign-out clears them.
    getLanguage: () => text(STORAGE_KEYS.LANGUAGE),
    setLanguage: (code: string) => setText(STORAGE_KEYS.LANGUAGE, code),
    getWeekStartDay: () => text(STORAGE_KEYS.WEEK_START_DAY),
    setWeekStartDay: (day: string) => setText(STORAGE_KEYS.WEEK_START_DAY, day),
    getDiaryStatsSections: () => core.value<unknown>(STORAGE_KEYS.DIARY_STATS_SECTIONS, null),
    setDiaryStatsSections: (value: unknown) =>
      core.setValue(STORAGE_KEYS.DIARY_STATS_SECTIONS, value),
    getDiaryDefaultVisibility: () =>
      choice<DiaryVisibility>(
        STORAGE_KEYS.DIARY_DEFAULT_VISIBILITY,
        ['private', 'coach', 'team'],
        'coach',
      ),
    setDiaryDefaultVisibility: (visibility: DiaryVisibility) =>
      setText(STORAGE_KEYS.DIARY_DEFAULT_VISIBILITY, visibility),
    getDiaryShowWeatherPrompt: async () =>
      (await text(STORAGE_KEYS.DIARY_SHOW_WEATHER_PROMPT)) !== 'false',
    setDiaryShowWeatherPrompt: (isShown: boolean) =>
      setFlag(STORAGE_KEYS.DIARY_SHOW_WEATHER_PROMPT, isShown),
    getDiaryShowKmSegments: () => flag(STORAGE_KEYS.DIARY_SHOW_KM_SEGMENTS),
    setDiaryShowKmSegments: (isShown: boolean) =>
      setFlag(STORAGE_KEYS.DIARY_SHOW_KM_SEGMENTS, isShown),
    getDiaryDefaultForm: () =>
      choice<DiaryForm>(STORAGE_KEYS.DIARY_DEFAULT_FORM, ['quick', 'full'], 'quick'),
    setDiaryDefaultForm: (form: DiaryForm) => setText(STORAGE_KEYS.DIARY_DEFAULT_FORM, form),
    /** True means that the section is open. */
    getDiaryFormSections: () =>
      core.value<Record<string, boolean>>(STORAGE_KEYS.DIARY_FORM_SECTIONS, closedDiarySections),
    setDiaryFormSections: (sections: Record<string, boolean>) =>
      core.setValue(STORAGE_KEYS.DIARY_FORM_SECTIONS, sections),

    // Settings of the device; an ordinary sign-out keeps them, for the same user.
    getLastUserId: () => text(STORAGE_KEYS.LAST_USER_ID),
    setLastUserId: (id: string) => setText(STORAGE_KEYS.LAST_USER_ID, id),
    getHealthPermissionsAsked: () => text(STORAGE_KEYS.HEALTH_PERMISSIONS_ASKED),
    setHealthPermissionsAsked: (text: string) =>
      setText(STORAGE_KEYS.HEALTH_PERMISSIONS_ASKED, text),
    getOfflineOnlyMode: () => flag(STORAGE_KEYS.OFFLINE_ONLY_MODE),
    setOfflineOnlyMode: (isOn: boolean) => setFlag(STORAGE_KEYS.OFFLINE_ONLY_MODE, isOn),
    getShowSquadAttention: () => flag(STORAGE_KEYS.SHOW_SQUAD_ATTENTION),
    setShowSquadAttention: (isOn: boolean) => setFlag(STORAGE_KEYS.SHOW_SQUAD_ATTENTION, isOn),
    /** True means that the section is folded away. */
    getCollapsedSections: () =>
      core.value<Record<string, boolean>>(STORAGE_KEYS.COLLAPSED_SECTIONS, {}),
    setCollapsedSections: (sections: Record<string, boolean>) =>
      core.setValue(STORAGE_KEYS.COLLAPSED_SECTIONS, sections),
    getHealthSettings: async (): Promise<HealthSettings> => ({
      ...DEFAULT_HEALTH_SETTINGS,
      ...(await core.value<Partial<HealthSettings>>(STORAGE_KEYS.HEALTH_SETTINGS, {})),
    }),
    setHealthSettings: (settings: HealthSettings) =>
      core.setValue(STORAGE_KEYS.HEALTH_SETTINGS, settings),
    updateHealthSettings: (patch: Partial<HealthSettings>) =>
      core.change(async (draft) => {
        const stored = await draft.get<Partial<HealthSettings>>(STORAGE_KEYS.HEALTH_SETTINGS, {});
        draft.set(STORAGE_KEYS.HEALTH_SETTINGS, {
          ...DEFAULT_HEALTH_SETTINGS,
          ...stored,
          ...patch,
        });
      }),

    getImportedHealthKinds: () => core.value<string[]>(STORAGE_KEYS.IMPORTED_HEALTH_KINDS, []),
    setImportedHealthKinds: (kinds: string[]) =>
      core.setValue(STORAGE_KEYS.IMPORTED_HEALTH_KINDS, kinds),

    // Settings of the installation; nothing clears them.
    getDeviceId: () => text(STORAGE_KEYS.DEVICE_ID),
    setDeviceId: (id: string) => setText(STORAGE_KEYS.DEVICE_ID, id),
    getLedPanelDeviceId: () => text(STORAGE_KEYS.LED_PANEL_DEVICE_ID),
    setLedPanelDeviceId: (id: string | null) =>
      id === null
        ? core.texts.removeItem(STORAGE_KEYS.LED_PANEL_DEVICE_ID)
        : setText(STORAGE_KEYS.LED_PANEL_DEVICE_ID, id),
    getLedPanelBrightness: async () => {
      const level = Number.parseInt((await text(STORAGE_KEYS.LED_PANEL_BRIGHTNESS)) ?? '', 10);
      return Number.isNaN(level) ? null : level;
    },
    setLedPanelBrightness: (level: number) =>
      setText(STORAGE_KEYS.LED_PANEL_BRIGHTNESS, String(level)),

    getConsentSettings: () =>
      core.value<ConsentSettings | null>(STORAGE_KEYS.CONSENT_SETTINGS, null),
    setConsentSettings: (settings: ConsentSettings) =>
      core.setValue(STORAGE_KEYS.CONSENT_SETTINGS, settings),

    getPullState,

    /** The server's time of the last completed pull; null asks for everything. */
    getLastSync: async () => (await getPullState()).cursor,

    setLastSync: (cursor: string) => setPullState({ cursor }),
    setPullState,

    ensureStorageSchema,
  };
}

export type StoredSettings = ReturnType<typeof storedSettings>;
