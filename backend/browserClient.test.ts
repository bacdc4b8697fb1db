/** @jest-environment node */
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import type { Server } from './createServer';
import { readSettings } from './settings';
import { freshDatabase } from './testing/freshDatabase';

const database = freshDatabase('SQLite');
const clientDir = mkdtempSync(join(tmpdir(), 'kestrova-client-'));
const script = '/_expo/static/js/web/index-9a3005d5a2498322a09129254db4ef8b.js';
let server: Server;

beforeAll(async () => {
  mkdirSync(join(clientDir, '_expo/static/js/web'), { recursive: true });
  writeFileSync(join(clientDir, 'index.html'), 'the page');
  writeFileSync(join(clientDir, script), 'the script');
  server = await database.startServer({ clientDir });
});

afterAll(() => rmSync(clientDir, { recursive: true }));

test.each([
  { path: '/', content: 'the page', caching: 'no-cache' },
  { path: '/athletes/12?tab=stats', content: 'the page', caching: 'no-cache' },
  { path: '/..%2f..%2fetc%2fpasswd', content: 'the page', caching: 'no-cache' },
  { path: script, content: 'the script', caching: 'public, max-age=31536000, immutable' },
])('$path gives $content', async ({ path, content, caching }) => {
  const answer = await fetch(server.url + path);
  expect(answer.status).toBe(200);
  expect(await answer.text()).toBe(content);
  expect(answer.headers.get('Cache-Control')).toBe(caching);
  expect(answer.headers.get('Content-Security-Policy')).toContain("frame-ancestors 'none'");
});

test('the server vouches for the app that is signed with the certificate', async () => {
  const given = Array(32).fill('a1').join(':');
  const { androidFingerprints } = readSettings({ ANDROID_FINGERPRINTS: given });
  const { url } = await database.startServer({ clientDir, androidFingerprints });
  const answer = await fetch(`${url}/.well-known/assetlinks.json`);
  expect(answer.headers.get('Content-Type')).toContain('application/json');
  const [{ target }] = await answer.json();
  expect(target).toEqual({
    namespace: 'android_app',
    package_name: 'app.kestrova.mobile',
    sha256_cert_fingerprints: [given.toUpperCase()],
  });
  expect(() => readSettings({ ANDROID_FINGERPRINTS: 'a1:b2' })).toThrow('ANDROID_FINGERPRINTS');
});

test('browsers get the script as it was compressed when it was built', async () => {
  const compressed = brotliCompressSync('the script');
  writeFileSync(`${join(clientDir, script)}.br`, compressed);
  const answer = await fetch(server.url + script, { headers: { 'Accept-Encoding': 'br' } });
  expect(answer.headers.get('Content-Encoding')).toBe('br');
  expect(answer.headers.get('Content-Type')).toContain('javascript');
  expect(answer.headers.get('Cache-Control')).toContain('immutable');
  expect(await answer.text()).toBe('the script');
});

test.each(['/api/nowhere', script.replace('9a30', '0000'), '/sw.js'])(
  '%s, which is not there, does not give the page',
  async (path) => {
    expect((await fetch(server.url + path)).status).toBe(404);
  },
);
