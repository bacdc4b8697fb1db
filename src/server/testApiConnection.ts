import { http } from '@/platform/http';
import { logger } from '@/shared/logger';
import { API_URL } from './apiSettings';

type ConnectionTest =
  | { success: true; details: { status: number; elapsed: number; isJson: boolean } }
  | { success: false; error: string; details: { name?: unknown; code?: unknown } };

/** For finding out, in the debugger, why a device does not reach the server. */
export async function testApiConnection(): Promise<ConnectionTest> {
  const startedAt = Date.now();
  try {
    const headers = { Accept: 'application/json' };
    const response = await http.send(`${API_URL}/auth/user`, { headers });
    const isJson = /^[{[]/.test(await response.text());
    const elapsed = Date.now() - startedAt;
    return { success: true, details: { status: response.status, elapsed, isJson } };
  } catch (failure) {
    const { name, message, code } = failure as { name?: unknown; message?: string; code?: unknown };
    logger.error('[ApiClient] Connection test failed:', { name, message, code });
    return { success: false, error: message || 'Unknown error', details: { name, code } };
  }
}
