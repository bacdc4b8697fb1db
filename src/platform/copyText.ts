import { setStringAsync } from 'expo-clipboard';

/** Fails when the clipboard didn't take it. */
export async function copyText(text: string): Promise<void> {
  if (!(await setStringAsync(text))) throw new Error('The text was not copied');
}
