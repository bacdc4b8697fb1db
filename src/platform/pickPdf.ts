import { isNativeModuleAvailable } from './nativeModules';

interface PickedPdf {
  uri: string;
  name: string;
  /** Bytes; not every source of files tells them. */
  size?: number;
}

/** Null when the user cancels. What it gives is for `discardPicked` afterwards. */
export async function pickPdf(): Promise<PickedPdf | 'missing' | null> {
  if (!isNativeModuleAvailable('ExpoDocumentPicker')) return 'missing';
  // Loaded only now, since it fails in a build without its native module.
  const picker: typeof import('expo-document-picker') = require('expo-document-picker');
  const options = { type: 'application/pdf', base64: false };
  return (await picker.getDocumentAsync(options)).assets?.[0] ?? null;
}
