import { STORAGE_KEYS } from '@/data/storage/keys';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { useStore } from '@/data/store/useStore';
import {
  INITIAL_CONSENT_RECORD,
  INITIAL_CONSENT_SETTINGS,
} from '@/features/account/model/consents';
import { keyValueStore } from '@/platform/keyValueStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { adoptConsentStatus, refreshConsentStatus } from './consentStatus';

const granted = { ...INITIAL_CONSENT_RECORD, granted: true, policy_version: '1.0' };
const outdated = { ...granted, current_version: '2.0', requires_update: true };
const accepted = { ...INITIAL_CONSENT_SETTINGS, has_required_consents: true };
const refused = { ...INITIAL_CONSENT_SETTINGS, last_check_at: '2026-01-10T15:30:00.000Z' };

beforeEach(async () => {
  await startAnew();
  useStore.getState().setUser(makeUser());
});

test('the answer names what is missing and what is outdated', async () => {
  const status = {
    ...INITIAL_CONSENT_SETTINGS,
    consents: {
      marketing: { ...outdated, policy_version: null },
      health_data: outdated,
      cycle_data: { ...outdated, granted: false },
      terms_privacy: granted,
    },
  };
  server.answers['GET /consent/status'] = () => status;
  const pendingUpdates = [
    { consent_type: 'health_data', previous_version: '1.0', current_version: '2.0' },
    { consent_type: 'marketing', previous_version: '0.0', current_version: '2.0' },
  ];
  const missingRequired = ['terms_privacy'];
  expect(await refreshConsentStatus()).toEqual({ success: true, missingRequired, pendingUpdates });
  expect(useStore.getState()).toMatchObject({
    consentSettings: status,
    missingRequiredConsents: missingRequired,
    pendingConsentUpdates: pendingUpdates,
    showReConsentModal: true,
  });
  expect(await storage.getConsentSettings()).toEqual(status);
});

test.each([
  { known: accepted, missingRequired: [] },
  { known: refused, missingRequired: ['terms_privacy'] },
  // The server was never asked.
  { known: INITIAL_CONSENT_SETTINGS, missingRequired: [] },
])('without an answer, what is known counts: $missingRequired', async (given) => {
  useStore.getState().setConsentSettings(given.known);
  server.answers['GET /consent/status'] = () => new Refusal(403);
  const { missingRequired } = given;
  expect(await refreshConsentStatus()).toEqual({
    success: false,
    missingRequired,
    pendingUpdates: [],
  });
});

test('an answer to the last user says nothing about the next', async () => {
  useStore.getState().setConsentSettings(accepted);
  server.answers['GET /consent/status'] = () => {
    useStore.getState().setUser(makeUser({ id: 'petr' }));
    return INITIAL_CONSENT_SETTINGS;
  };
  expect((await refreshConsentStatus()).missingRequired).toEqual([]);
  expect(useStore.getState().consentSettings).toBe(accepted);
});

test('an answer from before a grant does not take it back', async () => {
  server.answers['GET /consent/status'] = async () => {
    await adoptConsentStatus(accepted);
    return INITIAL_CONSENT_SETTINGS;
  };
  expect((await refreshConsentStatus()).missingRequired).toEqual([]);
  expect(useStore.getState().consentSettings).toBe(accepted);
});

test('with the consent go the imported file and the weight, also from the profile that a coach keeps', async () => {
  const { setUser, setAthletes, setAthleteConnections, setConsentSettings } = appStore.getState();
  setUser(makeUser({ id: 'ida', my_athlete_id: 'own' }));
  const athletes = ['own', 'coached', 'other'].map((id) => makeAthlete({ id, weight: 52 }));
  await storage.setAthletes(athletes);
  setAthletes(athletes);
  const connection = { id: 'c', athlete_id: 'coached', user_id: 'ida' };
  setAthleteConnections([{ ...connection, status: 'accepted', initiated_by: 'coach' }]);
  setConsentSettings({ ...accepted, consents: { ...accepted.consents, health_data: granted } });
  await keyValueStore.setItem(STORAGE_KEYS.HEALTH_FILE, '[]');
  const withdrawn = { ...granted, granted: false, consented_at: '2026-01-10T15:30:00.000Z' };
  await adoptConsentStatus({ ...accepted, consents: { health_data: withdrawn } });
  expect(await keyValueStore.getItem(STORAGE_KEYS.HEALTH_FILE)).toBeNull();
  const weights = appStore.getState().athletes.map(({ id, weight }) => [id, weight]);
  expect(Object.fromEntries(weights)).toEqual({ own: null, coached: null, other: 52 });
});
