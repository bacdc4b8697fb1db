import { randomUUID } from 'node:crypto';
import { sql } from 'kysely';
import { z } from 'zod';
import {
  DEFAULT_BROADCAST_INTERVAL_SECONDS,
  MAX_POINTS_PER_BATCH,
  SERVER_POSITION_REQUESTS_PER_MINUTE,
} from '@/features/tools/livemap/model/liveMapLimits';
import { requireSession } from '../accounts/sessions';
import { hashToken } from '../accounts/tokens';
import { findUser } from '../accounts/users';
import type { Database } from '../database/openDatabase';
import { inTransaction } from '../database/transaction';
import { limitRequests } from '../http/limitRequests';
import { Refusal, type Texts } from '../http/refusal';
import type { Api } from '../http/validation';
import { runningMaps } from './liveMaps';

const noSuchMap: Texts = {
  en: 'There is no such live map, or it has ended.',
  cs: 'Taková živá mapa není, nebo už skončila.',
  de: 'Diese Live-Karte gibt es nicht, oder sie ist beendet.',
  pl: 'Nie ma takiej mapy na żywo albo już się zakończyła.',
  fr: 'Cette carte en direct n’existe pas, ou elle est terminée.',
};

const figure = z.number().int().min(0).max(1_000_000_000).nullable();

const point = z.object({
  captured_at: z.iso.datetime().transform((instant) => new Date(instant).toISOString()),
  lat: z.number().min(-90).max(90),
  lng: z.number().min(-180).max(180),
  accuracy_m: z.number().min(0).nullable(),
  distance_m: figure,
  elapsed_seconds: figure,
});

const batch = z.object({ points: z.array(z.unknown()).min(1).max(MAX_POINTS_PER_BATCH) });

/** For the phones of the riders: each acts for its own user alone, and none sees where others are. */
export function addLiveMapRiders(api: Api, database: Database): void {
  const joining = z.object({ token: z.string().max(200) });
  api.post('/live-maps/join', { schema: { body: joining } }, async (request) => {
    const { userId } = await requireSession(database, request);
    const joined = await inTransaction(database, async (transaction) => {
      const map = await runningMaps(transaction)
        .select(['live_maps.id', 'started_at', 'ends_at', 'event.data'])
        .where('code_hash', '=', hashToken(request.body.token.toLowerCase()))
        .executeTakeFirst();
      if (!map) throw new Refusal(404, noSuchMap);
      const joined_at = new Date().toISOString();
      const { id } = await transaction
        .insertInto('live_map_riders')
        .values({
          id: randomUUID(),
          live_map_id: map.id,
          user_id: userId,
          number: sql`(select count(*) from live_map_riders where live_map_id = ${map.id})`,
          joined_at,
          left_at: null,
          placed_at: null,
        })
        .onConflict((conflict) =>
          conflict.columns(['live_map_id', 'user_id']).doUpdateSet({ joined_at, left_at: null }),
        )
        .returning('id')
        .executeTakeFirstOrThrow();
      return { ...map, riderId: id };
    });
    return {
      data: {
        live_map_id: joined.id,
        participant_id: joined.riderId,
        display_name: (await findUser(database, userId)).name,
        event_name: JSON.parse(joined.data).name ?? null,
        starts_at: joined.started_at,
        ends_at: joined.ends_at,
        broadcast_interval_seconds: DEFAULT_BROADCAST_INTERVAL_SECONDS,
        precision_mode: 'exact',
      },
    };
  });

  api.post<{ Params: { id: string }; Body: z.output<typeof batch> }>(
    '/live-maps/:id/positions',
    { schema: { body: batch } },
    async (request, reply) => {
      const { userId } = await requireSession(database, request);
      await limitRequests(database, `live map places of ${userId}`, {
        limit: SERVER_POSITION_REQUESTS_PER_MINUTE,
        seconds: 60,
      });
      // The phone drops a refused batch whole, so single points that can't be read are left out here.
      const points = request.body.points.flatMap((sent) => point.safeParse(sent).data ?? []);
      await inTransaction(database, async (transaction) => {
        // Written first, so that the map can't end below the points.
        const rider = await transaction
          .updateTable('live_map_riders')
          .set((row) => ({
            placed_at: points.length > 0 ? new Date().toISOString() : row.ref('placed_at'),
          }))
          .where('user_id', '=', userId)
          .where('left_at', 'is', null)
          .where(
            'live_map_id',
            'in',
            runningMaps(transaction)
              .select('live_maps.id')
              .where('live_maps.id', '=', request.params.id),
          )
          .returning('id')
          .executeTakeFirst();
        if (!rider) throw new Refusal(404, noSuchMap);
        if (points.length === 0) return;
        await transaction
          .insertInto('live_map_points')
          .values(points.map((each) => ({ ...each, rider_id: rider.id })))
          // A phone that heard no answer sends them again.
          .onConflict((conflict) => conflict.columns(['rider_id', 'captured_at']).doNothing())
          .execute();
      });
      return reply.status(204).send();
    },
  );

  api.post<{ Params: { id: string } }>('/live-maps/:id/leave', async (request, reply) => {
    const { userId } = await requireSession(database, request);
    await inTransaction(database, (transaction) =>
      transaction
        .updateTable('live_map_riders')
        .set({ left_at: new Date().toISOString() })
        .where('user_id', '=', userId)
        .where('live_map_id', '=', request.params.id)
        .where('left_at', 'is', null)
        .execute(),
    );
    return reply.status(204).send();
  });
}
