/*
 * Turns an adapter problem into a translated dialog, with a button to the matching settings where
 * there are any.
 */
import { i18n } from '@/i18n';
import { bluetooth } from '@/platform/bluetooth';
import type { AdapterState } from '@/platform/bluetooth.types';
import { showDialog } from '@/shared/dialogs';

type Problem = Exclude<AdapterState, 'PoweredOn'>;

/**
 * `satisfies` makes the compiler demand a title and a message for each problem, while `as const`
 * keeps the keys as literals for the translator.
 */
const texts = {
  Unauthorized: ['ledPanel.permissionTitle', 'ledPanel.permissionMessage'],
  PoweredOff: ['ledPanel.offTitle', 'ledPanel.offMessage'],
  LocationOff: ['ledPanel.locationOffTitle', 'ledPanel.locationOffMessage'],
  Unsupported: ['ledPanel.unsupportedTitle', 'ledPanel.unsupportedMessage'],
  Unknown: ['ledPanel.notReadyTitle', 'ledPanel.notReadyMessage'],
} as const satisfies Record<Problem, [string, string]>;

/** Says why there is no Bluetooth, and leads to where the user can change it. */
export function showBluetoothAlert(problem: Problem): void {
  const [title, message] = texts[problem];
  // Where `scansOnce` is set, missing support gets the message for browsers; the title stays the
  // same.
  const isInBrowser = problem === 'Unsupported' && bluetooth.scansOnce;
  // Undefined means that no settings page can help; the dialog then gets no buttons of its own
  // instead of one that leads nowhere.
  const open = {
    Unauthorized: bluetooth.openAppSettings,
    PoweredOff: bluetooth.openBluetoothSettings,
    LocationOff: bluetooth.openLocationSettings,
    Unsupported: undefined,
    Unknown: undefined,
  }[problem];
  showDialog({
    title: i18n.t(title),
    message: i18n.t(isInBrowser ? 'ledPanel.unsupportedInBrowser' : message),
    buttons: open && [
      { text: i18n.t('common.cancel'), style: 'cancel' },
      { text: i18n.t('ledPanel.openSettings'), onPress: open },
    ],
  });
}
