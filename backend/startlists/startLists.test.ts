/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { createServer as createHttpServer, type RequestListener } from 'node:http';
import type { AddressInfo } from 'node:net';
import { buffer } from 'node:stream/consumers';
import { constants, deflateRawSync } from 'node:zlib';
import PDFDocument from 'pdfkit';
import { START_LIST_MAX_PDF_BYTES } from '@/features/events/startlist/model/startList';
import { START_LIST_HOST } from '@/shared/config';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { shareItem } from '../testing/sharing';
import { signInTwo } from '../testing/signIn';
import { downloadStartList } from './downloadStartList';
import { parseStartList } from './parseStartList';
import { reading, readStartListPdf } from './readStartListPdf';

/** A browser printed it: two races on two pages, the second one with an entry that stands there twice. */
const printed = readFileSync(`${__dirname}/printedByBrowser.pdf`);
const registry = `https://${START_LIST_HOST}`;

function writePdf(text: string, options: PDFKit.PDFDocumentOptions = {}): Promise<Buffer> {
  const document = new PDFDocument(options);
  document.text(text).end();
  return buffer(document);
}

/** Of some megabytes in the file each page has as many as it is told, all of spaces. */
function pdfBomb(pageCount: number, megabytes: number) {
  const spaces = deflateRawSync(Buffer.alloc(1 << 20, ' '), {
    finishFlush: constants.Z_FULL_FLUSH,
  });
  const contents = Buffer.concat([Buffer.from([0x78, 0x9c]), ...Array(megabytes).fill(spaces)]);
  const places = Array.from({ length: pageCount }, (_, index) => index + 4);
  const page = '<</Type/Page/Parent 2 0 R/MediaBox[0 0 600 800]/Contents 3 0 R>>';
  return new Uint8Array(
    Buffer.concat([
      Buffer.from(`%PDF-1.7
1 0 obj <</Type/Catalog/Pages 2 0 R>> endobj
2 0 obj <</Type/Pages/Kids[${places.map((place) => `${place} 0 R`).join(' ')}]/Count ${pageCount}>> endobj
${places.map((place) => `${place} 0 obj ${page} endobj`).join('\n')}
3 0 obj <</Length ${contents.length}/Filter/FlateDecode>> stream\n`),
      contents,
      Buffer.from('\nendstream endobj\ntrailer <</Root 1 0 R>>\n%%EOF'),
    ]),
  );
}

const pages: Record<string, RequestListener> = {
  '/download/?guid=1': (_, answer) => answer.end(printed),
  '/page': (_, answer) => answer.end('<html><h1>Start lists</h1></html>'),
  '/large': (_, answer) => answer.end(Buffer.alloc(START_LIST_MAX_PDF_BYTES + 1)),
  '/moved': (_, answer) => answer.writeHead(302, { Location: '/download/?guid=1' }).end(),
  '/abroad': (_, answer) =>
    answer.writeHead(302, { Location: 'https://elsewhere.example/list.pdf' }).end(),
  '/unsafe': (_, answer) =>
    answer.writeHead(302, { Location: `http://${START_LIST_HOST}/download/?guid=1` }).end(),
  '/circle': (_, answer) => answer.writeHead(302, { Location: '/circle' }).end(),
  '/silent': () => {},
  '/stuck': (_, answer) => answer.write('%PDF-1.7'),
};

/** Stands for the federation's registry. */
const source = createHttpServer((request, answer) => {
  const page = pages[request.url!];
  if (page) page(request, answer);
  else answer.writeHead(404).end();
});
let sourceUrl: string;

const database = freshDatabase('SQLite');
let server: Server;

beforeAll(async () => {
  await new Promise<void>((resolve) => source.listen(0, '127.0.0.1', resolve));
  sourceUrl = `http://127.0.0.1:${(source.address() as AddressInfo).port}`;
  server = await database.startServer({ startListSource: sourceUrl });
});

afterAll(() => {
  source.closeAllConnections();
  source.close();
});

async function holdEvent() {
  const users = await signInTwo(server);
  const event = {
    id: randomUUID(),
    name: 'Cup',
    event_date: '2026-02-14',
    event_type: 'competition',
  };
  await users.phone.sync({ events: [event] });
  const route = `/events/${event.id}/start-list/parse`;

  async function send(pdf: Uint8Array<ArrayBuffer>) {
    const form = new FormData();
    form.append('file', new File([pdf], 'list.pdf', { type: 'application/pdf' }));
    const headers = { Authorization: `Bearer ${users.phone.token}` };
    const answer = await fetch(`${server.url}/api${route}`, {
      method: 'POST',
      headers,
      body: form,
    });
    return { status: answer.status, body: await answer.json() };
  }
  const follow = (url: string) => users.phone.call(`POST ${route}`, { url });
  return { ...users, event, route, send, follow };
}

