import { DEFAULT_HEALTH_SETTINGS } from '@/features/health/model/healthSettings';
import type { KeyValueStore } from '@/platform/keyValueStore.types';
import { createMemoryKeyValueStore } from '@/testing/memoryKeyValueStore';
import { openTestStorage } from '@/testing/openTestStorage';
import { collectionKeys } from './collections';
import { STORAGE_KEYS } from './keys';
import type { StorageService } from './storage';

type Getter = {
  [Name in keyof StorageService]: StorageService[Name] extends () => Promise<unknown>
    ? Name
    : never;
}[keyof StorageService];

let rows: KeyValueStore;
let storage: StorageService;

beforeEach(() => {
  rows = createMemoryKeyValueStore();
  storage = openTestStorage(rows);
});

const closed = {
  activities: false,
  feelings: false,
  conditions: false,
  reflections: false,
  sessions: false,
};

test.each<[Getter, unknown]>([
  ['getLanguage', null],
  ['getWeekStartDay', null],
  ['getDiaryStatsSections', null],
  ['getDiaryDefaultVisibility', 'coach'],
  ['getDiaryShowWeatherPrompt', true],
  ['getDiaryShowKmSegments', false],
  ['getDiaryDefaultForm', 'quick'],
  ['getDiaryFormSections', closed],
  ['getHealthPermissionsAsked', null],
  ['getOfflineOnlyMode', false],
  ['getShowSquadAttention', false],
  ['getCollapsedSections', {}],
  ['getHealthSettings', DEFAULT_HEALTH_SETTINGS],
  ['getCycleSettings', {}],
  ['getDeviceId', null],
  ['getLedPanelDeviceId', null],
  ['getLedPanelBrightness', null],
  ['getConsentSettings', null],
  ['getLastSync', null],
])('%s on a new device: %j', async (getter, value) => {
  expect(await storage[getter]()).toEqual(value);
});

test.each<[keyof typeof STORAGE_KEYS, string, Getter, unknown]>([
  ['DIARY_DEFAULT_VISIBILITY', 'team', 'getDiaryDefaultVisibility', 'team'],
  ['DIARY_DEFAULT_VISIBILITY', 'friends', 'getDiaryDefaultVisibility', 'coach'],
  ['DIARY_DEFAULT_FORM', 'FULL', 'getDiaryDefaultForm', 'quick'],
  ['DIARY_SHOW_WEATHER_PROMPT', 'no', 'getDiaryShowWeatherPrompt', true],
  ['OFFLINE_ONLY_MODE', 'yes', 'getOfflineOnlyMode', false],
  ['LED_PANEL_BRIGHTNESS', '80%', 'getLedPanelBrightness', 80],
  ['LED_PANEL_BRIGHTNESS', 'full', 'getLedPanelBrightness', null],
  ['COLLAPSED_SECTIONS', 'null', 'getCollapsedSections', {}],
  ['DIARY_FORM_SECTIONS', '{"plan":', 'getDiaryFormSections', closed],
  ['SHOTS', 'null', 'getShots', []],
])('%s stored as %s: %s gives %j', async (key, text, getter, value) => {
  await rows.setItem(STORAGE_KEYS[key], text);
  expect(await storage[getter]()).toEqual(value);
});

test('what is set is there at the next start', async () => {
  await storage.setDiaryShowWeatherPrompt(false);
  await storage.setOfflineOnlyMode(true);
  await storage.setLedPanelBrightness(40);
  await storage.setLedPanelDeviceId('panel');
  await storage.setCollapsedSections({ trend: true });
  const next = openTestStorage(rows);
  expect(await next.getDiaryShowWeatherPrompt()).toBe(false);
  expect(await next.getOfflineOnlyMode()).toBe(true);
  expect(await next.getLedPanelBrightness()).toBe(40);
  expect(await next.getCollapsedSections()).toEqual({ trend: true });
  await next.setLedPanelDeviceId(null);
  expect(await next.getLedPanelDeviceId()).toBeNull();
});

test('health settings gain new fields, and changes at the same moment both stand', async () => {
  await rows.setItem(STORAGE_KEYS.HEALTH_SETTINGS, '{"health_enabled":true,"future":1}');
  await Promise.all([
    storage.updateHealthSettings({ sync_sleep: false }),
    storage.updateHealthSettings({ weight_unit: 'lb' }),
  ]);
  expect(await openTestStorage(rows).getHealthSettings()).toEqual({
    ...DEFAULT_HEALTH_SETTINGS,
    health_enabled: true,
    future: 1,
    sync_sleep: false,
    weight_unit: 'lb',
  });
});

describe('the sync cursor', () => {
  const cursor = '2026-01-10T15:30:00.000Z';

  test.each([
    { stamp: null, read: null, stampAfter: '3' },
    { stamp: '2', read: null, stampAfter: '3' },
    { stamp: '3', read: cursor, stampAfter: '3' },
    { stamp: '7', read: cursor, stampAfter: '7' },
  ])('of a device with schema $stamp: $read', async ({ stamp, read, stampAfter }) => {
    if (stamp) await rows.setItem(STORAGE_KEYS.STORAGE_SCHEMA, stamp);
    await storage.setPullState({ cursor });
    expect(await storage.getLastSync()).toBe(read);
    expect(await rows.getItem(STORAGE_KEYS.STORAGE_SCHEMA)).toBe(stampAfter);
    await storage.setPullState({ cursor });
    expect(await storage.getLastSync()).toBe(cursor);
  });

  const begun = { after: '/05:a', syncedAt: cursor };
  test.each([{ cursor }, { cursor, begun }, { cursor: null, begun }])(
    'is dropped with a list that can not be read, so that the next sync brings it back: %o',
    async (state) => {
      await storage.getLastSync();
      await storage.setPullState(state);
      expect(await storage.getPullState()).toEqual(state);
      await rows.setItem(collectionKeys.diaryEntries, '[{"id":');
      expect(await storage.getDiaryEntries()).toEqual([]);
      expect(await storage.getPullState()).toEqual({ cursor: null });
    },
  );
});
