import { keyValueStore } from '@/platform/keyValueStore';

// None of the storage service's keys: the introduction has been seen, whoever signs out.
const KEY = '@kestrova:onboarding_complete';

/** Whether the introduction has been seen on this device. Never fails. */
export async function checkOnboardingComplete(): Promise<boolean> {
  try {
    return (await keyValueStore.getItem(KEY)) === 'true';
  } catch {
    return false;
  }
}

export function storeOnboardingComplete(): Promise<void> {
  return keyValueStore.setItem(KEY, 'true');
}
