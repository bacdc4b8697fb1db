export type AdapterState =
  | 'PoweredOn'
  | 'PoweredOff'
  /** Older phones hide all devices as long as nobody may know where they are. */
  | 'LocationOff'
  | 'Unauthorized'
  | 'Unsupported'
  | 'Unknown';

export interface SeenDevice {
  id: string;
  name: string | null;
  /** dBm. */
  rssi: number | null;
  serviceUuids: string[] | null;
  /** With the company's id in front, low byte first, as it is sent. */
  manufacturerData: Uint8Array | null;
}

export interface DeviceCharacteristic {
  uuid: string;
  canRead: boolean;
  canWrite: boolean;
  canWriteWithoutResponse: boolean;
  notifies: boolean;
}

export interface DeviceService {
  uuid: string;
  characteristics: DeviceCharacteristic[];
}

/** A connection. Its operations reject once it has ended. */
export interface BluetoothLink {
  /** Bytes that one write may have; null where the system doesn't tell. */
  readonly mtu: number | null;
  readonly services: readonly DeviceService[];
  /** One value, never cut. */
  write(
    service: string,
    characteristic: string,
    bytes: Uint8Array,
    options: { withResponse: boolean },
  ): Promise<void>;
  /** Gives the way to stop. */
  listen(
    service: string,
    characteristic: string,
    onValue: (bytes: Uint8Array) => void,
  ): Promise<() => void>;
}

export interface Bluetooth {
  /** What this device hasn't got is "Unsupported". */
  state(): Promise<AdapterState>;
  requestPermission(): Promise<boolean>;
  /**
   * Gives the way to stop. In browsers the user chooses one device in the browser's own dialog, and the scan ends
   * with it: it has to be called straight from a press.
   */
  scan(services: readonly string[], onSeen: (device: SeenDevice) => void): Promise<() => void>;
  /** Whether a scan is over as soon as `scan` is. */
  readonly scansOnce: boolean;
  /** Lasts until the signal is aborted, which also breaks it off while it is being made, or until `onClosed`. */
  connect(
    device: Pick<SeenDevice, 'id'>,
    wanted: { mtu: number; signal: AbortSignal },
    onClosed: () => void,
  ): Promise<BluetoothLink>;
  /** Missing where an app can't lead there. */
  openBluetoothSettings?: () => void;
  openLocationSettings?: () => void;
  openAppSettings?: () => void;
}
