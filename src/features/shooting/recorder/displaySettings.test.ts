import { keyValueStore } from '@/platform/keyValueStore';
import {
  defaultDisplaySettings,
  loadDisplaySettings,
  loadShootingSettings,
  saveDisplaySettings,
  saveShootingSettings,
} from './displaySettings';

test.each([
  { stored: '{"showDispersion":true,"newer":1}', read: { showDispersion: true, newer: 1 } },
  { stored: '[true]', read: {} },
  { stored: '{broken', read: {} },
])('the stored settings $stored lie over the defaults', async ({ stored, read }) => {
  await keyValueStore.setItem('@shooting_display_settings', stored);
  expect(await loadDisplaySettings()).toEqual({ ...defaultDisplaySettings, ...read });
});

test('saved settings come back', async () => {
  const settings = { ...defaultDisplaySettings, shotMarkerScale: 2, hideTimer: true };
  await saveDisplaySettings(settings);
  expect(await loadDisplaySettings()).toEqual(settings);
});

const minutes = (count: number) => count * 60_000;

test('the last choices hold for an hour', async () => {
  const choices = { position: 12, type: 'race', stance: 'standing' } as const;
  await saveShootingSettings(choices, 0);
  expect(await loadShootingSettings(minutes(59))).toEqual(choices);
  expect(await loadShootingSettings(minutes(61))).toBeNull();
  expect(await loadShootingSettings(minutes(1))).toBeNull();
});

test('choices without a stance mean prone, unreadable ones nothing', async () => {
  const stored = { position: 3, type: 'zeroing', stance: '', timestamp: 0 };
  await keyValueStore.setItem('@shooting_settings', JSON.stringify(stored));
  expect(await loadShootingSettings(0)).toEqual({ position: 3, type: 'zeroing', stance: 'prone' });
  await keyValueStore.setItem('@shooting_settings', '7');
  expect(await loadShootingSettings(0)).toBeNull();
});
