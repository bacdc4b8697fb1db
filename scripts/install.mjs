// Plain JavaScript without packages: it runs before any is there, under whatever Node the machine has.
import { spawnSync } from 'node:child_process';
import { readFileSync } from 'node:fs';

const readJson = (path) => JSON.parse(readFileSync(path, 'utf8'));

/** What npm notes inside node_modules names the same packages as the lock file. */
function isInstalled() {
  try {
    const wanted = readJson('package-lock.json').packages;
    const present = readJson('node_modules/.package-lock.json').packages;
    const isMissing = ([path, { version, optional }]) =>
      path !== '' && (path in present ? present[path].version !== version : !optional);
    return (
      !Object.entries(wanted).some(isMissing) &&
      // Without its install script the package `node` brings no program.
      spawnSync('node_modules/.bin/node', ['--version'], { shell: process.platform === 'win32' })
        .status === 0
    );
  } catch {
    return false;
  }
}

if (!isInstalled()) {
  console.log('Installing the packages (once, about two minutes) …');
  // Engine warnings concern the machine's own Node; everything here runs under the one installed.
  const npm = spawnSync(
    process.execPath,
    [process.env.npm_execpath, 'ci', '--no-audit', '--no-fund', '--loglevel=error'],
    { stdio: 'inherit' },
  );
  if (npm.status !== 0) process.exit(npm.status ?? 1);
}
