import { i18n } from '@/i18n';
import { isApiError } from './apiError';
import { getServerMessage } from './errorMessages';

/** For the user: what the server has against it, where it said so. */
export const whySaveFailed = (error: unknown): string =>
  (isApiError(error) && getServerMessage(error)) || i18n.t('common.saveFailed');
