import type { TextKey } from '@/i18n/textKey';
import { whyFailed } from '@/server/whyFailed';
import { tellFailure } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { haptics } from './haptics';

/** What the user reads of a failure for which the server gave no reason, or a rule of its own for both. */
export type FailureText = TextKey | ((error: unknown) => string);

/** Gives whether it went well; otherwise the user has read why not. */
export async function orTell(
  logLine: string,
  text: FailureText,
  work: () => Promise<unknown>,
): Promise<boolean> {
  try {
    await work();
    return true;
  } catch (error) {
    logger.error(logLine, error);
    haptics.error();
    tellFailure(typeof text === 'function' ? text(error) : whyFailed(error, text));
    return false;
  }
}
