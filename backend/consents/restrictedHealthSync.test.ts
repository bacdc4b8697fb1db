/** @jest-environment node */
import { makeAthlete, makeDailySleep, makeFitnessMetric } from '@/testing/factories';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { openDevice } from '../testing/openDevice';
import { createUser } from '../testing/signIn';

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  beforeAll(async () => {
    server = await database.startServer();
  });

  test('a restricted health sync leaves all devices as they are, and new records wait', async () => {
    const { email } = await createUser(server, 'Jana');
    const [phone, tablet] = [openDevice(server), openDevice(server)];
    const syncBoth = async () => {
      for (const device of [phone, tablet, phone]) {
        expect(await device.sync()).toEqual({ success: true, conflicts: [] });
        expect(device.state.pendingConsentRequest).toBeNull();
      }
    };
    const nights = () =>
      [phone, tablet].map(({ state }) =>
        state.dailySleeps.map(({ date, notes }) => `${date} ${notes}`).sort(),
      );
    const weights = () =>
      [phone, tablet].map(({ state }) => state.fitnessMetrics.map(({ value }) => value).sort());

    await phone.signIn(email);
    await tablet.signIn(email);
    const athlete = makeAthlete();
    const ofAthlete = { athlete_id: athlete.id, health_source_id: null };
    const night = makeDailySleep({ ...ofAthlete, id: 'n1', date: '2026-01-09', notes: 'calm' });
    const [morning, evening] = [
      makeFitnessMetric({ ...ofAthlete, id: 'w1', value: 60, measured_at: '2026-01-09T07:00' }),
      makeFitnessMetric({ ...ofAthlete, id: 'w2', value: 61, measured_at: '2026-01-09T19:00' }),
    ];
    await phone.storage.addAthlete(athlete);
    await phone.storage.addDailySleep(night);
    await phone.storage.addFitnessMetric(morning);
    await phone.storage.addFitnessMetric(evening);
    await syncBoth();

    await phone.apiClient.restrictProcessing(['health_sync']);
    await syncBoth();
    expect(nights()).toEqual([['2026-01-09 calm'], ['2026-01-09 calm']]);

    await phone.storage.updateDailySleep(night.id, { notes: 'awake at 3' });
    await phone.storage.addDailySleep(
      makeDailySleep({ ...ofAthlete, id: 'n2', date: '2026-01-10', notes: 'short' }),
    );
    await phone.storage.deleteRecord('fitnessMetrics', evening.id);
    await syncBoth();
    expect(nights()).toEqual([['2026-01-09 awake at 3', '2026-01-10 short'], ['2026-01-09 calm']]);
    expect(weights()).toEqual([[60], [60]]);
    expect(tablet.state.fitnessAggregates).toMatchObject([{ avg_value: 60.5 }]);
    const reasons = (await phone.pending()).map(({ keptFor }) => keptFor);
    expect(reasons).toEqual(['processing_restricted', 'processing_restricted']);

    await phone.apiClient.liftRestriction();
    await syncBoth();
    expect(nights()[1]).toEqual(['2026-01-09 awake at 3', '2026-01-10 short']);
    expect(nights()[0]).toEqual(nights()[1]);
    expect(tablet.state.fitnessAggregates).toMatchObject([{ avg_value: 60 }]);
    expect(await phone.pending()).toEqual([]);
  });
});
