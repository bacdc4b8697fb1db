import { randomBytes } from 'node:crypto';
import type { FastifyRequest } from 'fastify';
import { requireSession, takesMuch } from '../accounts/sessions';
import type { Database } from '../database/openDatabase';
import { heavyTurns } from '../http/accountTurns';
import { formFile } from '../http/formFile';
import { limitSent, sentBytes } from '../http/limitSent';
import { notFound, Refusal, refuseField, type Texts } from '../http/refusal';
import { storedFile, storedLength } from '../http/storedFile';
import type { Api } from '../http/validation';
import { readAsUser } from '../sync/readAsUser';

const maxBytes = 10 * 1024 * 1024;

const noPicture: Texts = {
  en: 'This is not a picture that the app can show.',
  cs: 'Tohle není obrázek, který by aplikace uměla zobrazit.',
  de: 'Das ist kein Bild, das die App anzeigen kann.',
  pl: 'To nie jest obraz, który aplikacja może wyświetlić.',
  fr: 'Ce n’est pas une image que l’application peut afficher.',
};

const tooLarge: Texts = {
  en: 'Photos can have up to 10 MB.',
  cs: 'Fotky mohou mít nejvýše 10 MB.',
  de: 'Fotos dürfen höchstens 10 MB groß sein.',
  pl: 'Zdjęcia mogą mieć najwyżej 10 MB.',
  fr: 'Les photos ne peuvent pas dépasser 10 Mo.',
};

const notAllowed: Texts = {
  en: 'You may not change this item.',
  cs: 'Toto vybavení nemůžete měnit.',
  de: 'Sie dürfen diese Ausrüstung nicht ändern.',
  pl: 'Nie możesz zmieniać tego sprzętu.',
  fr: 'Vous ne pouvez pas modifier ce matériel.',
};

/** By what the file says itself: what the sender calls it proves nothing. */
function mediaTypeOf(bytes: Buffer): string | undefined {
  const start = bytes.toString('latin1', 0, 12);
  if (start.startsWith('\xff\xd8\xff')) return 'image/jpeg';
  if (start.startsWith('\x89PNG\r\n\x1a\n')) return 'image/png';
  return start.startsWith('RIFF') && start.endsWith('WEBP') ? 'image/webp' : undefined;
}

async function readPhoto(request: FastifyRequest): Promise<Buffer> {
  const photo = await formFile(request, 'photo');
  if (!photo) throw refuseField('photo', noPicture);
  if (photo.size > maxBytes) throw refuseField('photo', tooLarge);
  return Buffer.from(await photo.arrayBuffer());
}

/** Of the item's earlier photos; the record that names a new one may still wait on a device. */
async function removeUnusedPhotos(database: Database, record_id: string): Promise<void> {
  const monthAgo = new Date(Date.now() - 30 * 24 * 3600 * 1000).toISOString();
  const old = await database
    .selectFrom('photos')
    .select('name')
    .where('record_id', '=', record_id)
    .where('created_at', '<', monthAgo)
    .execute();
  if (old.length === 0) return;
  // A second version that was kept after a conflict shows the same photo.
  const items = await database
    .selectFrom('records')
    .select('data')
    .where('type', '=', 'equipment')
    .where('owner_id', '=', ({ selectFrom }) =>
      selectFrom('records')
        .select('owner_id')
        .where('type', '=', 'equipment')
        .where('id', '=', record_id),
    )
    .execute();
  const unused = old.filter(({ name }) => !items.some(({ data }) => data.includes(name)));
  if (unused.length === 0) return;
  const names = unused.map(({ name }) => name);
  await database.deleteFrom('photos').where('name', 'in', names).execute();
}

export function addPhotos(api: Api, database: Database, publicUrl?: string): void {
  api.post('/equipment/:id/photo', takesMuch(database), async (request) => {
    const { userId } = await requireSession(database, request);
    const { id } = request.params as { id: string };
    const mayEdit = await readAsUser(database, userId, async ({ access }) =>
      access.canEdit('equipment', id),
    );
    if (!mayEdit) throw new Refusal(403, notAllowed);
    await limitSent(database, userId, sentBytes(request));
    return heavyTurns.runWithRest(userId, () => keepPhoto(request, id));
  });

  async function keepPhoto(request: FastifyRequest, id: string) {
    const bytes = await readPhoto(request);
    const media_type = mediaTypeOf(bytes);
    if (!media_type) throw refuseField('photo', noPicture);
    const name = randomBytes(24).toString('base64url');
    // Without a setting only the caller knows under which name the server can be reached.
    const address = `${publicUrl ?? `${request.protocol}://${request.host}`}/api/photos/${name}`;
    await removeUnusedPhotos(database, id);
    const created_at = new Date().toISOString();
    const contents = bytes.toString('base64');
    await database
      .insertInto('photos')
      .values({ name, address, created_at, record_id: id, media_type, contents })
      .execute();
    return { data: { photo_url: address } };
  }

  /** Pictures are loaded without a token: whoever has the address was given it. */
  api.get('/photos/:name', async (request, reply) => {
    const { name } = request.params as { name: string };
    const photo = await database
      .selectFrom('photos')
      .select(['media_type', storedLength])
      .where('name', '=', name)
      .executeTakeFirst();
    if (!photo) throw new Refusal(404, notFound);
    return reply
      .type(photo.media_type)
      .header('Cache-Control', 'private, max-age=31536000, immutable')
      .send(storedFile(database, request, { table: 'photos', name, ...photo }));
  });
}
