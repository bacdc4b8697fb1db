import { randomBytes, scrypt, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const derive = promisify<
  string,
  Buffer,
  number,
  { N: number; r: number; p: number; maxmem: number },
  Buffer
>(scrypt);

/** About 60 ms and 32 MB a try. */
export const passwordCost = { N: 2 ** 15, r: 8, p: 1, maxmem: 64 * 1024 * 1024 };
const keyLength = 32;

export async function hashPassword(password: string): Promise<string> {
  const salt = randomBytes(16);
  const key = await derive(password.normalize('NFKC'), salt, keyLength, passwordCost);
  return `scrypt:${salt.toString('base64url')}:${key.toString('base64url')}`;
}

const nobodysHash = hashPassword(randomBytes(16).toString('hex'));

/** Takes as long for an unknown account, so that nobody learns which addresses have one. */
export async function isPassword(password: string, hash: string | undefined): Promise<boolean> {
  const [, salt, key] = (hash ?? (await nobodysHash)).split(':');
  const expected = Buffer.from(key!, 'base64url');
  const given = await derive(
    password.normalize('NFKC'),
    Buffer.from(salt!, 'base64url'),
    keyLength,
    passwordCost,
  );
  return timingSafeEqual(given, expected) && hash !== undefined;
}
