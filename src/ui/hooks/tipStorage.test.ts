/*
 * Checks both the answers and the exact text left under the key. Each instance reads the stored
 * list once and then answers from memory, so a new instance stands for the next start of the app.
 */
import { keyValueStore } from '@/platform/keyValueStore';
import { TipStorageService } from './tipStorage';

const KEY = '@kestrova:seen_tips';

test('dismissed tips are there at the next start, in their order, until they are reset', async () => {
  const tips = new TipStorageService();
  // The three calls overlap: they await the same read, then each adds to the same set before it
  // writes. The second "swipe" adds nothing, and the later writes hold both tips.
  await Promise.all([tips.markSeen('swipe'), tips.markSeen('zoom'), tips.markSeen('swipe')]);
  expect(await keyValueStore.getItem(KEY)).toBe('["swipe","zoom"]');

  const nextStart = new TipStorageService();
  expect(await nextStart.isSeen('zoom')).toBe(true);
  expect(await nextStart.isSeen('filter')).toBe(false);
  await nextStart.resetAllTips();
  expect(await nextStart.isSeen('zoom')).toBe(false);
  expect(await keyValueStore.getItem(KEY)).toBeNull();
});

// The first text fails to parse; the second parses, but is no list. Either way the next dismissal
// writes a fresh list over it.
test.each(['not json', '{"swipe":true}'])('starts anew when %s is stored', async (stored) => {
  await keyValueStore.setItem(KEY, stored);
  const tips = new TipStorageService();
  expect(await tips.isSeen('swipe')).toBe(false);
  await tips.markSeen('swipe');
  expect(await keyValueStore.getItem(KEY)).toBe('["swipe"]');
});

test('a device that cannot store still hides a dismissed tip until the next start', async () => {
  const setItem = jest.spyOn(keyValueStore, 'setItem').mockRejectedValue(new Error('disk full'));
  const tips = new TipStorageService();
  await tips.markSeen('swipe');
  await tips.markTutorialCompleted();
  setItem.mockRestore();
  // The tip was added to the instance's set before the write failed. The tutorial flag has no copy
  // in memory, so its failed write leaves nothing to find.
  expect(await tips.isSeen('swipe')).toBe(true);
  expect(await tips.isTutorialCompleted()).toBe(false);
});

test('the tutorial is completed once, until it is reset', async () => {
  const tips = new TipStorageService();
  await tips.markTutorialCompleted();
  expect(await new TipStorageService().isTutorialCompleted()).toBe(true);
  await tips.resetTutorial();
  expect(await tips.isTutorialCompleted()).toBe(false);
});
