import { spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from 'playwright-core';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function findChromium(): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return [
    process.env.CHROMIUM_PATH ?? '',
    ...folders.flatMap((folder: string) => names.map((name) => join(folder, name))),
    chromium.executablePath(),
  ].find((path) => path !== '' && isProgram(path));
}

function install(command: string, args: string[]): boolean {
  return spawnSync(command, args, { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0;
}

/** The browser for the tests: from CHROMIUM_PATH or the PATH, else installed now. */
export function provideChromium(): string {
  const found = findChromium();
  if (found) return found;
  console.log('Installing Chromium for the browser tests …');
  const isDebianRoot = process.getuid?.() === 0 && isProgram('/usr/bin/apt-get');
  if (isDebianRoot) {
    install('apt-get', ['update', '-qq']);
    install('apt-get', ['install', '-y', '-qq', '--no-install-recommends', 'chromium']);
  }
  if (!findChromium()) install('playwright-core', ['install', 'chromium']);
  const installed = findChromium();
  if (installed) return installed;
  console.error('No Chromium: install it, or name one in CHROMIUM_PATH.');
  process.exit(1);
}
