/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { createUser, signIn } from '../testing/signIn';

const database = freshDatabase('SQLite');
let server: Server;
beforeAll(async () => {
  server = await database.startServer();
});

const jpeg = new Uint8Array([0xff, 0xd8, 0xff, 0xe0, 0, 1, 2, 3]);

async function upload(token: string, equipmentId: string, bytes: Uint8Array<ArrayBuffer>) {
  const form = new FormData();
  form.append('photo', new File([bytes], 'photo.jpg', { type: 'image/jpeg' }));
  const url = `${server.url}/api/equipment/${equipmentId}/photo`;
  const headers = { Authorization: `Bearer ${token}` };
  const answer = await fetch(url, { method: 'POST', headers, body: form });
  return { status: answer.status, body: await answer.json() };
}

test('pictures of the user’s own equipment can be read back by their address alone', async () => {
  const owner = await signIn(server, await createUser(server, 'Jana'));
  const stranger = await signIn(server, await createUser(server, 'Petr'));
  const rifle = { id: randomUUID(), name: 'Race rifle' };
  await owner.sync({ equipment: [rifle] });

  const { status, body } = await upload(owner.token, rifle.id, jpeg);
  expect(status).toBe(200);
  const photo = await fetch(body.data.photo_url);
  expect(photo.headers.get('Content-Type')).toBe('image/jpeg');
  expect(new Uint8Array(await photo.arrayBuffer())).toEqual(jpeg);

  // A year later only the photo that the item shows is kept besides the new one.
  const unused = await upload(owner.token, rifle.id, jpeg);
  await owner.sync({ equipment: [{ ...rifle, photo_url: body.data.photo_url }] });
  await server.database
    .updateTable('photos')
    .set({ created_at: '2025-01-01T00:00:00.000Z' })
    .execute();
  const newest = await upload(owner.token, rifle.id, jpeg);
  const statusOf = async (answer: typeof newest) =>
    (await fetch(answer.body.data.photo_url)).status;
  expect(await statusOf(unused)).toBe(404);
  expect(await statusOf(newest)).toBe(200);
  expect((await fetch(body.data.photo_url)).status).toBe(200);

  const page = new TextEncoder().encode('<script>alert(1)</script>');
  expect(await upload(owner.token, rifle.id, page)).toMatchObject({ status: 422 });
  expect(await upload(stranger.token, rifle.id, jpeg)).toMatchObject({ status: 403 });
  expect((await fetch(`${server.url}/api/photos/unknown`)).status).toBe(404);
});

test('a record takes no picture from elsewhere, but all else that comes with it', async () => {
  const owner = await signIn(server, await createUser(server, 'Jana'));
  const rifle = { id: randomUUID(), name: 'Race rifle' };
  const athlete = { id: randomUUID(), firstname: 'Eva' };
  await owner.sync({ equipment: [rifle] });
  const { photo_url } = (await upload(owner.token, rifle.id, jpeg)).body.data;
  const shown = async (url: string) => {
    const notes = url;
    const pictured = { photo_url: url };
    const { reasons } = await owner.sync({
      equipment: [{ ...rifle, ...pictured, description: notes }],
      athletes: [{ ...athlete, ...pictured, notes }],
    });
    expect(reasons).toEqual([]);
    owner.forget();
    const { equipment, athletes } = (await owner.sync()).changes;
    expect([equipment![0]!.description, athletes![0]!.notes]).toEqual([url, url]);
    return [equipment![0]!.photo_url ?? null, athletes![0]!.photo_url ?? null];
  };
  const elsewhere = photo_url.replace(server.url, 'https://elsewhere.example');
  expect(await shown(elsewhere)).toEqual([null, null]);
  expect(await shown(photo_url)).toEqual([photo_url, photo_url]);
  expect(await shown(elsewhere)).toEqual([photo_url, photo_url]);
});
