import { STORAGE_KEYS } from '@/data/storage/keys';
import type { GpsFix } from '@/platform/positionWatch.types';
import { apiClient } from '@/server/apiClient';
import type { LiveMapPoint } from '@/server/endpoints/liveMapCalls';
import { keyValueStore } from '@/testing/memoryKeyValueStore';
import {
  isLiveMapBusyError,
  isLiveMapSupersededError,
  LiveMapBroadcaster,
  LiveMapBuffer,
  type LiveMapState,
  parseLiveMapJoinPayload,
} from '.';

const START = Date.parse('2026-02-14T09:00:00Z');
/** Degrees of latitude for a metre. */
const METRE = 360 / (Math.PI * 12_742_000);

const joined = { live_map_id: 'm1', participant_id: 'p1', display_name: 'Eva' };
type Readings = Parameters<LiveMapBroadcaster['submit']>[1];
const noReadings: Readings = { distanceMetres: null, elapsedSeconds: null };

/** A broadcaster whose clock, timer and server the test holds. */
function setUp() {
  let now = START;
  let retry: { run: () => void; at: number } | null = null;
  const sent: LiveMapPoint[][] = [];
  let answer: (batch: LiveMapPoint[]) => Promise<unknown> = async () => null;
  jest.spyOn(apiClient, 'joinLiveMap').mockImplementation(async () => ({ data: joined }));
  const leave = jest.spyOn(apiClient, 'leaveLiveMap').mockResolvedValue(null);
  jest.spyOn(apiClient, 'sendLivePositions').mockImplementation(async (_, batch) => {
    sent.push(batch);
    return answer(batch);
  });
  const buffer = new LiveMapBuffer({ now: () => now });
  const broadcaster = new LiveMapBroadcaster({
    buffer,
    now: () => now,
    scheduleRetry: (run, delay) => {
      const own = { run, at: now + delay };
      retry = own;
      return () => {
        if (retry === own) retry = null;
      };
    },
  });
  const settle = () => new Promise<void>((resolve) => setTimeout(resolve, 5));
  return {
    broadcaster,
    buffer,
    sent,
    leave,
    answerWith: (next: typeof answer) => {
      answer = next;
    },
    refuseWith: (error: unknown) => {
      answer = () => Promise.reject(error);
    },
    /** How long until the scheduled retry, in seconds. */
    get wait() {
      return retry && (retry.at - now) / 1000;
    },
    async retry() {
      now = retry!.at;
      const { run } = retry!;
      retry = null;
      run();
      await settle();
    },
    setClockBack(seconds: number) {
      now -= seconds * 1000;
    },
    /** A fix so many seconds and metres after the start. */
    async ride(seconds: number, metres: number, readings = noReadings, fix: Partial<GpsFix> = {}) {
      now = Math.max(now, START + seconds * 1000);
      const place = { latitude: 50 + metres * METRE, longitude: 15 };
      const timestamp = START + seconds * 1000;
      broadcaster.submit({ ...place, timestamp, accuracy: 5, speed: null, ...fix }, readings);
      await settle();
    },
  };
}

const timesOf = (batches: LiveMapPoint[][]) =>
  batches.flat().map(({ captured_at }) => (Date.parse(captured_at) - START) / 1000);

afterEach(() => jest.restoreAllMocks());

test.each([
  {
    text: ' KS:LIVE:0123456789ABCDEF0123456789abcdef\n',
    token: '0123456789abcdef0123456789abcdef',
  },
  { text: `ks:live:${'a'.repeat(31)}`, token: null },
  { text: `ks:live:${'a'.repeat(33)}`, token: null },
  { text: `ks:live:${'g'.repeat(32)}`, token: null },
])('the code $text leads to $token', ({ text, token }) => {
  expect(parseLiveMapJoinPayload(text)).toBe(token);
});

test('sends the places that are an interval and 20 metres apart', async () => {
  const { broadcaster, sent, ride } = setUp();
  await ride(0, 0);
  await broadcaster.join('code');
  await ride(1, 0, { distanceMetres: 12.5, elapsedSeconds: -3 });
  await ride(10.9, 100);
  await ride(11, 19.9);
  await ride(12, 20.1, { distanceMetres: Number.NaN, elapsedSeconds: 7.4 });
  broadcaster.pause();
  await ride(30, 500);
  broadcaster.resume();
  await ride(31, 21);
  expect(timesOf(sent)).toEqual([1, 12, 31]);
  const [first, second] = sent.flat();
  expect(first).toMatchObject({ distance_m: 13, elapsed_seconds: 0, accuracy_m: 5 });
  expect(second).toMatchObject({ distance_m: null, elapsed_seconds: 7 });
});

test('whose phone has its clock set back stays on the map, the latest place last', async () => {
  const { broadcaster, sent, ride } = setUp();
  await broadcaster.join('code');
  const places = [
    [600, 0],
    [300, 30],
    [310, 60],
    [320, 90],
    // The clock was right before.
    [700, 120],
  ] as const;
  for (const [seconds, metres] of places) await ride(seconds, metres);
  expect(timesOf(sent)).toEqual([600, 610, 620, 700]);
});

