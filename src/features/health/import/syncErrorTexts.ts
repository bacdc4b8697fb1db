import type { TextKey } from '@/i18n/textKey';
import type { HealthSyncErrorType } from './syncEngine';

/** Of those failures that the user can do something about. */
export const syncErrorTexts: Partial<Record<HealthSyncErrorType, TextKey>> = {
  PERMISSION_DENIED: 'health.sync.errorPermission',
  NETWORK_ERROR: 'health.sync.errorNetwork',
  SERVICE_UNAVAILABLE: 'health.sync.errorUnavailable',
  STORAGE_ERROR: 'health.sync.errorStorage',
};
