import type { ConsentRecord, ConsentType } from '@/features/account/model/consents';
import { appStore } from './appStore';

beforeEach(() => appStore.setState(appStore.getInitialState(), true));

const given: ConsentRecord = {
  granted: true,
  policy_version: '1.0',
  consented_at: '2025-05-01T08:00:00.000Z',
  current_version: '2.0',
  requires_update: true,
};
const now = expect.stringMatching(/^(?!2025-05)/);

test.each<{
  type: ConsentType;
  isGranted: boolean;
  version?: string;
  record: Partial<ConsentRecord>;
  hasRequired: boolean;
}>([
  {
    type: 'terms_privacy',
    isGranted: false,
    record: { policy_version: '1.0', consented_at: given.consented_at },
    hasRequired: false,
  },
  {
    type: 'marketing',
    isGranted: false,
    record: { policy_version: '1.0', consented_at: given.consented_at },
    hasRequired: true,
  },
  {
    type: 'health_data',
    isGranted: true,
    version: '2.0',
    record: { policy_version: '2.0', consented_at: now },
    hasRequired: true,
  },
  {
    // A kind that the server has not told of.
    type: 'cycle_data',
    isGranted: true,
    record: { policy_version: null, consented_at: now, current_version: '1.0' },
    hasRequired: true,
  },
])('$type set to $isGranted', ({ type, isGranted, version, record, hasRequired }) => {
  const store = appStore.getState();
  const consents = { terms_privacy: given, marketing: given, health_data: given };
  store.setConsentSettings({ consents, has_required_consents: true, last_check_at: 'then' });
  store.updateConsent(type, isGranted, version);
  expect(appStore.getState().consentSettings).toEqual({
    consents: {
      ...consents,
      [type]: { ...given, ...record, granted: isGranted, requires_update: false },
    },
    has_required_consents: hasRequired,
    last_check_at: 'then',
  });
});

test('the dialog stays open until the last changed policy is settled', () => {
  const store = appStore.getState();
  const isOpen = () => appStore.getState().showReConsentModal;
  const update = (consent_type: ConsentType) => ({
    consent_type,
    previous_version: '1.0',
    current_version: '2.0',
  });
  store.setPendingConsentUpdates([]);
  expect(isOpen()).toBe(false);
  store.setPendingConsentUpdates([update('terms_privacy'), update('marketing')]);
  store.clearPendingConsentUpdate('marketing');
  expect(store.getRequiredPendingUpdates()).toEqual([update('terms_privacy')]);
  expect(isOpen()).toBe(true);
  store.clearPendingConsentUpdate('terms_privacy');
  expect(isOpen()).toBe(false);
});
