import type { Selectable } from 'kysely';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';

const HIDDEN_AFTER_MS = 30 * 60 * 1000;
/** At one in ten seconds, the last hour and a half. */
const TRAIL_POINTS = 600;

type Point = Selectable<Tables['live_map_points']>;

export interface Rider {
  number: number;
  name: string;
  placed_at: string | null;
  /** The last one comes last. */
  trail: Point[];
}

/** Whoever has not left, and was heard of in the last half hour. */
export async function readRiders(database: Database, liveMapId: string): Promise<Rider[]> {
  const since = new Date(Date.now() - HIDDEN_AFTER_MS).toISOString();
  const riders = await database
    .selectFrom('live_map_riders')
    .innerJoin('users', 'users.id', 'live_map_riders.user_id')
    .select(['live_map_riders.id', 'number', 'users.name', 'placed_at'])
    .where('live_map_id', '=', liveMapId)
    .where('left_at', 'is', null)
    .where(({ eb, or }) => or([eb('joined_at', '>', since), eb('placed_at', '>', since)]))
    .orderBy('number')
    .execute();
  return Promise.all(
    riders.map(async ({ id, ...rider }) => {
      const points = await database
        .selectFrom('live_map_points')
        .selectAll()
        .where('rider_id', '=', id)
        .orderBy('captured_at', 'desc')
        .limit(TRAIL_POINTS)
        .execute();
      return { ...rider, trail: points.reverse() };
    }),
  );
}
