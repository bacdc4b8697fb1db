import { copyText } from './copyText';
import type { ShareText } from './shareText.types';

export const shareText: ShareText = async (text) => {
  try {
    // Missing in some browsers.
    if (navigator.share) {
      await navigator.share({ text });
      return 'offered';
    }
  } catch (error) {
    if (error instanceof DOMException && error.name === 'AbortError') return 'offered';
    // The browser may forbid it to this page.
  }
  await copyText(text);
  return 'copied';
};
