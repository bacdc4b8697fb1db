import { createInstance } from 'i18next';
import { STORAGE_KEYS } from '@/data/storage/keys';
import { keyValueStore } from '@/platform/keyValueStore';
import { startI18n } from './startI18n';
import type { TextKey } from './textKey';

test.each([
  { device: ['de', 'cs'], saved: null, shown: 'de' },
  { device: ['sk', 'cs'], saved: null, shown: 'en' },
  { device: [null, 'cs'], saved: null, shown: 'en' },
  { device: [], saved: 'pl', shown: 'pl' },
  { device: ['de'], saved: 'fr', shown: 'fr' },
  { device: ['de'], saved: 'es', shown: 'de' },
  { device: ['de'], saved: '', shown: 'de' },
])('a $device device with "$saved" saved opens in $shown', async (start) => {
  if (start.saved !== null) await keyValueStore.setItem(STORAGE_KEYS.LANGUAGE, start.saved);
  const i18n = createInstance();
  await startI18n(i18n, start.device, keyValueStore);
  expect(i18n.t('common.save')).toBe(saveIn[start.shown]);
});

const saveIn: Record<string, string> = {
  en: 'Save',
  de: 'Speichern',
  pl: 'Zapisz',
  fr: 'Enregistrer',
};

test('a store that cannot be read leaves the device language', async () => {
  const i18n = createInstance();
  await startI18n(i18n, ['cs'], { getItem: () => Promise.reject(new Error('locked')) });
  expect(i18n.language).toBe('cs');
});

test.each([
  ['en', 0, '0 pending changes'],
  ['en', 1, '1 pending change'],
  ['cs', 3, '3 čekající změny'],
  ['cs', 5, '5 čekajících změn'],
  ['pl', 0, '0 oczekujących zmian'],
  ['pl', 5, '5 oczekujących zmian'],
  ['pl', 22, '22 oczekujące zmiany'],
  ['fr', 0, '0 modification en attente'],
])('%s counts %d: %s', async (language, count, text) => {
  const i18n = createInstance();
  await startI18n(i18n, [language], keyValueStore);
  expect(i18n.t('sync.pendingChangesCount', { count })).toBe(text);
});

test('a text writes its numbers as its language does', async () => {
  const i18n = createInstance();
  await startI18n(i18n, ['de'], keyValueStore);
  expect(i18n.t('common.kilometres', { km: 1204.5 })).toBe('1.204,5\u00a0km');
  expect(i18n.t('common.kilometres', { km: '1204.5', lng: 'en' })).toBe('1204.5 km');
});

test.each([
  { key: 'probe.run', options: { count: 5 }, shown: '5 runs' },
  {
    key: 'probe.note',
    options: { text: '<b> & {{x}} $t(common.save)' },
    shown: '<b> & {{x}} $t(common.save)!',
  },
  { key: 'probe.who', options: { context: 'female' }, shown: 'she' },
  { key: 'probe.who', options: { context: undefined }, shown: 'they' },
  { key: 'probe.who', options: { context: 'other' }, shown: 'they' },
  { key: 'probe.gone', options: { defaultValue: 'In {{days}} days', days: 2 }, shown: 'In 2 days' },
  { key: 'Error: no route', options: {}, shown: 'Error: no route' },
])('a text that Polish lacks: $key with $options is "$shown"', async ({ key, options, shown }) => {
  const i18n = createInstance();
  await startI18n(i18n, ['pl'], keyValueStore);
  i18n.addResourceBundle('en', 'translation', {
    probe: {
      run_one: '1 run',
      run_other: '{{count}} runs',
      note: '{{text}}!',
      who: 'they',
      who_female: 'she',
    },
  });
  expect(i18n.t(key as TextKey, options)).toBe(shown);
});
