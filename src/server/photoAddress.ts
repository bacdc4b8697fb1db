import { http } from '@/platform/http';
import { API_URL } from './apiSettings';

/**
 * Where this device finds a photo. Its stored address begins as whoever uploaded it named the server, which may be
 * the name of their own network, or any other host.
 */
export function photoAddress(stored: string): string {
  const name = /\/api\/photos\/([\w-]+)$/.exec(stored)?.[1];
  return name ? http.addressOf(`${API_URL}/photos/${name}`) : stored;
}