test.each([
  { error: {}, waits: [10, 10, 20, 40, 80, 160, 300, 300], lastError: 'network' },
  { error: { status: 503 }, waits: [10, 10, 20], lastError: 'network' },
  { error: { status: 401 }, waits: [30, 30], lastError: 'unauthorized' },
  { error: { status: 429, retryAfter: 2 }, waits: [10], lastError: 'rate_limited' },
  { error: { status: 429, retryAfter: Number.NaN }, waits: [60], lastError: 'rate_limited' },
  { error: { status: 429, retryAfter: 1000 }, waits: [300], lastError: 'rate_limited' },
])('after $error it waits $waits seconds and keeps the point', async (given) => {
  const phone = setUp();
  await phone.broadcaster.join('code');
  phone.refuseWith(given.error);
  await phone.ride(0, 0);
  const waits = [phone.wait];
  while (waits.length < given.waits.length) {
    await phone.retry();
    waits.push(phone.wait);
  }
  expect(waits).toEqual(given.waits);
  expect(phone.broadcaster.getState()).toMatchObject({
    lastError: given.lastError,
    bufferedPoints: 1,
  });
  phone.answerWith(async () => null);
  await phone.retry();
  expect(phone.broadcaster.getState()).toMatchObject({ lastError: null, bufferedPoints: 0 });
  expect(phone.wait).toBeNull();
});

test('a wait for the network doesn’t grow when the phone’s clock is set back', async () => {
  const phone = setUp();
  await phone.broadcaster.join('code');
  phone.refuseWith({});
  await phone.ride(3600, 0);
  phone.answerWith(async () => null);
  phone.setClockBack(3600);
  await phone.ride(20, 50);
  await phone.ride(40, 100);
  expect(phone.broadcaster.getState()).toMatchObject({ lastError: null, bufferedPoints: 0 });
});

test('a batch that the server refuses costs no other', async () => {
  const phone = setUp();
  await phone.broadcaster.join('code');
  phone.refuseWith({ status: 422 });
  await phone.ride(0, 0);
  expect(await phone.buffer.size()).toBe(0);
  phone.answerWith(async () => null);
  await phone.ride(10, 30);
  expect(timesOf(phone.sent)).toEqual([0, 10]);
  expect(phone.broadcaster.getState().lastError).toBeNull();
});

test('a map that has ended is left, and another can be joined', async () => {
  const phone = setUp();
  const states: LiveMapState[] = [];
  phone.broadcaster.subscribe(({ session }) => {
    if (session) throw new Error('a screen that broke');
  });
  phone.broadcaster.subscribe((state) => states.push(state));
  await phone.broadcaster.join('code');
  const refusal = await phone.broadcaster.join('other').catch((error) => error);
  expect(isLiveMapBusyError(refusal) && refusal.activeSession.liveMapId).toBe('m1');
  phone.refuseWith({ status: 404 });
  await phone.ride(0, 0);
  expect(states.at(-1)).toMatchObject({ session: null, lastError: 'ended', bufferedPoints: 0 });
  expect(await phone.buffer.size()).toBe(0);
  expect(phone.leave).not.toHaveBeenCalled();
  await phone.broadcaster.join('other');
  expect(states.at(-1)).toMatchObject({ session: { liveMapId: 'm1' }, lastError: null });
});

test('of two codes read at once the first one holds, with the places that wait for it', async () => {
  const phone = setUp();
  let answerSecond = () => {};
  const second = new Promise<{ data: typeof joined }>((resolve) => {
    answerSecond = () => resolve({ data: { ...joined, live_map_id: 'm2' } });
  });
  const late = phone.broadcaster.join('code');
  jest.spyOn(apiClient, 'joinLiveMap').mockReturnValue(second);
  const refused = phone.broadcaster.join('other').catch((error) => error);
  await late;
  phone.refuseWith({});
  await phone.ride(0, 0);
  answerSecond();
  expect(isLiveMapBusyError(await refused)).toBe(true);
  expect(await phone.buffer.size()).toBe(1);
});

test('whoever stops while joining is on no map', async () => {
  const { broadcaster, leave } = setUp();
  const join = broadcaster.join('code').catch((error) => error);
  await broadcaster.stop();
  expect(isLiveMapSupersededError(await join)).toBe(true);
  expect(broadcaster.getSession()).toBeNull();
  expect(leave).not.toHaveBeenCalled();
});

test('the buffer takes nothing broken or old from the storage, and 600 points at most', async () => {
  const pointAt = (ageMs: number) => ({
    captured_at: new Date(START - ageMs).toISOString(),
    lat: 50,
    lng: 15,
    accuracy_m: null,
    distance_m: null,
    elapsed_seconds: null,
  });
  const [old, kept] = [pointAt(30 * 60_000 + 1), pointAt(30 * 60_000)];
  const stored = [old, null, { ...kept, lat: '50' }, { ...kept, captured_at: 'noon' }, kept];
  await keyValueStore.setItem(STORAGE_KEYS.LIVE_MAP_BUFFER, JSON.stringify(stored));
  const buffer = new LiveMapBuffer({ now: () => START });
  expect(await buffer.peek()).toEqual([kept]);
  expect(await buffer.drop([{ ...kept }])).toBe(1);
  const added = Array.from({ length: 600 }, (_, index) => pointAt(600 - index));
  expect(await buffer.append(added)).toBe(600);
  expect(await buffer.peek()).toEqual(added.slice(0, 60));
  expect(await buffer.drop(await buffer.peek())).toBe(540);
  expect(JSON.parse((await keyValueStore.getItem(STORAGE_KEYS.LIVE_MAP_BUFFER))!)).toHaveLength(
    540,
  );
  await buffer.clear();
  expect(await keyValueStore.getItem(STORAGE_KEYS.LIVE_MAP_BUFFER)).toBeNull();

  await keyValueStore.setItem(STORAGE_KEYS.LIVE_MAP_BUFFER, '[{');
  expect(await new LiveMapBuffer().pruneStored()).toBe(0);
  expect(await keyValueStore.getItem(STORAGE_KEYS.LIVE_MAP_BUFFER)).toBeNull();
});
