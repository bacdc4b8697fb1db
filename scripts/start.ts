import { buildClient } from './client';
import { run } from './run';

async function main() {
  await buildClient();
  await run('tsx', ['backend/main.ts']);
}

void main();
