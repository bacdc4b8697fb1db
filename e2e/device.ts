import type { BrowserContext, Page } from 'playwright-core';

/**
 * At its first start the app has the browser keep hundreds of files, which costs more than most journeys do.
 * It happens only once `hasAllFiles` asks for it.
 */
export function keepFilesLater(): void {
  const { serviceWorker } = navigator;
  if (!serviceWorker || serviceWorker.controller) return;
  const wanted = new Promise<void>((resolve) => Object.assign(window, { keepFiles: resolve }));
  const { register } = serviceWorker;
  serviceWorker.register = async (...script) => {
    await wanted;
    return register.apply(serviceWorker, script);
  };
}

/** A browser with the app in it, and what its user does there. Everything waits for what they see. */
export class Device {
  page!: Page;
  private readonly console: string[] = [];
  private readonly expected: RegExp[] = [];
  private offlinePages?: { dispose(): Promise<void> };

  constructor(readonly context: BrowserContext) {}

  async openApp(): Promise<void> {
    this.page = await this.context.newPage();
    this.page.on('console', (message) =>
      this.console.push(`${message.text()} (${message.location().url})`),
    );
    this.page.on('pageerror', (error) => this.console.push(`${error.stack}`));
    await this.page.goto('/');
  }

  /** What a journey provokes may be told on the console; nothing else may. */
  expectOnConsole(...messages: RegExp[]): void {
    this.expected.push(...messages);
  }

  get unexpectedOnConsole(): string[] {
    return this.console.filter((text) => !this.expected.some((message) => message.test(text)));
  }

  /** In any language: nothing above it can be pressed. */
  skipIntroduction(): Promise<void> {
    return this.page.getByRole('button').first().click();
  }

  async enterAccount({ email, password }: { email: string; password: string }): Promise<void> {
    await this.page.getByLabel('Email').fill(email);
    await this.page.getByLabel('Password', { exact: true }).fill(password);
    await this.page.keyboard.press('Enter');
  }

  /** Ends when the first sync has. */
  async signIn(account: { email: string; password: string }): Promise<void> {
    await this.enterAccount(account);
    await this.page.getByLabel(/^Online/).waitFor();
  }

  async signOut(): Promise<void> {
    // Twice leads back to the settings from wherever the tab was.
    await this.openTab('settings');
    await this.openTab('settings');
    await this.press('Logout');
    await this.pressInDialog('Logout');
  }

  openTab(name: 'home' | 'athletes' | 'calendar' | 'settings'): Promise<void> {
    return this.page.getByTestId(`tab-${name}`).click();
  }

  /** On the settings tab, wherever the user is. */
  get unsentChanges() {
    return this.page.getByTestId('unsent-changes');
  }

  async see(...texts: string[]): Promise<void> {
    for (const text of texts) await this.visible(text).waitFor();
  }

  async seeNoMore(text: string): Promise<void> {
    await this.visible(text).waitFor({ state: 'hidden' });
  }

  /** The other tabs lie behind the one that is shown. */
  private visible(text: string) {
    return this.page.getByText(text).filter({ visible: true }).first();
  }

  press(name: string): Promise<void> {
    return this.page.getByRole('button', { name }).first().click();
  }

  /** One of the views that a screen has side by side. */
  showView(name: string): Promise<void> {
    const isOfScreen = this.page.locator(':not([data-testid^=tab-])');
    return this.page
      .getByRole('tab', { name, exact: true })
      .and(isOfScreen)
      .filter({ visible: true })
      .click();
  }

  /** One after the other, each in the dialog that then lies above the others. */
  async pressInDialog(...names: string[]): Promise<void> {
    for (const name of names) {
      const dialog = this.page.getByRole('dialog').last();
      await dialog.getByRole('button', { name, exact: true }).click();
    }
  }

  /** Ends when the form has closed: the athlete is stored then. */
  async addAthlete(firstName: string, lastName: string, height = ''): Promise<void> {
    await this.openTab('athletes');
    await this.press('Add Athlete');
    await this.page.getByLabel('First name').fill(firstName);
    await this.page.getByLabel('Last name').fill(lastName);
    await this.saveHeight(height);
  }

  /** Anywhere in the app; the page of the athlete. */
  async openAthlete(athlete: string): Promise<void> {
    // Twice leads back to the roster from wherever the tab was.
    await this.openTab('athletes');
    await this.openTab('athletes');
    await this.rowOf(athlete).click();
    await this.page.getByRole('button', { name: 'Edit', exact: true }).waitFor();
  }

  async changeHeight(athlete: string, height: string): Promise<void> {
    await this.openAthlete(athlete);
    await this.press('Edit');
    await this.saveHeight(height);
  }

