import type { SocialPlatform } from './athlete';

const domains: [SocialPlatform, string[]][] = [
  ['instagram', ['instagram.com', 'instagr.am']],
  ['facebook', ['facebook.com', 'fb.com', 'fb.me']],
  ['twitter', ['twitter.com', 'x.com']],
  ['tiktok', ['tiktok.com']],
  ['youtube', ['youtube.com', 'youtu.be']],
  ['strava', ['strava.com']],
  ['linkedin', ['linkedin.com']],
];

// Whole labels of a host only: "netflix.com" and "x.community" are not "x.com".
const patterns = domains.map(([platform, hosts]) => {
  const anyHost = hosts.join('|').replaceAll('.', '\\.');
  return { platform, pattern: new RegExp(`(^|[^\\w-])(${anyHost})(?![\\w-])`, 'i') };
});

export function linkPlatform(url: string): SocialPlatform | null {
  return patterns.find(({ pattern }) => pattern.test(url))?.platform ?? null;
}
