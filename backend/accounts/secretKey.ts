import { createCipheriv, createDecipheriv, createHash, randomBytes } from 'node:crypto';
import { linkSync, mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** For what the database holds and its readers must not understand. */
export type SecretKey = Buffer;

export function readSecretKey(dataDir: string, setting?: string): SecretKey {
  return createHash('sha256')
    .update(setting ?? readKeyFile(dataDir))
    .digest();
}

/** The first server on a data folder makes the key. */
function readKeyFile(dataDir: string): string {
  const file = join(dataDir, 'secret.key');
  try {
    return readFileSync(file, 'utf8');
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error;
  }
  mkdirSync(dataDir, { recursive: true, mode: 0o700 });
  const draft = `${file}.${randomBytes(6).toString('hex')}`;
  writeFileSync(draft, randomBytes(32).toString('base64url'), { mode: 0o600 });
  try {
    // Of two servers that start at once, one wins, and nobody reads half a key.
    linkSync(draft, file);
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
  } finally {
    rmSync(draft);
  }
  return readFileSync(file, 'utf8');
}

const cipher = 'aes-256-gcm';

export function encrypt(text: string, key: SecretKey): string {
  const start = randomBytes(12);
  const encryption = createCipheriv(cipher, key, start);
  const contents = Buffer.concat([encryption.update(text, 'utf8'), encryption.final()]);
  return [start, encryption.getAuthTag(), contents]
    .map((part) => part.toString('base64url'))
    .join('.');
}

/** Null if another key wrote it: one may have been set later, or lost with a machine. */
export function decrypt(text: string, key: SecretKey): string | null {
  const [start, tag, contents] = text.split('.').map((part) => Buffer.from(part, 'base64url'));
  const decryption = createDecipheriv(cipher, key, start!, { authTagLength: 16 });
  decryption.setAuthTag(tag!);
  try {
    return decryption.update(contents!, undefined, 'utf8') + decryption.final('utf8');
  } catch {
    return null;
  }
}
