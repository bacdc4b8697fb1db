import { batchesOf } from '../records';
import type { KindRules } from './kindRules';

/** Any other address would make the devices of all who see the record call a host of its writer's choice. */
export const takeUploadedPhotos =
  (type: string): KindRules['prepare'] =>
  async ({ transaction, records, access }, items) => {
    // Whoever may not change the record gets the item back with the refusal, and no address that is hidden from them.
    const formerOf = (id: string) =>
      access.canEdit(type, id) ? (records.find(type, id)?.data.photo_url ?? null) : null;
    const changed = items.filter(
      ({ id, photo_url }) => photo_url != null && photo_url !== formerOf(id),
    );
    const known = new Set<unknown>();
    for (const addresses of batchesOf(changed.map(({ photo_url }) => String(photo_url)))) {
      const photos = await transaction
        .selectFrom('photos')
        .select('address')
        .where('address', 'in', addresses)
        .execute();
      for (const { address } of photos) known.add(address);
    }
    for (const item of changed) {
      if (!known.has(item.photo_url)) item.photo_url = formerOf(item.id);
    }
  };
