import { spawnSync } from 'node:child_process';
import { accessSync, constants } from 'node:fs';
import { delimiter, join } from 'node:path';
import { chromium } from 'playwright-core';

const browsers = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
/** Chromium without windows and menus: it takes half the work. */
const shell = 'chromium-headless-shell';
const isDebianRoot = () => process.getuid?.() === 0 && isProgram('/usr/bin/apt-get');

function isProgram(path: string): boolean {
  try {
    accessSync(path, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

function findProgram(names: string[]): string | undefined {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return [
    process.env.CHROMIUM_PATH ?? '',
    ...folders.flatMap((folder: string) => names.map((name) => join(folder, name))),
  ].find((path) => path !== '' && isProgram(path));
}

function findChromium(): string | undefined {
  const own = chromium.executablePath();
  return findProgram(browsers) ?? (isProgram(own) ? own : undefined);
}

function install(command: string, args: string[]): boolean {
  return spawnSync(command, args, { stdio: ['ignore', 'ignore', 'inherit'] }).status === 0;
}

function installPackage(name: string): void {
  install('apt-get', ['update', '-qq']);
  install('apt-get', ['install', '-y', '-qq', '--no-install-recommends', name]);
}

/** For many journeys at once. Where the shell can't be had, any Chromium does. */
export function provideShell(): string {
  if (!findProgram([shell]) && isDebianRoot()) {
    console.log('Installing the browser for the tests …');
    installPackage(shell);
  }
  return findProgram([shell]) ?? provideChromium();
}

/** From CHROMIUM_PATH or the PATH, else installed now. */
export function provideChromium(): string {
  const found = findChromium();
  if (found) return found;
  console.log('Installing Chromium for the browser tests …');
  if (isDebianRoot()) installPackage('chromium');
  if (!findChromium()) install('playwright-core', ['install', 'chromium']);
  const installed = findChromium();
  if (installed) return installed;
  console.error('No Chromium: install it, or name one in CHROMIUM_PATH.');
  process.exit(1);
}
