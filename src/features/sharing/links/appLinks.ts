import { http } from '@/platform/http';
import { PLATFORM_URL } from '@/server/apiSettings';

/** Links for others: the app opens them, and a browser the same page of its own server. */
export const generateShareLink = (token: string) =>
  http.addressOf(`${PLATFORM_URL}/share/${token}`);

export const inviteLink = (token: string) => http.addressOf(`${PLATFORM_URL}/invite/${token}`);
