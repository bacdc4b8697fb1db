import { waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { i18n } from '@/i18n';
import { authService } from '@/server/auth/authService';
import { syncManager } from '@/server/syncManager';
import { answerDialog, useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeUser } from '@/testing/factories';
import { server, startAnew } from '@/testing/fakeServer';
import { askToSignOut } from './signOut';

afterEach(() => syncManager.destroy());

test('signing out asks once more before records go that the server has lost', async () => {
  await startAnew();
  await i18n.changeLanguage('en');
  server.answers['POST /auth/login'] = () => ({ token: 'token', user: makeUser() });
  await authService.login('jana@example.org', 'snow and wind');
  await storage.addAthlete(makeAthlete());
  await syncManager.forceSync();
  expect(await storage.getUnsentChanges()).toEqual([]);

  const lost_since = { time: '1970-01-01T00:00:00.000Z', revision: 0 };
  server.answers['POST /sync'] = ({ body }) => body.answered_at && { lost_since };
  const press = async (label: string) => {
    await waitFor(() => expect(useDialogs.getState()).toHaveLength(1));
    const [dialog] = useDialogs.getState();
    answerDialog(dialog!, dialog!.buttons.find(({ text }) => text === label)!);
    return dialog!.message;
  };
  await askToSignOut();
  expect(await press('Logout')).toBe('Are you sure you want to logout?');
  expect(await press('Cancel')).toMatch(/1 change .*Athletes: 1/s);
  expect([appStore.getState().isAuthenticated, (await storage.getAthletes()).length]).toEqual([
    true,
    1,
  ]);
});
