import { runInThisContext } from 'node:vm';

// Jest hands tests a copy of `process`; only the real one moves the clock.
const { env }: NodeJS.Process = runInThisContext('process');

/** Undefined for the machine's own. */
export function setTimeZone(zone: string | undefined): void {
  if (zone === undefined) delete env.TZ;
  else env.TZ = zone;
}

/** For tests of calendar days: defines them once for each of three zones, far west to far east. */
export function inTimeZones(defineTests: (zone: string) => void): void {
  describe.each(['America/Los_Angeles', 'Europe/Prague', 'Pacific/Kiritimati'])('in %s', (zone) => {
    const { TZ } = env;
    beforeAll(() => setTimeZone(zone));
    afterAll(() => setTimeZone(TZ));
    defineTests(zone);
  });
}
