import { isIPv6 } from 'node:net';

/**
 * Whom limits count as one caller. Whoever has one IPv6 address has all that begin with the same 64 bits;
 * some have all with the same 48, which many phones can share.
 */
export function callersNetwork({ ip }: { ip: string }, bits: 48 | 64 = 64): string {
  // A server that listens to both versions sees the older addresses like this.
  const address = ip.replace(/^::ffff:(?=\d+\.)/i, '');
  if (!isIPv6(address)) return address;
  const [start = [], end = []] = address.split('::').map((part) => part.split(':').filter(Boolean));
  const zeros = Array(8 - start.length - end.length).fill('0');
  return [...start, ...zeros, ...end].slice(0, bits / 16).join(':');
}
