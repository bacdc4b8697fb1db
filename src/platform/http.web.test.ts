/** @jest-environment node */
import { files } from '@/testing/memoryFiles';
import { http } from './http.web';

// `http.web` then reads from the same files in memory that the last test writes to.
jest.mock('./files', () => jest.requireActual('@/testing/memoryFiles'));

const url = 'https://kestrova.example/api/athletes?page=1';

// Node has no page and so no `location`; a server name left in the environment would switch the
// rewriting off.
beforeEach(() => {
  Object.assign(globalThis, { location: { origin: 'http://127.0.0.1:8080' } });
  delete process.env.EXPO_PUBLIC_API_URL;
});

test('the client asks the server that its page came from', async () => {
  const fetch = jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response());
  await http.send(url, { method: 'PUT' });
  // Scheme and host are exchanged, while path, query and a request without a long body pass
  // unchanged.
  expect(fetch.mock.calls).toEqual([
    ['http://127.0.0.1:8080/api/athletes?page=1', { method: 'PUT' }],
  ]);
  fetch.mockRestore();
});

test('a long body arrives as it was', async () => {
  const fetch = jest.spyOn(globalThis, 'fetch').mockResolvedValue(new Response());
  // 13 UTF-16 units repeated 1000 times exceed the 10,000 from which a body is sent as a blob. The
  // accents and the emoji would show a wrong encoding.
  const body = JSON.stringify({ notes: 'Sníh těžký 🎿'.repeat(1000) });
  const headers = { 'Content-Type': 'application/json' };
  await http.send(url, { method: 'POST', headers, body });
  // A real request built from the recorded arguments yields the body as text again, whether it was
  // a string or a blob.
  const request = new Request(...fetch.mock.calls[0]!);
  expect(await request.text()).toBe(body);
  expect(request.headers.get('Content-Type')).toBe('application/json');
  fetch.mockRestore();
});

test('a build that names a server keeps to it', () => {
  process.env.EXPO_PUBLIC_API_URL = 'https://club.example/api';
  expect(http.addressOf(url)).toBe(url);
});

test("the app's own files can be sent, which no browser can open", async () => {
  await files.writeText('photos/a.jpg', 'snow');
  const uri = `${files.documentsUri}photos/a.jpg`;
  const form = await http.fileForm('photo', { uri, type: 'image/jpeg', name: 'b.jpg' });
  const file = form.get('photo') as File;
  // Name and type come from the arguments and not from the path: `a.jpg` is sent as `b.jpg`.
  expect([file.name, file.type, await file.text()]).toEqual(['b.jpg', 'image/jpeg', 'snow']);
});
