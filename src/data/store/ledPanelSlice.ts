import type {
  LedPanelDevice,
  LedPanelDiscoveredDevice,
} from '@/features/ledpanel/model/ledPanelDevice';
import type { SliceCreator } from './slice';

export const signedOutLedPanel = {
  ledPanelConnected: false,
  ledPanelDevice: null as LedPanelDevice | null,
  ledPanelConnectingId: null as string | null,
  ledPanelScanning: false,
  ledPanelDiscoveredDevices: [] as LedPanelDiscoveredDevice[],
  ledPanelMirroringEnabled: false,
  countdownActive: false,
  countdownRemaining: 0,
};

const initialLedPanel = { ...signedOutLedPanel, ledPanelBrightness: 50, countdownDuration: 30 };

/** What the screens show of the LED panel; its service drives the device. */
export interface LedPanelSlice {
  ledPanelConnected: boolean;
  ledPanelDevice: LedPanelDevice | null;
  /** The device that a connection is being made to. */
  ledPanelConnectingId: string | null;
  ledPanelScanning: boolean;
  ledPanelDiscoveredDevices: LedPanelDiscoveredDevice[];
  ledPanelMirroringEnabled: boolean;
  /** Percent. */
  ledPanelBrightness: number;
  countdownActive: boolean;
  countdownRemaining: number;
  countdownDuration: number;
  setLedPanelConnected: (isConnected: boolean) => void;
  setLedPanelDevice: (device: LedPanelDevice | null) => void;
  setLedPanelConnectingId: (id: string | null) => void;
  setLedPanelScanning: (isScanning: boolean) => void;
  setLedPanelDiscoveredDevices: (devices: LedPanelDiscoveredDevice[]) => void;
  addDiscoveredDevice: (device: LedPanelDiscoveredDevice) => void;
  clearDiscoveredDevices: () => void;
  setLedPanelMirroringEnabled: (isEnabled: boolean) => void;
  setLedPanelBrightness: (percent: number) => void;
  setCountdownActive: (isActive: boolean) => void;
  setCountdownRemaining: (remaining: number) => void;
  setCountdownDuration: (duration: number) => void;
  startCountdown: (duration: number) => void;
  stopCountdown: () => void;
  resetLedPanelState: () => void;
}

export const createLedPanelSlice: SliceCreator<LedPanelSlice> = (set) => ({
  ...initialLedPanel,
  // A new connection begins without mirroring.
  setLedPanelConnected: (ledPanelConnected) =>
    set({ ledPanelConnected, ledPanelMirroringEnabled: false }),
  setLedPanelDevice: (ledPanelDevice) =>
    set({ ledPanelDevice, ledPanelConnected: ledPanelDevice !== null }),
  setLedPanelConnectingId: (ledPanelConnectingId) => set({ ledPanelConnectingId }),
  setLedPanelScanning: (ledPanelScanning) => set({ ledPanelScanning }),
  setLedPanelDiscoveredDevices: (ledPanelDiscoveredDevices) => set({ ledPanelDiscoveredDevices }),
  addDiscoveredDevice: (device) =>
    set(({ ledPanelDiscoveredDevices: devices }) => ({
      ledPanelDiscoveredDevices: devices.some(({ id }) => id === device.id)
        ? devices
        : [...devices, device],
    })),
  clearDiscoveredDevices: () => set({ ledPanelDiscoveredDevices: [] }),
  setLedPanelMirroringEnabled: (ledPanelMirroringEnabled) => set({ ledPanelMirroringEnabled }),
  setLedPanelBrightness: (percent) =>
    set({ ledPanelBrightness: Math.min(100, Math.max(0, percent)) }),
  setCountdownActive: (countdownActive) => set({ countdownActive }),
  setCountdownRemaining: (remaining) => set({ countdownRemaining: Math.max(0, remaining) }),
  setCountdownDuration: (duration) => set({ countdownDuration: Math.max(1, duration) }),
  startCountdown: (duration) =>
    set({ countdownActive: true, countdownDuration: duration, countdownRemaining: duration }),
  stopCountdown: () => set({ countdownActive: false, countdownRemaining: 0 }),
  resetLedPanelState: () => set(initialLedPanel),
});
