/*
 * Checks the order and timing of `PictureFeed` with fake timers, so that seconds of waiting pass
 * at once. `open` builds a feed whose send function notes each picture when its sending begins;
 * the tests move the clock and compare that list.
 */
import { PictureFeed } from './PictureFeed';

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

/** Each picture takes 100 ms; those in `refused` fail the first time. */
function open({ gapMs = 0, refused = [] as string[] } = {}) {
  const sent: string[] = [];
  const feed = new PictureFeed<string>(async (picture) => {
    const isFirst = !sent.includes(picture);
    sent.push(picture);
    await new Promise((resolve) => setTimeout(resolve, 100));
    return !(isFirst && refused.includes(picture));
  }, gapMs);
  return { feed, sent };
}

// B is replaced by C while A is under way. The last C is sent although it was shown before, as
// each call of `show` counts as new.
test('one at a time, then the newest', async () => {
  const { feed, sent } = open();
  for (const picture of ['A', 'B', 'C']) feed.show(picture);
  await jest.advanceTimersByTimeAsync(1000);
  feed.show('C');
  expect(sent).toEqual(['A', 'C', 'C']);
});

// A starts at 0 and B may start at 400: at 350 it still waits, at 450 it is out.
test('a slow panel gets its pause', async () => {
  const { feed, sent } = open({ gapMs: 400 });
  feed.show('A');
  await jest.advanceTimersByTimeAsync(200);
  feed.show('B');
  await jest.advanceTimersByTimeAsync(150);
  expect(sent).toEqual(['A']);
  await jest.advanceTimersByTimeAsync(100);
  expect(sent).toEqual(['A', 'B']);
});

test('the clock of the phone is set back while a picture is under way', async () => {
  const { feed, sent } = open({ gapMs: 400 });
  feed.show('A');
  jest.setSystemTime(Date.now() - 300_000);
  feed.show('B');
  await jest.advanceTimersByTimeAsync(600);
  expect(sent).toEqual(['A', 'B']);
});

// A fails at 100 ms and is repeated at 1100. B is already under way when the feed stops, so it is
// noted once.
test('what failed is tried again, but not once the feed has stopped', async () => {
  const { feed, sent } = open({ refused: ['A', 'B'] });
  feed.show('A');
  await jest.advanceTimersByTimeAsync(1500);
  expect(sent).toEqual(['A', 'A']);
  feed.show('B');
  feed.stop();
  await jest.advanceTimersByTimeAsync(3000);
  expect(sent).toEqual(['A', 'A', 'B']);
});
