/*
 * Follows preference changes from being queued, through being sent, to being cleared, on the real
 * queue and its key-value store. Sending is played by taking the payload and later handing it back
 * as what the server took.
 */
import { storage } from '@/data/storage/storage';
import { keyValueStore } from '@/platform/keyValueStore';
import {
  buildProfileChangesPayload,
  clearSentProfilePrefs,
  getPendingProfilePrefs,
  queueProfilePrefChange,
} from './profilePreferences';

const changeQueued = jest.fn();
storage.listeners.changeQueued = changeQueued;

/**
 * Reads through the queue's public functions; undefined means that nothing waits.
 */
const waiting = async (userId = 'jana') =>
  buildProfileChangesPayload(await getPendingProfilePrefs(userId));

test('the last value of each preference waits, for its own user', async () => {
  const mails = { weekly_report: false };
  // Started together, these still run one after another, so neither change for jana overwrites the
  // other's. The undefined language is dropped.
  await Promise.all([
    queueProfilePrefChange('jana', { week_start_day: 'sunday', diary_show_km_segments: false }),
    queueProfilePrefChange('jana', { week_start_day: 'monday', language: undefined }),
    queueProfilePrefChange('petr', { email_preferences: mails }),
  ]);
  expect(await waiting()).toEqual({ week_start_day: 'monday', diary_show_km_segments: false });
  expect(await waiting('petr')).toEqual({ email_preferences: mails });
  expect(changeQueued).toHaveBeenCalledTimes(3);

  // A copy, as after a trip to the server: kinds of mail are compared one by one, not by object
  // identity.
  await clearSentProfilePrefs('petr', { email_preferences: { ...mails } });
  await clearSentProfilePrefs('jana', (await waiting())!);
  // An emptied queue removes its key instead of storing an empty entry.
  expect(await keyValueStore.getAllKeys()).toEqual([]);
});

test('what changed while it was sent stays', async () => {
  await queueProfilePrefChange('jana', { week_start_day: 'sunday', language: 'cs' });
  const sent = (await waiting())!;
  await queueProfilePrefChange('jana', { week_start_day: 'saturday' });
  const { changed_at } = await getPendingProfilePrefs('jana');
  // Language still equals what was sent and goes; the week start was sent as sunday, is now
  // saturday, and stays with its time.
  await clearSentProfilePrefs('jana', sent);
  expect(await getPendingProfilePrefs('jana')).toEqual({
    prefs: { week_start_day: 'saturday' },
    changed_at,
  });
});

test('kinds of mail wait one by one', async () => {
  await queueProfilePrefChange('jana', { email_preferences: { comments: false } });
  await queueProfilePrefChange('jana', { email_preferences: { shares: false } });
  const sent = (await waiting())!;
  expect(sent).toEqual({ email_preferences: { comments: false, shares: false } });
  await queueProfilePrefChange('jana', { email_preferences: { shares: true } });
  // Comments were false both times and are cleared; shares went out as false but is now true, so
  // it waits.
  await clearSentProfilePrefs('jana', sent);
  expect(await waiting()).toEqual({ email_preferences: { shares: true } });
});

// Broken JSON, a value that is no object, and null `prefs`, which `typeof` alone would let pass as
// an object.
test.each(['{', '7', '{"prefs":null}'])(
  'an unreadable entry counts as nothing: %s',
  async (text) => {
    await keyValueStore.setItem('@kestrova:pending_profile_prefs:jana', text);
    expect(await waiting()).toBeUndefined();
    await queueProfilePrefChange('jana', { language: 'pl' });
    expect(await waiting()).toEqual({ language: 'pl' });
  },
);

test('a failed write reaches its caller, and the next one goes on', async () => {
  // Fails one write only, so the second change meets a working store.
  jest.spyOn(keyValueStore, 'setItem').mockRejectedValueOnce(new Error('The disk is full'));
  const failed = queueProfilePrefChange('jana', { language: 'fr' });
  // Queued before the first has failed, to show that a rejection doesn't block the chain.
  const next = queueProfilePrefChange('jana', { language: 'de' });
  await expect(failed).rejects.toThrow('The disk is full');
  await next;
  expect(await waiting()).toEqual({ language: 'de' });
});
