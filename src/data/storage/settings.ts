import { logger } from '@/app/shared/logger';
import type { ConsentSettings } from '@/features/account/model/consents';
import type { DiaryVisibility } from '@/features/diary/model/diaryEntry';
import {
  DEFAULT_HEALTH_SETTINGS,
  type HealthSettings,
} from '@/features/health/model/healthSettings';
import { STORAGE_KEYS } from './keys';
import { PendingChanges } from './pendingChanges';

export type DiaryForm = 'quick' | 'full';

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
export class StoredSettings extends PendingChanges {
  // Mirrors of the profile's preferences; a sign-out clears them.
  getLanguage = () => this.text(STORAGE_KEYS.LANGUAGE);
  setLanguage = (code: string) => this.setText(STORAGE_KEYS.LANGUAGE, code);
  getWeekStartDay = () => this.text(STORAGE_KEYS.WEEK_START_DAY);
  setWeekStartDay = (day: string) => this.setText(STORAGE_KEYS.WEEK_START_DAY, day);
  getDiaryStatsSections = () => this.value<unknown>(STORAGE_KEYS.DIARY_STATS_SECTIONS, null);
  setDiaryStatsSections = (value: unknown) =>
    this.setValue(STORAGE_KEYS.DIARY_STATS_SECTIONS, value);
  getDiaryDefaultVisibility = () =>
    this.choice<DiaryVisibility>(
      STORAGE_KEYS.DIARY_DEFAULT_VISIBILITY,
      ['private', 'coach', 'team'],
      'coach',
    );
  setDiaryDefaultVisibility = (visibility: DiaryVisibility) =>
    this.setText(STORAGE_KEYS.DIARY_DEFAULT_VISIBILITY, visibility);
  getDiaryShowWeatherPrompt = async () =>
    (await this.text(STORAGE_KEYS.DIARY_SHOW_WEATHER_PROMPT)) !== 'false';
  setDiaryShowWeatherPrompt = (isShown: boolean) =>
    this.setFlag(STORAGE_KEYS.DIARY_SHOW_WEATHER_PROMPT, isShown);
  getDiaryShowKmSegments = () => this.flag(STORAGE_KEYS.DIARY_SHOW_KM_SEGMENTS);
  setDiaryShowKmSegments = (isShown: boolean) =>
    this.setFlag(STORAGE_KEYS.DIARY_SHOW_KM_SEGMENTS, isShown);
  getDiaryDefaultForm = () =>
    this.choice<DiaryForm>(STORAGE_KEYS.DIARY_DEFAULT_FORM, ['quick', 'full'], 'quick');
  setDiaryDefaultForm = (form: DiaryForm) => this.setText(STORAGE_KEYS.DIARY_DEFAULT_FORM, form);
  /** True means that the section is open. */
  getDiaryFormSections = () =>
    this.value<Record<string, boolean>>(STORAGE_KEYS.DIARY_FORM_SECTIONS, closedDiarySections);
  setDiaryFormSections = (sections: Record<string, boolean>) =>
    this.setValue(STORAGE_KEYS.DIARY_FORM_SECTIONS, sections);

  // Settings of the device; an ordinary sign-out keeps them, for the same user.
  getLastUserId = () => this.text(STORAGE_KEYS.LAST_USER_ID);
  setLastUserId = (id: string) => this.setText(STORAGE_KEYS.LAST_USER_ID, id);
  getHealthPermissionsAsked = () => this.text(STORAGE_KEYS.HEALTH_PERMISSIONS_ASKED);
  setHealthPermissionsAsked = (text: string) =>
    this.setText(STORAGE_KEYS.HEALTH_PERMISSIONS_ASKED, text);
  getOfflineOnlyMode = () => this.flag(STORAGE_KEYS.OFFLINE_ONLY_MODE);
  setOfflineOnlyMode = (isOn: boolean) => this.setFlag(STORAGE_KEYS.OFFLINE_ONLY_MODE, isOn);
  getShowSquadAttention = () => this.flag(STORAGE_KEYS.SHOW_SQUAD_ATTENTION);
  setShowSquadAttention = (isOn: boolean) => this.setFlag(STORAGE_KEYS.SHOW_SQUAD_ATTENTION, isOn);
  /** True means that the section is folded away. */
  getCollapsedSections = () =>
    this.value<Record<string, boolean>>(STORAGE_KEYS.COLLAPSED_SECTIONS, {});
  setCollapsedSections = (sections: Record<string, boolean>) =>
    this.setValue(STORAGE_KEYS.COLLAPSED_SECTIONS, sections);
  getHealthSettings = async (): Promise<HealthSettings> => ({
    ...DEFAULT_HEALTH_SETTINGS,
    ...(await this.value<Partial<HealthSettings>>(STORAGE_KEYS.HEALTH_SETTINGS, {})),
  });
  setHealthSettings = (settings: HealthSettings) =>
    this.setValue(STORAGE_KEYS.HEALTH_SETTINGS, settings);
  updateHealthSettings = (patch: Partial<HealthSettings>) =>
    this.change(async (draft) => {
      const stored = await draft.get<Partial<HealthSettings>>(STORAGE_KEYS.HEALTH_SETTINGS, {});
      draft.set(STORAGE_KEYS.HEALTH_SETTINGS, { ...DEFAULT_HEALTH_SETTINGS, ...stored, ...patch });
    });