  async seeHeight(athlete: string, height: string): Promise<void> {
    await this.openAthlete(athlete);
    await this.see(`${height} cm`);
  }

  async deleteAthlete(athlete: string): Promise<void> {
    await this.openTab('athletes');
    await this.openTab('athletes');
    const actions = await this.hold(athlete);
    await actions.getByRole('button', { name: 'Delete' }).click();
    const question = this.page.getByRole('dialog', { name: 'Delete' });
    await question.getByRole('button', { name: 'Delete' }).click();
    await this.seeNoMore(athlete);
  }

  /** In the roster. The row's hidden buttons name the athlete as well, but do not begin with the name. */
  rowOf(athlete: string) {
    return this.page.getByRole('button', { name: new RegExp(`^${athlete}`) });
  }

  /** A press that lasts: it shows what can be done with the athlete. */
  async hold(athlete: string) {
    // Nobody presses in the very instant that the list appears.
    await this.rowOf(athlete).waitFor();
    await this.page.waitForTimeout(300);
    await this.rowOf(athlete).click({ delay: 700 });
    return this.page.getByRole('dialog', { name: athlete });
  }

  /** Ends when the server has what was changed here last. */
  async send(): Promise<void> {
    // The app may have sent it by itself already.
    await this.unsentChanges.waitFor({ timeout: 1500 }).catch(() => {});
    await this.refresh();
    await this.unsentChanges.waitFor({ state: 'hidden' });
  }

  async refresh(): Promise<void> {
    await this.openTab('home');
    await this.press('Refresh');
  }

  /** Changes what lies on the device behind the app's back; undefined removes a value. */
  async setStoredValue(key: string, text?: string): Promise<void> {
    await this.page.evaluate(
      ([name, value]) =>
        new Promise<void>((resolve) => {
          const opening = indexedDB.open('kestrova');
          opening.onsuccess = () => {
            const change = opening.result.transaction('rows', 'readwrite');
            const rows = change.objectStore('rows');
            if (value === undefined) rows.delete(name!);
            else rows.put(value, name);
            change.oncomplete = () => resolve();
          };
        }),
      [key, text],
    );
    await this.page.reload();
  }

  /** From then on nothing can be written, or no file of that many bytes. */
  async fillDisk(tooLarge = 0): Promise<void> {
    await this.page.evaluate((tooLarge) => {
      const { put } = IDBObjectStore.prototype;
      Object.assign(window, { put });
      IDBObjectStore.prototype.put = function (value, key) {
        if ((value?.content?.size ?? 0) < tooLarge) return put.call(this, value, key);
        // A browser has other words for files.
        if (value?.content) throw new DOMException('Failed to write blobs (IOError)', 'DataError');
        throw new DOMException('The disk is full', 'QuotaExceededError');
      };
    }, tooLarge);
  }

  async emptyDisk(): Promise<void> {
    await this.page.evaluate('void (IDBObjectStore.prototype.put = put)');
  }

  /** From then on the browser needs no network to open the app. */
  async hasAllFiles(): Promise<void> {
    await this.page.evaluate(async () => {
      (window as { keepFiles?: () => void }).keepFiles?.();
      await navigator.serviceWorker.ready;
    });
  }

  async loseNetwork(): Promise<void> {
    // A synchronisation may be under way, or a report.
    this.expectOnConsole(
      /ERR_INTERNET_DISCONNECTED/,
      /\[ApiClient\] (.*retrying|Request failed)/,
      /\[SyncService\]/,
      // So does whatever else was being loaded.
      /Network error\. Please check your connection/,
    );
    await this.hasAllFiles();
    await this.context.setOffline(true);
    // Chromium itself lets a page that is loaded now believe that it is online.
    this.offlinePages = await this.context.addInitScript(() =>
      Object.defineProperty(navigator, 'onLine', { value: false, configurable: true }),
    );
    await this.offlineBadge.waitFor({ state: 'attached' });
  }

  async findNetwork(): Promise<void> {
    await this.offlinePages?.dispose();
    await this.context.setOffline(false);
    await this.page.evaluate(() => {
      Reflect.deleteProperty(navigator, 'onLine');
      window.dispatchEvent(new Event('online'));
    });
    await this.offlineBadge.waitFor({ state: 'detached' });
  }

  /** Always on the home tab, wherever the user is. */
  private get offlineBadge() {
    return this.page.getByText('You are offline').first();
  }

  private async saveHeight(height: string): Promise<void> {
    const field = this.page.getByLabel(/^Height/);
    await field.fill(height);
    await this.press('Save');
    await field.waitFor({ state: 'detached' });
  }
}
