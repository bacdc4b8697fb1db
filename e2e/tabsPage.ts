import { storage } from '@/data/storage/storage';
import type { TabState } from '@/platform/tabTurns.types';
import { takeTurns } from '@/platform/tabTurns.web';
import { makeAthlete } from '@/testing/factories';

// Pages in a test browser always believe that they are in view and have the focus.
let isInView = true;
let hasFocus = true;
Object.defineProperty(document, 'hidden', { get: () => !isInView });
document.hasFocus = () => hasFocus;

/** The app's tab without its screens. */
const tab = {
  state: 'changing' as TabState,
  names: async () => (await storage.getAthletes()).map(({ firstname }) => firstname),
  add: (name: string) => storage.addAthlete(makeAthlete({ id: name, firstname: name })),
  place: (where: 'in front' | 'beside' | 'behind') => {
    isInView = where !== 'behind';
    hasFocus = where === 'in front';
    document.dispatchEvent(new Event('visibilitychange'));
    if (hasFocus) window.dispatchEvent(new Event('focus'));
  },
};
export type TabPage = typeof tab;
Object.assign(globalThis, { tab });

takeTurns({
  start: async () => {
    await storage.forgetValues();
    await tab.names();
    return () => {};
  },
  report: (state) => {
    tab.state = state;
  },
});
