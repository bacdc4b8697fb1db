import { rowsBy } from '@/data/rows';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { computeLocalEquipmentUsage, type EquipmentUsage } from './model/equipmentUsage';

/** Of one item, by its sessions on this device: all of them, or those after a day. */
export function ownUsage(
  itemId: string,
  sessions: readonly ShootingSession[],
  shots: readonly Shot[],
  after?: string,
): EquipmentUsage {
  const counted =
    after === undefined
      ? sessions
      : sessions.filter(({ session_date }) => (session_date ?? '') > after);
  return computeLocalEquipmentUsage(
    itemId,
    counted,
    counted.flatMap(({ id }) => rowsBy(shots, 'shooting_session_id', id)),
  );
}
