/// <reference types="web-bluetooth" />
import { TaskChain } from '@/shared/taskChain';
import type { Bluetooth, BluetoothLink, DeviceService, SeenDevice } from './bluetooth.types';

/** So long a browser waits for what the chosen device says of itself. */
const ADVERTISEMENT_MS = 3000;
/** Browsers tell only of companies that were named: those whose id begins with the letter T. */
const companies = Array.from({ length: 256 }, (_, low) => 0x5400 + low);

const chosen = new Map<string, BluetoothDevice>();

export const bluetooth: Bluetooth = {
  state: async () => {
    const { bluetooth: api } = navigator;
    if (!api) return 'Unsupported';
    // Not all that have the rest have this.
    const isThere = (await api.getAvailability?.()) ?? true;
    return isThere ? 'PoweredOn' : 'PoweredOff';
  },
  requestPermission: async () => true,
  scansOnce: true,
  scan: async (services, onSeen) => {
    try {
      const device = await navigator.bluetooth.requestDevice({
        acceptAllDevices: true,
        optionalServices: [...services],
        optionalManufacturerData: companies,
      });
      chosen.set(device.id, device);
      onSeen(await describe(device));
    } catch (error) {
      // Closing the dialog is no failure.
      if (!(error instanceof DOMException && error.name === 'NotFoundError')) throw error;
    }
    return () => {};
  },
  connect: async ({ id }, { signal }, onClosed) => {
    const device = chosen.get(id);
    const { gatt } = device ?? {};
    if (!device || !gatt) throw new Error('Choose the device again');
    signal.addEventListener('abort', () => gatt.disconnect());
    const link = await openLink(await gatt.connect());
    device.addEventListener('gattserverdisconnected', onClosed, { once: true, signal });
    return link;
  },
};

function describe(device: BluetoothDevice): Promise<SeenDevice> {
  const seen: SeenDevice = {
    id: device.id,
    name: device.name ?? null,
    rssi: null,
    serviceUuids: null,
    manufacturerData: null,
  };
  if (!device.watchAdvertisements) return Promise.resolve(seen);
  return new Promise((resolve) => {
    const stop = new AbortController();
    const end = (told: Partial<SeenDevice> = {}) => {
      clearTimeout(timer);
      stop.abort();
      resolve({ ...seen, ...told });
    };
    const timer = setTimeout(end, ADVERTISEMENT_MS);
    device.addEventListener(
      'advertisementreceived',
      ({ rssi, manufacturerData }) => {
        const [company] = manufacturerData;
        end({ rssi: rssi ?? null, manufacturerData: company ? withCompany(...company) : null });
      },
      { once: true },
    );
    device.watchAdvertisements({ signal: stop.signal }).catch(() => end());
  });
}

function withCompany(id: number, data: DataView): Uint8Array {
  const bytes = new Uint8Array(data.buffer, data.byteOffset, data.byteLength);
  return Uint8Array.from([id & 0xff, id >> 8, ...bytes]);
}

async function openLink(server: BluetoothRemoteGATTServer): Promise<BluetoothLink> {
  const characteristics = new Map<string, BluetoothRemoteGATTCharacteristic>();
  const services: DeviceService[] = [];
  for (const service of await server.getPrimaryServices()) {
    const found = await service.getCharacteristics().catch(() => []);
    for (const each of found) characteristics.set(`${service.uuid} ${each.uuid}`, each);
    services.push({
      uuid: service.uuid,
      characteristics: found.map(({ uuid, properties }) => ({
        uuid,
        canRead: properties.read,
        canWrite: properties.write,
        canWriteWithoutResponse: properties.writeWithoutResponse,
        notifies: properties.notify,
      })),
    });
  }
  const find = (service: string, characteristic: string) => {
    const found = characteristics.get(`${service} ${characteristic}`.toLowerCase());
    if (!found) throw new Error(`No characteristic ${characteristic}`);
    return found;
  };

  // A browser refuses an operation while another one is under way.
  const operations = new TaskChain();
  return {
    mtu: null,
    services,
    write: async (service, characteristic, bytes, { withResponse }) => {
      const target = find(service, characteristic);
      const value = Uint8Array.from(bytes);
      await operations.run(() =>
        withResponse
          ? target.writeValueWithResponse(value)
          : target.writeValueWithoutResponse(value),
      );
    },
    listen: async (service, characteristic, onValue) => {
      const source = find(service, characteristic);
      const hear = () => {
        const { value } = source;
        if (value)
          onValue(new Uint8Array(value.buffer, value.byteOffset, value.byteLength).slice());
      };
      source.addEventListener('characteristicvaluechanged', hear);
      await operations.run(() => source.startNotifications());
      return () => {
        source.removeEventListener('characteristicvaluechanged', hear);
        operations.run(() => source.stopNotifications()).catch(() => {});
      };
    },
  };
}
