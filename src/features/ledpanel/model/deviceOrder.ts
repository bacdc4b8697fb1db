import type { LedPanelDiscoveredDevice } from './ledPanelDevice';

/** Of a device that doesn't tell its signal, in dBm. */
const UNKNOWN_SIGNAL = -999;

/** Panels first, and the strongest signal first among them and among the others. */
export const byUse = (devices: readonly LedPanelDiscoveredDevice[]): LedPanelDiscoveredDevice[] =>
  [...devices].sort(
    (one, other) =>
      Number(other.isKnownPanel) - Number(one.isKnownPanel) ||
      (other.rssi ?? UNKNOWN_SIGNAL) - (one.rssi ?? UNKNOWN_SIGNAL),
  );

/** From 1 to 5; `rssi` in dBm. */
export const signalSteps = (rssi: number): number =>
  1 + [-80, -70, -60, -50].filter((limit) => rssi >= limit).length;