const list = {
  title: 'Český pohár v biatlonu',
  race: 'Sprint',
  date: '2026-02-14',
  first_start: '10:00:30',
};

test('a PDF of another program is read whole, sent or behind a link', async () => {
  const { send, follow } = await holdEvent();
  const sent = await send(new Uint8Array(printed));
  expect(sent).toMatchObject({ status: 200, body: { data: { source: 'pdf', ...list } } });
  const { rows } = sent.body.data;
  expect(rows[1]).toEqual({
    bib: '2',
    wave: null,
    name: 'ŠÍPEK-LÓRÁNT Ana',
    birth_year: 2007,
    category: 'JW',
    nation: 'CZE',
    club: 'KB Jilemnice',
    start_time: '10:01:00',
    printed_start: '10:01:00',
  });
  const names = rows.map(({ bib, name }: { bib: string; name: string }) => `${bib} ${name}`);
  expect(names).toEqual([
    '1 NOVÁK Jan',
    '2 ŠÍPEK-LÓRÁNT Ana',
    '3 Łukaszewska Żaneta',
    '4 Šípek Ondřej',
    '1 Němcová Eva',
  ]);

  for (const path of ['/download/?guid=1', '/moved']) {
    const followed = await follow(registry + path);
    expect(followed).toMatchObject({ status: 200, body: { data: { source: 'url', rows } } });
  }
});

test('a name whose letters the file holds in pieces is one word', async () => {
  const document = new PDFDocument();
  document.text('12 KOWALSKA Zo', { continued: true }).font('Helvetica-Bold');
  document.text('fi', { continued: true }).font('Helvetica').text('a 05 W 10:00:00').end();
  const { send } = await holdEvent();
  const { body } = await send(new Uint8Array(await buffer(document)));
  expect(body.data.rows).toMatchObject([{ bib: '12', name: 'KOWALSKA Zofia' }]);
});

test('the last entry, alone on its page, has its columns from the page before', () => {
  const pages = ['HILL Ida', 'LAKE Jan', 'WOOD Ota', 'RIVER Kim'].map((name, index) =>
    [`${index + 1}`, ...name.split(' '), 'GER', '2005', `10:0${index}:00`].map((text, column) => ({
      text,
      x: [0, 50, 104, 200, 250, 300][column]!,
      y: 100 + 20 * (index % 3),
      w: 50,
      h: 10,
    })),
  );
  const { rows } = parseStartList([pages.slice(0, 3).flat(), pages[3]!], 2026);
  expect(rows.map(({ name }) => name)).toEqual(['HILL Ida', 'LAKE Jan', 'WOOD Ota', 'RIVER Kim']);
});

test('the headings of the first page hold for the next one', () => {
  const lineOf = (texts: readonly string[], row: number) =>
    texts.map((text, column) => ({ text, x: 90 * column, y: 40 + 20 * row, w: 50, h: 10 }));
  const pageOf = (first: number) =>
    ['Ida', 'Jan', 'Ota', 'Kim'].map((name, index) => {
      const [bib, minute] = [first + index, 10 + index];
      return [`${bib}`, `HILL-${name}`, name, `${9 - index}`, `10:${minute}:00`, `11:${minute}:00`];
    });
  const heading = ['Bib', 'Name', 'First', 'Lane', 'Start', 'Finish'];
  const pages = [[heading, ...pageOf(1)], pageOf(5)].map((lines) => lines.flatMap(lineOf));
  const { rows, unparsed_lines } = parseStartList(pages, 2026);
  expect(rows.map(({ bib }) => bib)).toEqual(['1', '2', '3', '4', '5', '6', '7', '8']);
  expect(rows.at(-1)).toMatchObject({ name: 'HILL-Kim Kim', start_time: '10:13:00' });
  expect(unparsed_lines).toBe(0);
});

test('ranks are no years of birth, also on a page that has none below ten', () => {
  const pageOf = (first: number) =>
    Array.from({ length: 9 }, (_, at) => [
      first + at,
      'HILL',
      'Ida',
      'CZE',
      first + at,
      `10:${10 + at}`,
    ]);
  const pages = [pageOf(1), pageOf(10), pageOf(19)].map((lines) =>
    lines.flatMap((texts, row) =>
      texts.map((text, column) => ({
        text: `${text}`,
        x: 90 * column,
        y: 40 + 20 * row,
        w: 50,
        h: 10,
      })),
    ),
  );
  const { rows } = parseStartList(pages, 2026);
  expect(new Set(rows.map(({ birth_year }) => birth_year))).toEqual(new Set([null]));
  expect(rows).toHaveLength(27);
});

