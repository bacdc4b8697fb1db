import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { confirm, showDialog, tellFailure, tellSuccess } from '@/shared/dialogs';
import { ledPanelState } from './ledPanelState';
import type { LedPanelDiscoveredDevice } from './model/ledPanelDevice';
import { describeGeometry } from './model/panelGeometry';
import { addDebugLog, debugLog, setDebugLogCallback } from './service/debugLog';
import { ledPanelService } from './service/ledPanelService';
import { pause } from './service/panelDriver';

/** A panel that was just connected misses what comes at once. */
const SETTLE_MS = 500;

setDebugLogCallback(addDebugLog);
ledPanelService.setOnDisconnected(() => {
  useStore.getState().setLedPanelDevice(null);
  ledPanelState.clearOwner();
});

// Whoever takes the panel from the store, as a sign-out does, ends the link: no scan finds a panel that is linked.
useStore.subscribe((state) => {
  if (!state.ledPanelScanning) ledPanelService.stopScan();
  if (!state.ledPanelDevice && !state.ledPanelConnectingId) ledPanelService.disconnect();
});

/** Whether Bluetooth can be used; if not, the user is told why. */
export async function prepareBluetooth(): Promise<boolean> {
  if (!(await ledPanelService.initialize())) return false;
  const brightness = await storage.getLedPanelBrightness();
  if (brightness !== null) useStore.getState().setLedPanelBrightness(brightness);
  return true;
}

export async function findPanels(): Promise<void> {
  const state = useStore.getState();
  if (state.ledPanelScanning) return;
  state.clearDiscoveredDevices();
  state.setLedPanelScanning(true);
  try {
    if (await prepareBluetooth()) await ledPanelService.startScan(state.addDiscoveredDevice);
  } catch {
    tellFailure(i18n.t('ledPanel.scanFailed'));
  } finally {
    state.setLedPanelScanning(false);
  }
}

/** For all tools of the app. Another device takes the place of one that is still being connected. */
export async function connectPanel(device: LedPanelDiscoveredDevice): Promise<void> {
  const { t } = i18n;
  const { ledPanelConnectingId, ledPanelBrightness, ...store } = useStore.getState();
  if (ledPanelConnectingId === device.id) return;
  store.setLedPanelConnectingId(device.id);
  debugLog(`Connecting to: ${device.name} (${device.id})`);
  const panel = await ledPanelService.connect(device);
  if (panel) {
    debugLog(`Connection successful, panel size: ${describeGeometry(panel.geometry)}`);
    await pause(SETTLE_MS);
    const isSet = await ledPanelService.setBrightness(ledPanelBrightness);
    debugLog(`Initial brightness: ${isSet ? 'OK' : 'FAILED'}`);
  }
  if (useStore.getState().ledPanelConnectingId !== device.id) return;
  if (!panel || !ledPanelService.isConnected()) {
    store.setLedPanelConnectingId(null);
    tellFailure(t('ledPanel.connectionFailed'));
    return;
  }
  store.setLedPanelDevice(panel);
  store.setLedPanelConnectingId(null);
  void storage.setLedPanelDeviceId(panel.id);
  if (panel.protocolSupported) tellSuccess(t('ledPanel.connected'));
  else {
    const [title, message] = [
      t('ledPanel.unsupportedDeviceTitle'),
      t('ledPanel.unsupportedDeviceMessage'),
    ];
    showDialog({ title, message });
  }
}

export async function askToDisconnect(): Promise<void> {
  const { t } = i18n;
  const title = t('ledPanel.disconnect');
  const question = { title, message: t('ledPanel.disconnectConfirm'), confirmText: title };
  if (!(await confirm({ ...question, isDestructive: true }))) return;
  ledPanelService.disconnect();
  void storage.setLedPanelDeviceId(null);
}

/** What the slider was left at. */
export function keepBrightness(percent: number): void {
  void storage.setLedPanelBrightness(percent);
  void ledPanelService.setBrightness(percent);
}
