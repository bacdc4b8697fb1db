/*
 * Decides whether scanning or connecting can begin, by asking for support first, then permission,
 * then the adapter's state. The first obstacle goes through `refuse`, which logs it, alerts the
 * user and answers false; an exception ends there too, as "Unknown".
 */
import { bluetooth } from '@/platform/bluetooth';
import { logger } from '@/shared/logger';
import { showBluetoothAlert } from './bluetoothAlerts';
import { messageOf } from './debugLog';
import { pause } from './panelDriver';

const ADAPTER_WAIT_MS = 10_000;
const ADAPTER_LOOK_MS = 250;

/** Permission and adapter; whatever is missing is told to the user. */
export async function isBluetoothReady(): Promise<boolean> {
  try {
    if ((await bluetooth.state()) === 'Unsupported') return refuse('Unsupported');
    if (!(await bluetooth.requestPermission())) return refuse('Unauthorized');
    let state = await bluetooth.state();
    const limit = Date.now() + ADAPTER_WAIT_MS;
    // Only "Unknown" is worth waiting for: it is looked at every 250 ms for about ten seconds,
    // while any other state decides at once.
    while (state === 'Unknown' && Date.now() < limit) {
      await pause(ADAPTER_LOOK_MS);
      state = await bluetooth.state();
    }
    return state === 'PoweredOn' || refuse(state);
  } catch (error) {
    logger.error('[LedPanelService] Failed to initialize:', messageOf(error));
    return refuse('Unknown');
  }
}

function refuse(problem: Parameters<typeof showBluetoothAlert>[0]): false {
  logger.warn('[LedPanelService] Bluetooth is not ready:', problem);
  showBluetoothAlert(problem);
  return false;
}
