import { keyValueStore } from '@/platform/keyValueStore';
import { APP_VERSION } from '@/shared/config';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { checkForUpdates, versionResultFromUpgradeRequired } from './versionCheck';

const served = {
  minimum_version: '9.0.0',
  latest_version: '9.1.0',
  force_update: true,
  update_available: true,
  update_url: 'https://store.example',
  apk_url: null,
  message: null,
  release_notes: null,
};
const hour = 60 * 60 * 1000;

const cache = (age: number, result: object) =>
  keyValueStore.setItem(
    '@version_check_cache',
    JSON.stringify({ result, cachedAt: Date.now() - age }),
  );

beforeEach(startAnew);

test('an answer is asked for once an hour, or when the user wants to know', async () => {
  server.answers['GET /app/version'] = () => served;
  const result = await checkForUpdates();
  expect(result).toMatchObject({ forceUpdate: true, requirePlayInstall: false, enabled: true });
  expect(await checkForUpdates()).toEqual(result);
  expect(server.heard('version')).toHaveLength(1);
  await checkForUpdates(true);
  expect(server.heard('version')).toHaveLength(2);
});

test('an answer that says no more than it has to forces all the same', async () => {
  server.answers['GET /app/version'] = () => ({ force_update: true });
  const result = { forceUpdate: true, updateUrl: '', apkUrl: null, message: null };
  expect(await checkForUpdates()).toMatchObject(result);
});

test.each([
  { age: 23, currentVersion: APP_VERSION, forceUpdate: true },
  { age: 25, currentVersion: APP_VERSION, forceUpdate: false },
  { age: 2, currentVersion: '1.0.0', forceUpdate: false },
])(
  'without the server an answer of $age hours ago for $currentVersion forces: $forceUpdate',
  async (row) => {
    server.answers['GET /app/version'] = () => new Refusal(404);
    await cache(row.age * hour, { currentVersion: row.currentVersion, forceUpdate: true });
    expect((await checkForUpdates()).forceUpdate).toBe(row.forceUpdate);
  },
);

test('a refusal forces the update even when it says nothing else', () => {
  expect(versionResultFromUpgradeRequired({})).toMatchObject({
    forceUpdate: true,
    minimumVersion: APP_VERSION,
    updateUrl: '',
    apkUrl: null,
  });
});
