import type { HealthConnect } from './healthConnect.types';

export const healthConnect: HealthConnect = { client: () => 'missing' };
