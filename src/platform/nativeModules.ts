import { requireOptionalNativeModule } from 'expo';

/** Whether this build of the app carries a native module, Expo's or any other. */
export function isNativeModuleAvailable(name: string): boolean {
  return requireOptionalNativeModule(name) !== null;
}
