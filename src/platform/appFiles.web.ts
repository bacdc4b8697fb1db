import type { AppFiles } from './appFiles.types';

/** Every open page of the app holds it. */
const PAGES_LOCK = 'kestrova-pages';
/** After a reload the page from before may still hold it for a moment. */
const LAST_PAGE_LIMIT_MS = 500;
const TAKE_OVER_LIMIT_MS = 5000;

/** Plain http on another host has none: there the app needs the network. */
const { serviceWorker, locks } = navigator;

/** This page has asked for the new version. */
let isTakingOver = false;

async function start(): Promise<void> {
  // While one develops, the files change too often to be kept.
  if (__DEV__ || !serviceWorker) return;
  try {
    const registration = await serviceWorker.getRegistration();
    reloadAfterTakeOver(Boolean(registration?.active));
    // The old version's files go then, and another page may hold a half-written form.
    if (registration?.waiting && (await isOnlyPage())) await takeOver(registration.waiting);
    void locks.request(PAGES_LOCK, { mode: 'shared' }, () => new Promise(() => {}));
  } catch {
    // Some private windows keep nothing.
  }
  // Nobody waits for it, and the next start tries again.
  serviceWorker.register('/sw.js').catch(() => {});
}

const isOnlyPage = (): Promise<boolean> =>
  locks
    .request(PAGES_LOCK, { signal: AbortSignal.timeout(LAST_PAGE_LIMIT_MS) }, () => true)
    .catch(() => false);

/** Ends only if the new version doesn't come: else the page opens anew. */
async function takeOver(version: ServiceWorker): Promise<void> {
  isTakingOver = true;
  version.postMessage({ type: 'SKIP_WAITING' });
  await new Promise((resolve) => setTimeout(resolve, TAKE_OVER_LIMIT_MS));
  isTakingOver = false;
}

/** Old code must not write over a newer version's records. */
function reloadAfterTakeOver(hadVersion: boolean): void {
  let isFirst = !hadVersion;
  serviceWorker.addEventListener('controllerchange', () => {
    if (isTakingOver) location.reload();
    else if (!isFirst) reloadWhenTurnedTo();
    isFirst = false;
  });
}

function reloadWhenTurnedTo(): void {
  const reload = (event: Event) => {
    if (document.hidden) return;
    // The app would go to work.
    event.stopImmediatePropagation();
    location.reload();
  };
  window.addEventListener('focus', reload, true);
  document.addEventListener('visibilitychange', reload, true);
}

async function update(): Promise<void> {
  // Without a network a reload could leave the user with nothing.
  await fetch('/', { method: 'HEAD' });
  const registration = await serviceWorker?.getRegistration();
  await registration?.update();
  const version = registration?.installing ?? registration?.waiting;
  if (version) {
    await fetched(version);
    await takeOver(version);
  }
  location.reload();
}

function fetched(version: ServiceWorker): Promise<void> {
  return new Promise((resolve, reject) => {
    const check = () => {
      if (version.state === 'redundant') reject(new Error('The new version did not arrive'));
      else if (version.state !== 'installing') resolve();
    };
    version.addEventListener('statechange', check);
    check();
  });
}

async function reloadIfOutdated(): Promise<void> {
  const script = document.body.querySelector<HTMLScriptElement>('script[src*="/index-"]');
  if (!script) return;
  // The server itself answers it: only whole files are kept.
  const answer = await fetch(script.src, { method: 'HEAD' }).catch(() => null);
  if (answer?.status !== 404) return;
  location.reload();
  await new Promise(() => {});
}

export const appFiles: AppFiles = { start, reloadIfOutdated, update };
