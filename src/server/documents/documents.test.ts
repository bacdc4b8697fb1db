/** @jest-environment node */
import { secureStorage } from '@/data/secure/secureStorage';
import { i18n } from '@/i18n';
import { http } from '@/platform/http';
import { shareFile } from '@/platform/shareFile';
import { API_URL } from '../apiSettings';
import { DOWNLOAD_READ_TIMEOUT_MS } from './download';
import { downloadFailureMessage } from './downloadFailure';
import { exportShootingStatsPdf } from './exportShootingStatsPdf';
import { exportStopwatch } from './exportStopwatch';
import {
  downloadAndSharePdf,
  exportEventAthletePdf,
  exportEventStartListPdf,
  exportTrainingPlanPdf,
} from './pdfDocuments';

jest.mock('@/platform/shareFile', () => ({ shareFile: jest.fn() }));

const send = jest.spyOn(http, 'send');
const pdf = async () => new Response('%PDF', { headers: { 'Content-Type': 'application/pdf' } });
const refusal = (status: number, message?: string) => async () =>
  Response.json({ message }, { status });

const figures = {
  athleteId: 'a1',
  athleteName: 'Jana Malá',
  period: '30d',
  stats: { overallAccuracy: 84, totalSessions: 2, totalShots: 50, totalHits: 42 },
  sessionIds: ['s1', 's2'],
};

beforeEach(async () => {
  jest.useFakeTimers({ now: new Date(2026, 1, 28, 23, 30) });
  send.mockReset().mockImplementation(pdf);
  jest.mocked(shareFile).mockReset();
  await secureStorage.setToken('mine');
});

test.each([
  {
    document: 'start list',
    start: () => exportEventStartListPdf('e1', ' Světový pohár', { exportMode: true }),
    path: '/events/e1/start-list-pdf',
    name: '_Svetovy_pohar_start_list_2026-02-28.pdf',
  },
  {
    document: 'shooting report',
    start: () => exportEventAthletePdf('e1', 'entry/1', 'Jana Malá', { exportMode: true }),
    path: '/events/e1/athletes/entry%2F1/shooting-pdf',
    name: 'Jana_Mala_shootings_2026-02-28.pdf',
  },
  {
    document: 'training plan',
    start: () => exportTrainingPlanPdf('p1', 'Ski Team Ö 2', { exportMode: true }),
    path: '/training-plans/p1/export-pdf',
    name: 'Ski_Team_O_2_plan_2026-02-28.pdf',
  },
])('the $document reaches the user as $name', async ({ start, path, name }) => {
  expect(await start()).toEqual({ success: true });
  const [url, { headers }] = send.mock.calls[0]!;
  expect(url).toBe(API_URL + path);
  expect(headers).toMatchObject({
    Authorization: 'Bearer mine',
    Accept: 'application/pdf',
    'X-Export-Mode': 'true',
  });
  const content = new TextEncoder().encode('%PDF');
  expect(jest.mocked(shareFile).mock.calls).toEqual([[{ name, type: 'application/pdf', content }]]);
});

const offline = i18n.t('export.networkFailed');
const report = () => downloadAndSharePdf('/report', 'report.pdf');

test.each<{ on: string; answer: () => Promise<Response>; error: string; start?: typeof report }>([
  { on: 'an empty file', answer: async () => new Response(''), error: 'Downloaded file is empty' },
  { on: 'a refusal', answer: refusal(403, 'Not yours'), error: 'Not yours' },
  {
    on: 'a refusal without words',
    answer: async () => new Response('<html>', { status: 502 }),
    error: 'Download failed',
  },
  { on: 'a missing report', answer: refusal(404, 'x'), error: 'No shooting sessions found' },
  {
    on: 'a start list without athletes',
    answer: refusal(404, 'x'),
    error: 'No athletes in this event',
    start: () => exportEventStartListPdf('e1', 'Cup'),
  },
  {
    on: 'too many requests',
    answer: refusal(429, 'x'),
    error: 'Too many requests. Please wait a moment and try again.',
  },
  {
    on: 'a dead network',
    answer: () => Promise.reject(new Error('fetch failed: request has been canceled')),
    error: offline,
  },
  {
    on: 'a broken download',
    answer: async () =>
      new Response(new ReadableStream({ start: (file) => file.error(new Error('cancel')) })),
    error: offline,
  },
])('on $on the user reads "$error"', async ({ answer, error, start = report }) => {
  send.mockImplementation(answer);
  expect(await start()).toEqual({ success: false, error });
  expect(shareFile).not.toHaveBeenCalled();
});

