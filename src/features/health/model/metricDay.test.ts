import { addDays, parseDate, toDateString } from '@/shared/days';
import { makeFitnessMetric } from '@/testing/factories';
import { setTimeZone } from '@/testing/inTimeZones';
import { atItsDay, metricDay } from './metricDay';

const zones = ['Pacific/Honolulu', 'America/Vancouver', 'Europe/Prague', 'Pacific/Auckland'];
afterEach(() => setTimeZone(undefined));

// One in the week when New Zealand's clocks change.
describe.each(['2026-01-05', '2026-04-04'])('of %s', (day) => {
  test.each(zones.flatMap((there) => zones.map((here) => ({ there, here }))))(
    'a value read in $there is of that day in $here, until its user says otherwise',
    ({ there, here }) => {
      setTimeZone(there);
      const measured_at = parseDate(day).toISOString();
      const read = makeFitnessMetric({ health_source_id: `resting_hr_${day}`, measured_at });
      setTimeZone(here);
      const shown = atItsDay(read);
      expect([toDateString(shown.measured_at), metricDay(read), metricDay(shown)]).toEqual(
        Array(3).fill(day),
      );
      for (const days of [-2, -1, 1, 2]) {
        const picked = addDays(parseDate(shown.measured_at), days);
        const moved = atItsDay({ ...read, source: 'manual', measured_at: picked.toISOString() });
        expect(toDateString(moved.measured_at)).toBe(toDateString(picked));
      }
    },
  );
});