  // Settings of the installation; nothing clears them.
  getDeviceId = () => this.text(STORAGE_KEYS.DEVICE_ID);
  setDeviceId = (id: string) => this.setText(STORAGE_KEYS.DEVICE_ID, id);
  getLedPanelDeviceId = () => this.text(STORAGE_KEYS.LED_PANEL_DEVICE_ID);
  setLedPanelDeviceId = (id: string | null) =>
    id === null
      ? this.texts.removeItem(STORAGE_KEYS.LED_PANEL_DEVICE_ID)
      : this.setText(STORAGE_KEYS.LED_PANEL_DEVICE_ID, id);
  getLedPanelBrightness = async () => {
    const level = Number.parseInt((await this.text(STORAGE_KEYS.LED_PANEL_BRIGHTNESS)) ?? '', 10);
    return Number.isNaN(level) ? null : level;
  };
  setLedPanelBrightness = (level: number) =>
    this.setText(STORAGE_KEYS.LED_PANEL_BRIGHTNESS, String(level));

  getConsentSettings = () =>
    this.value<ConsentSettings | null>(STORAGE_KEYS.CONSENT_SETTINGS, null);
  setConsentSettings = (settings: ConsentSettings) =>
    this.setValue(STORAGE_KEYS.CONSENT_SETTINGS, settings);

  /** The server's time of the last completed pull; null asks for everything. */
  async getLastSync(): Promise<string | null> {
    await this.ensureStorageSchema();
    return this.text(STORAGE_KEYS.LAST_SYNC);
  }

  setLastSync(cursor: string): Promise<void> {
    logger.info('[StorageService] Setting last sync', cursor);
    return this.setText(STORAGE_KEYS.LAST_SYNC, cursor);
  }

  async ensureStorageSchema(): Promise<void> {
    const stamped = Number(await this.text(STORAGE_KEYS.STORAGE_SCHEMA)) || 0;
    if (stamped >= STORAGE_SCHEMA_VERSION) return;
    if (await this.text(STORAGE_KEYS.LAST_SYNC)) {
      logger.warn(
        `[StorageService] Storage schema → ${STORAGE_SCHEMA_VERSION}: clearing the sync cursor so the first sync of this build pulls everything`,
        { stamped },
      );
      await this.texts.removeItem(STORAGE_KEYS.LAST_SYNC);
    }
    await this.setText(STORAGE_KEYS.STORAGE_SCHEMA, String(STORAGE_SCHEMA_VERSION));
  }

  protected text(key: string): Promise<string | null> {
    return this.texts.getItem(key);
  }

  protected setText(key: string, text: string): Promise<void> {
    return this.texts.setItem(key, text);
  }

  protected setValue(key: string, value: unknown): Promise<void> {
    return this.change(async (draft) => draft.set(key, value));
  }

  private async flag(key: string): Promise<boolean> {
    return (await this.text(key)) === 'true';
  }

  private setFlag(key: string, isOn: boolean): Promise<void> {
    return this.setText(key, String(isOn));
  }

  private async choice<Choice extends string>(
    key: string,
    choices: readonly Choice[],
    usual: Choice,
  ): Promise<Choice> {
    const text = await this.text(key);
    return choices.find((choice) => choice === text) ?? usual;
  }
}
