import { once } from 'node:events';
import {
  cpSync,
  mkdtempSync,
  readFileSync,
  renameSync,
  rmSync,
  symlinkSync,
  writeFileSync,
} from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { test } from 'node:test';
import type { Browser, BrowserContextOptions } from 'playwright-core';
import { passwordCost } from '../backend/accounts/passwords';
import { createAccount } from '../backend/accounts/users';
import type { PolicyVersions } from '../backend/consents/consents';
import { createServer, type Server, type ServerOptions } from '../backend/createServer';
import { buildClient, clientFolder } from '../scripts/client';
import { writeServiceWorker } from '../scripts/serviceWorker';
import { openBrowser } from './browsers';
import { Device, keepFilesLater } from './device';
import { resetServerClock } from './serverClock';

const password = 'snow and wind';
// Worth nothing, and hashed over and over.
passwordCost.N = 2;

/** The test script has built it; a journey that is run alone may be the first to need it. */
let client: Promise<void> | undefined;

/** In milliseconds. A journey that takes longer hangs. */
const longest = 5 * 60_000;

/** A link costs less than hundreds of files for each journey, and changes them all at once. */
function serve(folder: string, clientDir: string): void {
  symlinkSync(resolve(folder), `${clientDir}.next`, 'junction');
  renameSync(`${clientDir}.next`, clientDir);
}

/** The whole product as a newcomer starts it, on an empty database, and browsers to use it with. */
export class Kestrova {
  readonly devices: Device[] = [];

  constructor(
    readonly server: Server,
    private readonly browser: Browser,
    /** A changed one counts at once, as if the server had been started anew with it. */
    readonly policyVersions: PolicyVersions,
    readonly clientDir: string,
  ) {}

  /** The server has a newer client from now on, known by the title of its page. */
  async publishClient(title: string): Promise<void> {
    const newer = `${this.clientDir}-${title}`;
    cpSync(clientFolder, newer, { recursive: true });
    const page = join(newer, 'index.html');
    const text = readFileSync(page, 'utf8').replace(
      /<title>.*<\/title>/,
      `<title>${title}</title>`,
    );
    writeFileSync(page, text);
    await writeServiceWorker(newer);
    for (const file of ['index.html', 'sw.js']) rmSync(join(newer, `${file}.br`));
    serve(newer, this.clientDir);
  }

  /** An account; gives what a person types to sign in. */
  async createUser(name: string, needs_setup = false) {
    const email = `${name.toLowerCase()}@example.org`;
    const id = await createAccount(this.server.database, {
      email,
      name,
      password,
      preferences: { email_verified: true, needs_setup },
      consents: needs_setup ? ['terms_privacy'] : ['terms_privacy', 'health_data', 'cycle_data'],
    });
    return { id, email, password };
  }

  errorReports() {
    return this.server.database.selectFrom('error_reports').selectAll().execute();
  }

  /** A browser of its own that has opened the app and left the introduction. */
  async openDevice(options?: BrowserContextOptions): Promise<Device> {
    const device = await this.openNewDevice(options);
    await device.skipIntroduction();
    return device;
  }

  /** A browser of its own that has opened the app for the first time. */
  async openNewDevice(options: BrowserContextOptions = {}, beforePage = () => {}): Promise<Device> {
    const context = await this.browser.newContext({
      baseURL: this.server.url,
      locale: 'en-GB',
      viewport: { width: 390, height: 844 },
      ...options,
    });
    await context.addInitScript(keepFilesLater);
    await context.addInitScript(beforePage);
    const device = new Device(context);
    this.devices.push(device);
    await device.openApp();
    return device;
  }
}

/** A test in the browser. It fails, too, when the app has written anything to the console. */
export function journey(
  name: string,
  steps: (kestrova: Kestrova) => Promise<void>,
  /** Asked when the journey begins. */
  moreOptions = (): Partial<ServerOptions> => ({}),
): void {
  test(name, { timeout: longest }, async ({ signal }) => {
    client ??= buildClient();
    await client;
    // Before the server, which would keep the process alive if there was no browser.
    const browser = await openBrowser();
    const dataDir = mkdtempSync(join(tmpdir(), 'kestrova-journey-'));
    const clientDir = join(dataDir, 'client');
    serve(clientFolder, clientDir);
    const policyVersions: PolicyVersions = {};
    const server = await createServer({
      host: '127.0.0.1',
      port: 0,
      dataDir,
      appVersions: { minimum: '1.0.0', latest: '1.0.0' },
      clientDir,
      policyVersions,
      ...moreOptions(),
    });
    const kestrova = new Kestrova(server, browser, policyVersions, clientDir);
    try {
      const failure = await Promise.race([steps(kestrova), once(signal, 'abort')]).then(
        () => null,
        (error) => error,
      );
      const told = kestrova.devices.flatMap((device) => device.unexpectedOnConsole);
      if (told.length === 0 && !failure) return;
      throw told.length > 0 ? new Error(told.join('\n'), { cause: failure }) : failure;
    } finally {
      resetServerClock();
      await Promise.all(kestrova.devices.map(({ context }) => context.close()));
      await server.close();
      rmSync(dataDir, { recursive: true, force: true });
    }
  });
}
