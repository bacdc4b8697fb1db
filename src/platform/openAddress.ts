import { Linking } from 'react-native';

/** Answers false when the device has nothing to open such an address with. */
export async function openAddress(address: string): Promise<boolean> {
  if (!(await Linking.canOpenURL(address))) return false;
  await Linking.openURL(address);
  return true;
}
