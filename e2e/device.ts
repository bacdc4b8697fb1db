import { join } from 'node:path';
import type { BrowserContext, Page } from 'playwright-core';
import { clientFolder } from '../scripts/client';

/** A browser with the app in it, and what its user does there. Everything waits for what they see. */
export class Device {
  page!: Page;
  private readonly console: string[] = [];
  private readonly expected: RegExp[] = [];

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

  /** Ends when the first sync has. */
  async signIn({ email, password }: { email: string; password: string }): Promise<void> {
    await this.page.getByLabel('Email').fill(email);
    await this.page.getByLabel('Password').fill(password);
    await this.page.keyboard.press('Enter');
    await this.page.getByLabel(/^Online/).waitFor();
  }

  openTab(name: 'home' | 'athletes' | 'settings'): Promise<void> {
    return this.page.getByTestId(`tab-${name}`).click();
  }

  /** On the settings tab, wherever the user is. */
  get unsentChanges() {
    return this.page.getByTestId('unsent-changes');
  }

  async see(...texts: string[]): Promise<void> {
    for (const text of texts) await this.page.getByText(text).first().waitFor();
  }

  async seeNoMore(text: string): Promise<void> {
    await this.page.getByText(text).first().waitFor({ state: 'hidden' });
  }

  press(name: string): Promise<void> {
    return this.page.getByRole('button', { name }).first().click();
  }

  /** Ends when the form has closed: the athlete is stored then. */
  async addAthlete(firstName: string, lastName: string, notes = ''): Promise<void> {
    await this.openTab('athletes');
    await this.press('Add Athlete');
    await this.page.getByLabel('First name').fill(firstName);
    await this.page.getByLabel('Last name').fill(lastName);
    await this.saveNotes(notes);
  }

  async changeNotes(athlete: string, notes: string): Promise<void> {
    await this.press(athlete);
    await this.saveNotes(notes);
  }

  async deleteAthlete(athlete: string): Promise<void> {
    await this.press(athlete);
    await this.press('Delete');
    const question = this.page.getByRole('dialog', { name: 'Delete' });
    await question.getByRole('button', { name: 'Delete' }).click();
    await this.seeNoMore(athlete);
  }

  /** Ends when the server has what was changed here last. */
  async send(): Promise<void> {
    await this.unsentChanges.waitFor();
    await this.refresh();
    await this.unsentChanges.waitFor({ state: 'hidden' });
  }

  async refresh(): Promise<void> {
    await this.openTab('athletes');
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

  /** The page itself comes from the device from now on, as an installed app does. */
  async loseNetwork(): Promise<void> {
    // A synchronisation may be under way.
    this.expectOnConsole(
      /ERR_INTERNET_DISCONNECTED/,
      /\[ApiClient\] .*retrying/,
      /\[SyncService\]/,
    );
    await this.context.route(isPartOfPage, (route) => {
      const { pathname } = new URL(route.request().url());
      return route.fulfill({
        path: join(clientFolder, pathname === '/' ? 'index.html' : pathname),
      });
    });
    await this.context.setOffline(true);
    await this.see('You are offline');
  }

  async findNetwork(): Promise<void> {
    await this.context.unroute(isPartOfPage);
    await this.context.setOffline(false);
    await this.seeNoMore('You are offline');
  }

  private async saveNotes(notes: string): Promise<void> {
    await this.page.getByLabel('Notes').fill(notes);
    await this.press('Save');
    await this.page.getByRole('dialog').waitFor({ state: 'detached' });
  }
}

const isPartOfPage = ({ pathname }: URL) => !pathname.startsWith('/api/');
