import {
  filterLiveSessions,
  filterShotsOfLiveSessions,
} from '@/features/shooting/model/liveSessions';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { type Equipment, isEquipmentRetired } from './equipment';
import type { EquipmentMaintenance } from './equipmentMaintenance';

export interface EquipmentUsage {
  sessions: number;
  shots: number;
  /** The day of the latest session. */
  last_used: string | null;
  /** Counted on the device, which may not know all sessions. */
  local?: boolean;
}

/** Every session that names the item counts, dry firing too. */
export function computeLocalEquipmentUsage(
  itemId: string,
  allSessions: readonly ShootingSession[] = [],
  shots: readonly Shot[] = [],
): EquipmentUsage {
  const sessions = filterLiveSessions(allSessions).filter(
    ({ equipment_id }) => equipment_id === itemId,
  );
  const days = sessions.flatMap(({ session_date }) => session_date || []).sort();
  return {
    sessions: sessions.length,
    shots: filterShotsOfLiveSessions(shots, sessions).length,
    last_used: days.at(-1) ?? null,
    local: true,
  };
}

/**
 * The day of a rifle's last new barrel: its rounds are counted from the next one on. One that is only booked
 * resets nothing yet.
 */
export const lastBarrelService = (
  services: readonly EquipmentMaintenance[],
  today: string,
): string =>
  services
    .flatMap(({ resets_rounds, service_date }) =>
      resets_rounds && service_date <= today ? service_date : [],
    )
    .sort()
    .at(-1) ?? '';

export const isServiceDue = (item: Equipment, rounds: number | null): boolean =>
  !isEquipmentRetired(item) &&
  rounds !== null &&
  Boolean(item.service_interval_rounds) &&
  rounds >= item.service_interval_rounds!;
