import type { GpsDistanceUpdate } from '@/features/tools/livemap/gpsDistanceSource';
import { newRow } from '../backend/testing/newRow';
import { signIn } from '../backend/testing/signIn';
import { bundleForPage } from './bundleForPage';
import { journey } from './journey';

/** A rider's phone, as far as the live map needs it. */
interface Phone {
  last?: GpsDistanceUpdate;
  ride(token: string, code: string): Promise<void>;
  goOn(): void;
  isOnMap(): boolean;
}
declare const phone: Phone;

const phoneScript = `
  import { apiClient } from './src/server/apiClient';
  import { liveMapBroadcaster } from './src/features/tools/livemap';
  import { GpsDistanceSource } from './src/features/tools/livemap/gpsDistanceSource';
  globalThis.phone = {
    async ride(token, code) {
      apiClient.setToken(token);
      await liveMapBroadcaster.join(code);
      const source = new GpsDistanceSource();
      await source.start((update) => { phone.last = update; });
      source.setFixSink((fix) => liveMapBroadcaster.submit(fix, { distanceMetres: 1250, elapsedSeconds: 300 }));
    },
    // The first place after a pause is sent at once.
    goOn() { liveMapBroadcaster.pause(); liveMapBroadcaster.resume(); },
    isOnMap: () => liveMapBroadcaster.isBroadcasting(),
  };`;

journey(
  'a screen at the venue shows where a phone is, until its coach ends the map',
  async (kestrova) => {
    const [coach, rider] = [await kestrova.createUser('Jana'), await kestrova.createUser('Eva')];
    const event = newRow({ name: 'Club Cup', event_date: new Date().toISOString().slice(0, 10) });
    await (await signIn(kestrova.server, coach)).sync({ events: [event] });

    const venue = await kestrova.openDevice({ viewport: { width: 1280, height: 800 } });
    // The browser knows the app by now, and must not open that.
    await venue.hasAllFiles();
    await venue.page.goto('/api/live-maps');
    await venue.enterAccount(coach);
    await venue.press('Start the live map');
    const code = await venue.page.getByText(/^ks:live:/).textContent();

    const { token } = await signIn(kestrova.server, rider);
    const place = { latitude: 50.7, longitude: 10.72, accuracy: 5 };
    const device = await kestrova.openDevice({ permissions: ['geolocation'], geolocation: place });
    await device.page.evaluate(await bundleForPage(phoneScript));
    await device.page.evaluate(
      ([own, joining]) => phone.ride(own!, joining!),
      [token, code!.replace('ks:live:', '')],
    );
    await venue.see('1.3 km · 5:00');
    await device.page.waitForFunction(() => phone.last?.status === 'tracking');

    venue.expectOnConsole(/ERR_INTERNET_DISCONNECTED/);
    await venue.context.setOffline(true);
    await venue.see('No connection to the server: the positions are out of date.');
    await venue.context.setOffline(false);
    await venue.seeNoMore('No connection to the server: the positions are out of date.');

    await venue.page.getByText('End the live map…').click();
    await venue.press('End it now');
    await venue.see('Which event do you want to follow?');
    // Chromium has no position for a moment while it is given another.
    device.expectOnConsole(/404/, /\[GpsDistanceSource\] Position error/);
    await device.page.evaluate(() => phone.goOn());
    await device.context.setGeolocation({ ...place, latitude: 50.71 });
    await device.page.waitForFunction(() => !phone.isOnMap());
  },
);
