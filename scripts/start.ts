import { buildClient } from './client';
import { run } from './run';

/**
 * In bytes: what is larger goes back to the machine once it is not needed any more. Of its own accord Linux soon keeps
 * pieces of up to 32 MB, and some photos took a server to what a small machine has.
 */
const env = { MALLOC_MMAP_THRESHOLD_: String(128 * 1024) };

async function main() {
  await buildClient();
  await run('tsx', ['backend/main.ts'], { env });
}

void main();
