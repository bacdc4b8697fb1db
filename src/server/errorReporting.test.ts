import { keyValueStore } from '@/platform/keyValueStore';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { ErrorReportingService } from './errorReporting';

const QUEUE_KEY = '@error_report_queue';
const queue = async () => JSON.parse((await keyValueStore.getItem(QUEUE_KEY)) ?? '[]');
const messages = (reports: { message: string }[]) => reports.map(({ message }) => message);
const sentOneByOne = () =>
  server.requests.filter(({ call }) => call === 'POST /errors').map(({ body }) => body);

let reporting: ErrorReportingService;
const report = (message: string) => reporting.reportHandledError(new Error(message));

beforeEach(async () => {
  await startAnew();
  reporting = new ErrorReportingService();
});

test('a crash reaches the server with what the developers need, within its limits', async () => {
  await reporting.initialize();
  const crash = new Error('x'.repeat(6000));
  await reporting.reportComponentError(crash, '\n    at ShotList (app.js)\n    at View', 'Home');
  const [{ message, ...body } = {}] = sentOneByOne();
  expect(message).toHaveLength(5000);
  expect(body).toMatchObject({
    severity: 'critical',
    context: { screen: 'Home', action: 'component_crash', component: 'ShotList' },
    device_info: { platform: 'android', app_version: expect.any(String) },
  });
});

test.each([
  { status: 503, isKept: true },
  { status: 401, isKept: true },
  { status: 429, isKept: true },
  { status: 422, isKept: false },
])('a report answered with $status is kept for later: $isKept', async ({ status, isKept }) => {
  jest.useFakeTimers();
  server.answers['POST /errors'] = () => new Refusal(status);
  const reported = report('crash');
  await jest.runAllTimersAsync();
  await reported;
  jest.useRealTimers();
  expect(messages(await queue())).toEqual(isKept ? ['crash'] : []);
});

test('a timer that fails at every tick is reported once', async () => {
  for (const message of ['tick', 'tick', 'press']) {
    await reporting.reportUncaughtError(new Error(message));
  }
  expect(messages(sentOneByOne() as { message: string }[])).toEqual(['tick', 'press']);
});

test('what waits goes out together, and only what was sent leaves the queue', async () => {
  const late = { message: 'late' };
  await keyValueStore.setItem(QUEUE_KEY, JSON.stringify([{ message: 'first' }]));
  server.answers['POST /errors/batch'] = async ({ body }) => {
    expect(body).toEqual({ errors: [{ message: 'first' }] });
    await keyValueStore.setItem(QUEUE_KEY, JSON.stringify([{ message: 'first' }, late]));
  };
  await reporting.processQueue();
  expect(await queue()).toEqual([late]);
});

test('long reports go out a few at a time, since the server takes no large requests', async () => {
  const queued = [1, 2, 3, 4, 5].map((number) => ({ message: `${number}${'x'.repeat(90_000)}` }));
  await keyValueStore.setItem(QUEUE_KEY, JSON.stringify(queued));
  const counts: number[] = [];
  server.answers['POST /errors/batch'] = ({ body }) => {
    counts.push((body as { errors: unknown[] }).errors.length);
  };
  await reporting.processQueue();
  expect(counts).toEqual([2, 2, 1]);
  expect(await queue()).toEqual([]);
});

test('a damaged queue loses none of the later reports, and a full one its oldest', async () => {
  server.answers['POST /errors'] = () => new Refusal(403);
  await keyValueStore.setItem(QUEUE_KEY, '[{');
  for (let index = 0; index <= 50; index += 1) await report(`${index}`);
  const kept = messages(await queue());
  expect([kept.length, kept[0], kept.at(-1)]).toEqual([50, '1', '50']);
});
