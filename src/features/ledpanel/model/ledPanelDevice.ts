import type { DeviceCharacteristic } from '@/platform/bluetooth.types';

/** In LEDs. */
export interface PanelGeometry {
  width: number;
  height: number;
}

/** The family that a panel belongs to. */
export type PanelProtocol = 'ipixel' | 'iledcolor' | 'unsupported';

/** The connected panel. */
export interface LedPanelDevice {
  id: string;
  name: string;
  geometry: PanelGeometry;
  /** False for a panel that speaks neither of the known languages. */
  protocolSupported: boolean;
  protocol?: PanelProtocol;
}

/** A device that a scan found. */
export interface LedPanelDiscoveredDevice {
  id: string;
  name?: string | null;
  /** Signal strength in dBm. */
  rssi?: number | null;
  /** The Bluetooth library's own handle. */
  device?: unknown;
  isKnownPanel: boolean;
  serviceUuids: string[] | null;
  /** Base64. */
  manufacturerData: string | null;
}

/** What a connected device offers. */
export interface PanelServiceInfo {
  uuid: string;
  /** `props` are letters for what each can do: "W,N". */
  characteristics: (DeviceCharacteristic & { props: string })[];
}