test('nothing is asked for without a token', async () => {
  await secureStorage.removeToken();
  expect(await report()).toEqual({ success: false, error: 'Not authenticated' });
  expect(send).not.toHaveBeenCalled();
});

test('a failure of the share sheet is told', async () => {
  jest.mocked(shareFile).mockRejectedValue(new Error('No room left'));
  expect(await report()).toEqual({ success: false, error: 'No room left' });
});

test('a download may be slow, but must not stand still', async () => {
  const { readable, writable } = new TransformStream<Uint8Array, Uint8Array>();
  const file = writable.getWriter();
  send.mockImplementation(async (_url, { signal }) => {
    signal!.addEventListener('abort', () => file.abort(signal!.reason));
    return new Response(readable);
  });
  const result = report();
  for (let part = 0; part < 5; part += 1) {
    await jest.advanceTimersByTimeAsync(DOWNLOAD_READ_TIMEOUT_MS - 1);
    await file.write(new Uint8Array(1));
  }
  await jest.advanceTimersByTimeAsync(DOWNLOAD_READ_TIMEOUT_MS);
  expect(await result).toEqual({ success: false, error: offline });
});

describe('the shooting statistics', () => {
  const link = 'https://files.example/stats.pdf';
  const linked = async () => Response.json({ data: { url: link } });

  test('are sent, and come back as a document that needs no token', async () => {
    send.mockImplementationOnce(linked);
    expect(await exportShootingStatsPdf(figures)).toEqual({ success: true });
    const [[order, { body }], [address, { headers }]] = send.mock.calls as [
      Parameters<typeof http.send>,
      Parameters<typeof http.send>,
    ];
    expect([order, JSON.parse(String(body))]).toEqual([
      `${API_URL}/shooting-stats/export-pdf`,
      figures,
    ]);
    expect([address, headers]).toEqual([link, { Accept: 'application/pdf' }]);
    const { name } = jest.mocked(shareFile).mock.calls[0]![0];
    expect(name).toBe('shooting_stats_Jana_Mala_30d.pdf');
  });

  test.each([
    { answers: [refusal(500)], error: 'Export failed' },
    { answers: [refusal(422, 'No sessions')], error: 'No sessions' },
    { answers: [refusal(200)], error: 'No download URL received' },
    { answers: [linked, refusal(404)], error: 'PDF link expired. Please try again.' },
  ])('that fail end with "$error"', async ({ answers, error }) => {
    for (const answer of answers) send.mockImplementationOnce(answer);
    expect(await exportShootingStatsPdf(figures)).toEqual({ success: false, error });
  });
});

describe('the laps of the stopwatch', () => {
  const lap = { lap_number: 1, lap_time_ms: 9000, total_time_ms: 9000, created_at: 1, note: '' };
  const figures = { best_lap_ms: 9000, worst_lap_ms: 9000, average_lap_ms: 9000 };
  const start = () => exportStopwatch({ laps: [lap], elapsed_ms: 9500, ...figures }, 'csv');

  test('are sent with nothing about the device', async () => {
    expect(await start()).toEqual({ success: true });
    const [url, { headers, body }] = send.mock.calls[0]!;
    expect([url, headers]).toEqual([
      `${API_URL}/stopwatch/export`,
      { Authorization: 'Bearer mine', 'Content-Type': 'application/json', Accept: 'text/csv' },
    ]);
    expect(JSON.parse(String(body)).laps).toEqual([
      { lap_number: 1, lap_time_ms: 9000, total_time_ms: 9000, note: null },
    ]);
    const { name } = jest.mocked(shareFile).mock.calls[0]![0];
    expect(name).toMatch(/^stopwatch_2026-0[23]-\d\dT\d\d-30-00-000Z\.csv$/);
  });

  test.each([
    { answer: refusal(401, 'x'), error: 'Session expired. Please log in again.' },
    { answer: refusal(422, 'x'), error: 'Invalid data' },
    { answer: refusal(500, 'Out of paper'), error: 'Out of paper' },
    { answer: refusal(500), error: 'Export failed' },
    { answer: async () => new Response(''), error: 'Downloaded file is empty' },
  ])('that fail end with "$error"', async ({ answer, error }) => {
    send.mockImplementation(answer);
    expect(await start()).toEqual({ success: false, error });
  });
});

test.each([
  ['java.net.UnknownHostException: Unable to resolve host "kestrova.example"', offline],
  ['Download failed', 'Download failed'],
])('%s reads "%s"', (message, text) => {
  expect(downloadFailureMessage(message, i18n.t)).toBe(text);
});
