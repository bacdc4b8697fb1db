import { logger } from '@/shared/logger';
import type { HealthConnect, HealthConnectClient } from './healthConnect.types';

let client: HealthConnectClient | 'missing' | undefined;

/** It throws as soon as it is loaded where the app was built without its native side. */
function load(): HealthConnectClient | 'missing' {
  try {
    return require('react-native-health-connect');
  } catch (error) {
    logger.error('[HealthService] Health Connect client failed to load:', error);
    return 'missing';
  }
}

export const healthConnect: HealthConnect = {
  client: () => {
    client ??= load();
    return client;
  },
};
