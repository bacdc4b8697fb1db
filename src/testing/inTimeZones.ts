import { runInThisContext } from 'node:vm';

// Jest hands tests a copy of `process`; only the real one moves the clock.
const { env }: NodeJS.Process = runInThisContext('process');

/** For tests of calendar days: defines them once for each of three zones, far west to far east. */
export function inTimeZones(defineTests: (zone: string) => void): void {
  describe.each(['America/Los_Angeles', 'Europe/Prague', 'Pacific/Kiritimati'])('in %s', (zone) => {
    const { TZ } = env;
    beforeAll(() => {
      env.TZ = zone;
    });
    afterAll(() => {
      if (TZ === undefined) delete env.TZ;
      else env.TZ = TZ;
    });
    defineTests(zone);
  });
}
