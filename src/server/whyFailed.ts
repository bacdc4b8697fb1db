import { i18n } from '@/i18n';
import type { TextKey } from '@/i18n/textKey';
import { isApiError } from './apiError';
import { getServerMessage } from './errorMessages';

/** For the user: what the server has against it, where it said so. */
export const whyFailed = (error: unknown, otherwise: TextKey): string =>
  (isApiError(error) && getServerMessage(error)) || i18n.t(otherwise);