test('of a list that counts from 0:00 older apps get no times, and newer ones what it prints', async () => {
  const { send } = await holdEvent();
  const lines = ['1 HILL Ida 05 W 0:30', '2 LAKE Eva 05 W 1:00', '3 10:05', '4 WOOD Eva 05 W 1:30'];
  const { body } = await send(new Uint8Array(await writePdf(lines.join('\n'))));
  expect(body.data).toMatchObject({
    first_start: null,
    rows: ['0:30', '1:00', '1:30'].map((printed_start) => ({ start_time: null, printed_start })),
  });
});

test('a list over midnight begins before it', async () => {
  const { send } = await holdEvent();
  const lines = ['1 HILL Ida 05 W 23:59:00', '2 LAKE Eva 05 W 23:59:30', '3 WOOD Eva 05 W 0:00:00'];
  const { body } = await send(new Uint8Array(await writePdf(lines.join('\n'))));
  expect(body.data.first_start).toBe('23:59:00');
});

const wrong = { errors: { url: [expect.any(String)] } };
const failed = { code: 'start_list_fetch_failed' };

test.each([
  { link: 'https://elsewhere.example/list.pdf', refusal: wrong },
  { link: `http://${START_LIST_HOST}/download/?guid=1`, refusal: wrong },
  { link: `${registry}.elsewhere.example/`, refusal: wrong },
  { link: `${registry}:8443/download/?guid=1`, refusal: wrong },
  { link: 'list.pdf', refusal: wrong },
  { link: `${registry}/abroad`, refusal: wrong },
  { link: `${registry}/unsafe`, refusal: wrong },
  { link: `${registry}/large`, refusal: wrong },
  { link: `${registry}/page`, refusal: wrong },
  { link: `${registry}/gone`, refusal: failed },
  { link: `${registry}/circle`, refusal: failed },
])('$link is refused', async ({ link, refusal }) => {
  const { follow } = await holdEvent();
  expect(await follow(link)).toMatchObject({ status: 422, body: refusal });
});

test.each(['/silent', '/stuck'])(
  '%s: a registry that stops answering is given up',
  async (path) => {
    await expect(downloadStartList(registry + path, sourceUrl, 300)).rejects.toMatchObject({
      status: 422,
      details: { members: { code: 'start_list_fetch_failed' } },
    });
  },
);

test('what is no start list is refused', async () => {
  const { send } = await holdEvent();
  const unreadable = { status: 422, body: { errors: { file: [expect.any(String)] } } };
  expect(await send(new Uint8Array(Buffer.from('%PDF-1.7 and nothing else')))).toMatchObject(
    unreadable,
  );
  const locked = await writePdf('12 NOVAK Eva 05 W 10:00:00', { userPassword: 'ski' });
  expect(await send(new Uint8Array(locked))).toMatchObject(unreadable);
  expect(await send(new Uint8Array(START_LIST_MAX_PDF_BYTES + 1))).toMatchObject(unreadable);
  expect(await send(new Uint8Array(await writePdf('Menu of the day')))).toMatchObject({
    status: 422,
    body: { code: 'start_list_empty' },
  });
});

test('a PDF that would keep its reader busy for long is given up', async () => {
  const start = Date.now();
  expect(await readStartListPdf(pdfBomb(5000, 8), 2026, 3000)).toBeNull();
  expect(Date.now() - start).toBeGreaterThan(2900);
});

test('a PDF that would fill the memory is given up, and takes none of the server', async () => {
  const [start, before] = [Date.now(), process.memoryUsage.rss()];
  const limit = 50_000;
  let most = 0;
  const timer = setInterval(() => {
    most = Math.max(most, process.memoryUsage.rss() - before);
  }, 20);
  expect(await readStartListPdf(pdfBomb(1, 6000), 2026, limit)).toBeNull();
  clearInterval(timer);
  expect(Date.now() - start).toBeLessThan(limit);
  expect(most).toBeLessThan(200 * 1024 * 1024);
});

test('of several such PDFs one after the other is read, or nobody else’s would be', async () => {
  const { send } = await holdEvent();
  const { longest } = reading;
  reading.longest = 2000;
  const bomb = pdfBomb(5000, 8);
  const ends = await Promise.all([1, 2, 3].map(() => send(bomb).then(() => Date.now())));
  expect(Math.max(...ends) - Math.min(...ends)).toBeGreaterThan(3900);
  reading.longest = longest;
}, 30_000);

test('only who may change the event has lists read, ten in a minute', async () => {
  const { event, route, laptop, other, follow } = await holdEvent();
  const body = { url: `${registry}/gone` };
  expect(await laptop.call(`POST ${route}`, body)).toMatchObject({ status: 404 });
  await shareItem(server, 'event', event.id, other);
  expect(await laptop.call(`POST ${route}`, body)).toMatchObject({ status: 403 });

  const statuses: number[] = [];
  for (let count = 0; count <= 10; count++) statuses.push((await follow(body.url)).status);
  expect(statuses).toEqual([...Array(10).fill(422), 429]);
});
