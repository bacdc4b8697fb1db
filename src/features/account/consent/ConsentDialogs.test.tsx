import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { useStore } from '@/data/store/useStore';
import { syncManager } from '@/server/syncManager';
import { APP_VERSION } from '@/shared/config';
import { makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import {
  type ConsentType,
  INITIAL_CONSENT_SETTINGS,
  type PendingConsentUpdate,
} from '../model/consents';
import { ConsentDialogs } from './ConsentDialogs';

const accepted = { ...INITIAL_CONSENT_SETTINGS, has_required_consents: true };
const state = () => useStore.getState();
const change = (change: () => void) => act(async () => change());
const press = (name: string) => act(async () => fireEvent.click(button(name)));
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name });
const tick = (name: RegExp) =>
  act(async () => fireEvent.click(screen.getByRole('checkbox', { name })));
const isTicked = (name: RegExp) =>
  screen.getByRole('checkbox', { name }).getAttribute('aria-checked') === 'true';
const shown = () => screen.queryAllByRole('heading').map(({ textContent }) => textContent);
const grants = () =>
  server.requests.filter(({ call }) => call === 'POST /consent/grant').map(({ body }) => body);

const update = (consent_type: ConsentType): PendingConsentUpdate => ({
  consent_type,
  previous_version: '1.0',
  current_version: '1.1',
});

beforeEach(async () => {
  await startAnew();
  state().setAuthenticatedUser(makeUser());
  server.answers['POST /consent/grant'] = () => ({ status: accepted });
});

test('nobody goes on without the required consent while there is a server to ask', async () => {
  state().setMissingRequiredConsents(['terms_privacy']);
  state().setPendingConsentUpdates([update('marketing')]);
  await renderInApp(<ConsentDialogs />);
  expect(shown()).toEqual(['Consent Required']);
  expect(button('Accept & Continue').disabled).toBe(true);
  await tick(/Terms/);
  await change(() => state().setIsOnline(false));
  expect(shown()).toEqual([]);
  await change(() => state().setIsOnline(true));
  expect(isTicked(/Terms/)).toBe(true);

  server.answers['POST /consent/grant'] = () => new Refusal(422);
  await press('Accept & Continue');
  await screen.findByText('Failed to grant consent. Please try again.');
  server.answers['POST /consent/grant'] = () => ({ status: accepted });
  await press('Accept & Continue');
  const grant = { consents: [{ type: 'terms_privacy' }], source: 'app', app_version: APP_VERSION };
  expect(grants()).toEqual([grant, grant]);
  // Now the changed policy has its turn.
  await waitFor(() => expect(shown()).toEqual(['Policy Update']));
  await change(() => state().logout());
  expect(shown()).toEqual([]);
});

test('only what is listed and ticked in this opening is given again', async () => {
  await renderInApp(<ConsentDialogs />);
  await change(() =>
    state().setPendingConsentUpdates([update('health_data'), update('marketing')]),
  );
  await tick(/Marketing/);
  await press('Later');
  expect([shown(), grants()]).toEqual([[], []]);

  await change(() => state().setShowReConsentModal(true));
  expect(isTicked(/Marketing/)).toBe(false);
  await tick(/Marketing/);
  await tick(/Health/);
  await change(() => state().setPendingConsentUpdates([update('health_data')]));
  await press('Accept & Continue');
  expect(grants()).toEqual([
    { consents: [{ type: 'health_data', policy_version: '1.1' }], source: 'app' },
  ]);
  await waitFor(() => expect(shown()).toEqual([]));
  expect(state().pendingConsentUpdates).toEqual([]);
});

test('refused records go up half a second after their consent', async () => {
  const forceSync = jest.spyOn(syncManager, 'forceSync').mockResolvedValue({
    success: true,
    conflicts: [],
  });
  const request = (consentType: 'health_data' | 'cycle_data') =>
    state().setPendingConsentRequest({
      consentType,
      blockedItemCount: 2,
      blockedTypes: ['daily_sleep', 'blood_sugar'],
      timestamp: 1,
    });
  await renderInApp(<ConsentDialogs />);
  await change(() => {
    request('cycle_data');
    state().setPendingConsentUpdates([update('marketing')]);
  });
  // One question after the other.
  expect(shown()).toEqual(['Policy Update']);
  await press('Later');
  expect(shown()).toEqual(['Cycle Data Consent Required']);
  await press('Maybe Later');
  expect(state().suppressedConsentPrompts).toEqual(['cycle_data']);

  await change(() => request('health_data'));
  screen.getByText('2 health data items cannot sync to the server without your consent.');
  screen.getByText(/Sleep/);
  screen.getByText(/blood_sugar/);
  jest.useFakeTimers();
  await press('Grant Consent & Sync');
  await act(() => jest.advanceTimersByTimeAsync(499));
  expect([shown(), forceSync.mock.calls.length]).toEqual([[], 0]);
  await act(() => jest.advanceTimersByTimeAsync(5000));
  expect(forceSync).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
