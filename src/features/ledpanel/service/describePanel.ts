/*
 * Turns what Bluetooth reports into what the app and its debug log can use. Before a connection,
 * `describeDevice` judges a scanned device by its name and its advertisement, and keeps the
 * advertisement as base64, from which `parseAdvertisedGeometry` can read it again. After one, the
 * services can be logged and `queryGeometry` asks an iPixel panel for its size. That query falls
 * back to a default size, so silence from the panel does not block the caller for good.
 */
import type {
  BluetoothLink,
  DeviceCharacteristic,
  DeviceService,
  SeenDevice,
} from '@/platform/bluetooth.types';
import { fromBase64, toBase64 } from '../model/bytes';
import {
  encodeSetTimeCommand,
  IPIXEL_UUIDS,
  parseGeometryNotification,
} from '../model/iPixelProtocol';
import { type IledColorAbilities, parseIledColorAdvertisement } from '../model/ledColorProtocol';
import type { LedPanelDiscoveredDevice, PanelGeometry } from '../model/ledPanelDevice';
import { DEFAULT_GEOMETRY, describeGeometry } from '../model/panelGeometry';
import { debugLog } from './debugLog';
import { deferred } from './deferred';
import { writeEitherWay } from './panelDriver';

export const IPIXEL_NAME_PREFIX = 'LED_BLE_';
/** What the names of panels begin with. */
export const KNOWN_PANEL_PREFIXES = [IPIXEL_NAME_PREFIX];

const GEOMETRY_QUERY_TIMEOUT_MS = 1500;

/** What a scan has seen. */
export function describeDevice(device: SeenDevice): LedPanelDiscoveredDevice {
  const { id, name, rssi, serviceUuids, manufacturerData } = device;
  const abilities = manufacturerData && parseIledColorAdvertisement(manufacturerData);
  // Either sign is enough: an advertisement that can be parsed, or a known beginning of the name.
  // A device without a name can still qualify by the first.
  const isKnownPanel = Boolean(
    abilities || KNOWN_PANEL_PREFIXES.some((prefix) => name?.startsWith(prefix)),
  );
  // Parts that are empty are dropped before joining, so the log line has no gaps. `??` keeps a
  // signal strength of 0, which `||` would turn into a question mark.
  const parts = [
    `${isKnownPanel ? 'PANEL' : 'device'}: ${name || '(no name)'} [${id}] ${rssi ?? '?'}dBm`,
    serviceUuids?.length ? `svc=${serviceUuids.join()}` : '',
    abilities ? `${describeGeometry(abilities)} (advertised)` : '',
  ];
  debugLog(parts.filter(Boolean).join(' '));
  return {
    id,
    name,
    rssi,
    isKnownPanel,
    serviceUuids,
    manufacturerData: manufacturerData && toBase64(manufacturerData),
  };
}

/** What a panel tells of itself before it is connected. */
export const parseAdvertisedGeometry = (
  manufacturerData: string | null,
): IledColorAbilities | null =>
  manufacturerData === null ? null : parseIledColorAdvertisement(fromBase64(manufacturerData));

/** Written with and without response, notifies, read. */
export const propsOf = (characteristic: DeviceCharacteristic) =>
  [
    characteristic.canWrite && 'W',
    characteristic.canWriteWithoutResponse && 'WnR',
    characteristic.notifies && 'N',
    characteristic.canRead && 'R',
  ]
    .filter(Boolean)
    .join();

/**
 * Uses the same short forms as the debug screen, for example "W,N" for a characteristic that is
 * written with response and notifies.
 */
export function logDeviceServices(services: readonly DeviceService[]): void {
  debugLog('=== DISCOVERING SERVICES ===');
  for (const { uuid, characteristics } of services) {
    debugLog(`Service: ${uuid}`);
    for (const each of characteristics) debugLog(`  Char: ${each.uuid} [${propsOf(each)}]`);
  }
  debugLog('=== END SERVICES ===');
}

/** An iPixel panel that is told the time answers with its size. */
export async function queryGeometry(link: BluetoothLink): Promise<PanelGeometry> {
  const { SERVICE, NOTIFY_CHAR, WRITE_CHAR } = IPIXEL_UUIDS;
  // Panel, timer and failures all try to settle this one promise, and the first wins; later calls
  // change nothing. A size that arrives after the timeout is therefore ignored.
  const answer = deferred<[PanelGeometry, string]>();
  const giveUp = (reason: string) => answer.resolve([DEFAULT_GEOMETRY, reason]);
  // Started before listening, so the 1500 ms include the time the subscription takes.
  const timer = setTimeout(() => giveUp('no reply, using default'), GEOMETRY_QUERY_TIMEOUT_MS);
  const listening = link
    .listen(SERVICE, NOTIFY_CHAR, (bytes) => {
      const geometry = parseGeometryNotification(bytes);
      // Notifications that hold no size are passed over, and the wait goes on.
      if (geometry) answer.resolve([geometry, 'reported by panel']);
    })
    .catch(() => null);
  // Listening must be in place before the time is written, or a quick answer would be missed.
  const stop = await listening;
  if (!stop) giveUp('notifications unavailable');
  else if (!(await writeEitherWay(link, [SERVICE, WRITE_CHAR], encodeSetTimeCommand()))) {
    // Without a successful write no answer is to be expected, so the default is taken now instead
    // of after the timeout.
    giveUp('set-time write failed');
  }
  const [geometry, reason] = await answer.promise;
  // Reached by every outcome: the timer is cleared and the listener, if there is one, is ended
  // before the size is handed back.
  clearTimeout(timer);
  stop?.();
  debugLog(`Panel geometry: ${describeGeometry(geometry)} (${reason})`);
  return geometry;
}
