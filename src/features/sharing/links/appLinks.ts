import { http } from '@/platform/http';
import { PLATFORM_URL } from '@/server/apiSettings';
import { LEGAL_BASE_URL } from '@/shared/legalLinks';

/** Links for others: the app opens them, and a browser the same page of its own server. */
export const generateShareLink = (token: string) =>
  http.addressOf(`${PLATFORM_URL}/share/${token}`);

export const inviteLink = (token: string) => http.addressOf(`${PLATFORM_URL}/invite/${token}`);

/** How the app's own links begin. */
export const linkPrefixes = [
  'kestrova://',
  LEGAL_BASE_URL,
  LEGAL_BASE_URL.replace('//', '//www.'),
  PLATFORM_URL,
];

/** The path of the app's own link, also where a whole message stands around it. */
export function appPathIn(text: string): string | undefined {
  const starts = [...linkPrefixes, http.addressOf(PLATFORM_URL)].map((each) =>
    each.replace(/\/*$/, '/'),
  );
  for (const word of text.split(/\s+/)) {
    const start = starts.find((each) => word.startsWith(each));
    if (start) return word.slice(start.length).replace(/^\/*/, '/');
  }
  return undefined;
}
