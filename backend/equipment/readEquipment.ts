import type { Equipment } from '@/features/equipment/model/equipment';
import type { EquipmentMaintenance } from '@/features/equipment/model/equipmentMaintenance';
import {
  computeLocalEquipmentUsage,
  lastBarrelService,
} from '@/features/equipment/model/equipmentUsage';
import type { SessionWithShots } from '../documents/readEventDay';
import { countRead } from '../http/largeReads';
import { notFound, Refusal } from '../http/refusal';
import { ChangeCollector } from '../sync/collectChanges';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { bytesOfAll } from '../sync/records';

/** An item as devices store it, and how much it was used. */
export async function readEquipment(sight: Sight, id: string, today: string) {
  const found = await new ChangeCollector(sight, null, null).find('equipment', id);
  if (!found) throw new Refusal(404, notFound);
  const item: Equipment = JSON.parse(found);
  const sessions = await readSessionsWith(sight, id);
  const shotsIn = (counted: readonly SessionWithShots[]) => {
    const shots = counted.flatMap(({ id: shooting_session_id, shots = [] }) =>
      shots.map((shot) => ({ ...shot, shooting_session_id })),
    );
    const { local, ...usage } = computeLocalEquipmentUsage(id, counted, shots);
    return usage;
  };
  const served =
    item.type === 'rifle' ? lastBarrelService(await readServices(sight, id), today) : '';
  return {
    ...item,
    rounds_since_service:
      item.type === 'rifle'
        ? shotsIn(sessions.filter(({ session_date }) => (session_date ?? '') > served)).shots
        : null,
    usage: shotsIn(sessions),
  };
}

/** Whoever recorded them: the barrel doesn't ask whose athletes the reader sees. */
async function readSessionsWith({ transaction }: Sight, itemId: string) {
  const sessions = transaction
    .selectFrom('records')
    .where('type', '=', 'shooting_session')
    .where('lookup', '=', itemId)
    .where('deleted_at', 'is', null);
  const { bytes } = await sessions.select(bytesOfAll).executeTakeFirstOrThrow();
  countRead(transaction, Number(bytes));
  const rows = await sessions.select(['id', 'data']).execute();
  return rows.map(({ id, data }): SessionWithShots => ({ ...JSON.parse(data), id }));
}

const readServices = (sight: Sight, itemId: string) =>
  readRecords<EquipmentMaintenance>(sight, { type: 'equipment_maintenance', parentIds: [itemId] });
