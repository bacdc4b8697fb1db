import { Linking, PermissionsAndroid, Platform } from 'react-native';
import type BleManager from 'react-native-ble-manager';
import type { PeripheralInfo } from 'react-native-ble-manager';
import type {
  AdapterState,
  Bluetooth,
  BluetoothLink,
  DeviceService,
  SeenDevice,
} from './bluetooth.types';
import { isNativeModuleAvailable } from './nativeModules';

/** The library cuts longer writes unless it is told otherwise. */
const WHOLE = 512;
/** From Android 12 on a permission of its own; before, whoever scans learns where the phone is. */
const hasNearbyDevices = Number(Platform.Version) >= 31;

let started: Promise<typeof BleManager> | undefined;

function start(): Promise<typeof BleManager> {
  started ??= (async () => {
    // It fails in a build without its native module.
    const manager: typeof BleManager = require('react-native-ble-manager').default;
    await manager.start({ showAlert: false });
    return manager;
  })();
  return started;
}

const states: Record<string, AdapterState> = {
  on: 'PoweredOn',
  off: 'PoweredOff',
  turning_off: 'PoweredOff',
  unauthorized: 'Unauthorized',
  unsupported: 'Unsupported',
};

async function isLocationMissing(): Promise<boolean> {
  if (hasNearbyDevices || !isNativeModuleAvailable('ExpoLocation')) return false;
  const { hasServicesEnabledAsync } = await import('expo-location');
  return !(await hasServicesEnabledAsync());
}

/** Then the library leaves a scan unanswered. */
async function failIfOff(manager: typeof BleManager): Promise<void> {
  if ((await manager.checkState()) !== 'on') throw new Error('Bluetooth is off');
}

export const bluetooth: Bluetooth = {
  state: async () => {
    if (!isNativeModuleAvailable('BleManager')) return 'Unsupported';
    // The library starts wherever there is Bluetooth at all.
    const manager = await start().catch(() => null);
    if (!manager) return 'Unsupported';
    const state = states[await manager.checkState()] ?? 'Unknown';
    return state === 'PoweredOn' && (await isLocationMissing()) ? 'LocationOff' : state;
  },
  requestPermission: async () => {
    const { PERMISSIONS, RESULTS, requestMultiple } = PermissionsAndroid;
    const wanted = hasNearbyDevices
      ? [PERMISSIONS.BLUETOOTH_SCAN, PERMISSIONS.BLUETOOTH_CONNECT]
      : [PERMISSIONS.ACCESS_FINE_LOCATION];
    const answers = await requestMultiple(wanted);
    return wanted.every((permission) => answers[permission] === RESULTS.GRANTED);
  },
  scansOnce: false,
  scan: async (_services, onSeen) => {
    const manager = await start();
    const listening = manager.onDiscoverPeripheral(({ id, name, rssi, advertising }) =>
      onSeen({
        id,
        name: name ?? advertising.localName ?? null,
        rssi,
        serviceUuids: advertising.serviceUUIDs ?? null,
        manufacturerData: manufacturerDataIn(advertising),
      }),
    );
    try {
      await Promise.all([manager.scan({ allowDuplicates: false, seconds: 0 }), failIfOff(manager)]);
    } catch (error) {
      listening.remove();
      throw error;
    }
    return () => {
      listening.remove();
      manager.stopScan().catch(() => {});
    };
  },
  connect: async ({ id }, { mtu: wantedMtu, signal }, onClosed) => {
    const manager = await start();
    if (signal.aborted) throw new Error('Given up');
    const listening = manager.onDisconnectPeripheral(({ peripheral }) => {
      if (peripheral !== id) return;
      listening.remove();
      onClosed();
    });
    signal.addEventListener('abort', () => {
      listening.remove();
      // It may have ended by itself.
      manager.disconnect(id).catch(() => {});
    });
    await manager.connect(id);
    const info = await manager.retrieveServices(id);
    const mtu = await manager.requestMTU(id, wantedMtu).catch(() => null);
    return { ...linkTo(manager, id), mtu, services: servicesIn(info) };
  },
  openBluetoothSettings: () => void Linking.sendIntent('android.settings.BLUETOOTH_SETTINGS'),
  openLocationSettings: () => void Linking.sendIntent('android.settings.LOCATION_SOURCE_SETTINGS'),
  openAppSettings: () => void Linking.openSettings(),
};

function manufacturerDataIn({
  manufacturerData = {},
}: PeripheralInfo['advertising']): SeenDevice['manufacturerData'] {
  const [company] = Object.entries(manufacturerData);
  if (!company) return null;
  const id = Number.parseInt(company[0], 16);
  return Uint8Array.from([id & 0xff, id >> 8, ...company[1].bytes]);
}

const servicesIn = ({ services = [], characteristics = [] }: PeripheralInfo): DeviceService[] =>
  services.map(({ uuid }) => ({
    uuid: longUuid(uuid),
    characteristics: characteristics
      .filter(({ service }) => longUuid(service) === longUuid(uuid))
      .map(({ characteristic, properties }) => ({
        uuid: longUuid(characteristic),
        canRead: Boolean(properties.Read),
        canWrite: Boolean(properties.Write),
        canWriteWithoutResponse: Boolean(properties.WriteWithoutResponse),
        notifies: Boolean(properties.Notify),
      })),
  }));

/** The library shortens those that the standard knows. */
const longUuid = (uuid: string) =>
  (uuid.length === 4 ? `0000${uuid}-0000-1000-8000-00805f9b34fb` : uuid).toLowerCase();

const linkTo = (
  manager: typeof BleManager,
  id: string,
): Pick<BluetoothLink, 'write' | 'listen'> => ({
  write: (service, characteristic, bytes, { withResponse }) => {
    const data = Array.from(bytes);
    return withResponse
      ? manager.write(id, service, characteristic, data, WHOLE)
      : manager.writeWithoutResponse(id, service, characteristic, data, WHOLE);
  },
  listen: async (service, characteristic, onValue) => {
    const listening = manager.onDidUpdateValueForCharacteristic((event) => {
      const isMeant =
        event.peripheral === id && longUuid(event.characteristic) === characteristic.toLowerCase();
      if (isMeant) onValue(Uint8Array.from(event.value));
    });
    try {
      await manager.startNotification(id, service, characteristic);
    } catch (error) {
      listening.remove();
      throw error;
    }
    return () => {
      listening.remove();
      manager.stopNotification(id, service, characteristic).catch(() => {});
    };
  },
});
