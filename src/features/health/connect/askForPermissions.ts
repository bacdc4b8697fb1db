import { storage } from '@/data/storage/storage';
import { sameSession } from '@/server/auth/sameSession';
import { healthService } from '../store/healthService';

/** Only a permission that was granted makes a connection. */
export async function askForPermissions(): Promise<boolean> {
  const isSameSession = sameSession();
  if (!(await healthService.requestPermissions()) || !isSameSession()) return false;
  const health_connected_at = new Date().toISOString();
  await storage.updateHealthSettings({ health_enabled: true, health_connected_at });
  return true;
}
