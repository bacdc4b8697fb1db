import { z } from 'zod';
import { deviceMap } from '@/data/storage/deviceMap';

const entry = z.object({ rounds: z.number(), fetchedAt: z.string() });

export type RoundsCacheEntry = z.infer<typeof entry>;

const stored = deviceMap('@kestrova:equipment_rounds_cache', entry);

/** What the server counted last, for when it can't be asked. It may have counted nothing. */
export async function rememberRounds(itemId: string, rounds: unknown): Promise<void> {
  if (!Number.isFinite(rounds)) return;
  await stored.set(itemId, { rounds: rounds as number, fetchedAt: new Date().toISOString() });
}

export const recallRounds = (itemId: string): Promise<RoundsCacheEntry | null> =>
  stored.get(itemId);
