import { Linking } from 'react-native';

/**
 * Answers false when the device has nothing to open such an address with. Asking first would not do:
 * Android tells an app only of the kinds of address that its manifest names.
 */
export async function openAddress(address: string): Promise<boolean> {
  try {
    await Linking.openURL(address);
    return true;
  } catch {
    return false;
  }
}
