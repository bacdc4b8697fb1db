/*
 * Renders the squad's screen with a made-up answer from the API client and checks its wording:
 * which notice stands above the board, whether overtraining risk is mentioned, and how a plan's
 * week reads in a roster row.
 */
import { NavigationContainer } from '@react-navigation/native';
import { screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { apiClient } from '@/server/apiClient';
import { renderInApp } from '@/testing/render';
import { SquadReadinessScreen } from './SquadReadinessScreen';

/**
 * Leaves out form_n, which the first test adds for each case.
 */
const rollup = {
  ...{ athletes: 1, attention: 0, caution: 0, ready: 0, stopped_more: 0 },
  ...{ readiness_ready: 0, readiness_caution: 0, readiness_rest: 0, readiness_n: 0 },
  ...{ overtrained: 0, plans_active: 0, off_plan: 1, week_pct: null },
};

afterEach(() => jest.restoreAllMocks());

// The second case has both grounds for a notice and expects the one on restricted analytics, which
// takes precedence over missing consent.
test.each([
  { hasConsent: false, isRestricted: false, form_n: 0, notice: /^Turn on health data consent/ },
  { hasConsent: false, isRestricted: true, form_n: 0, notice: /^Analytics processing is/ },
  { hasConsent: true, isRestricted: false, form_n: 0, notice: null },
  { hasConsent: true, isRestricted: false, form_n: 1, notice: null },
])('nobody is called safe from overtraining where no form is known: %j', async (given) => {
  const { hasConsent, isRestricted, form_n, notice } = given;
  appStore.setState({ isOnline: true, hasHealthConsent: () => hasConsent });
  const board = {
    analytics_restricted: isRestricted,
    rollup: { ...rollup, form_n },
    ...{ attention: [], heatmap: { days: [], rows: [], shared_count: 0 }, rows: [] },
  };
  jest.spyOn(apiClient, 'get').mockResolvedValue({ data: board });
  await renderInApp(
    <NavigationContainer>
      <SquadReadinessScreen />
    </NavigationContainer>,
  );
  screen.getByText('Squad today');
  // form_n doubles as the expected number of matches: at 0 the risk may not be mentioned at all,
  // at 1 it must appear exactly once.
  expect(screen.queryAllByText(/overtraining risk/)).toHaveLength(form_n);
  // Both kinds of notice are counted together, so a second one beside the expected one fails the
  // test too.
  expect(screen.queryAllByText(/^(Turn on|Analytics processing)/)).toHaveLength(notice ? 1 : 0);
  if (notice) screen.getByText(notice);
});

test('a plan’s week counts what is due in it, and says nothing of one on the sickbed', async () => {
  const row = {
    accuracy_30d: 90,
    days_since_session: null,
    label_code: 'no_data',
    shape: 'square',
  };
  const rows = [
    { ...row, athlete_id: 'ida', name: 'Ida', plan: { week: 2, done: 0, planned: 4 } },
    { ...row, athlete_id: 'eva', name: 'Eva', plan: { week: 2, done: 0, planned: 0 } },
  ];
  const heatmap = { days: [], rows: [], shared_count: 0 };
  jest
    .spyOn(apiClient, 'get')
    .mockResolvedValue({ data: { rollup, attention: [], heatmap, rows } });
  await renderInApp(
    <NavigationContainer>
      <SquadReadinessScreen />
    </NavigationContainer>,
  );
  // Ida's plan has 4 planned, so her week is added. Eva's has 0, which BoardRow treats as no plan,
  // and the separator goes with it. A string must match the whole text, so the shorter one finds
  // Eva's row and not Ida's.
  screen.getByText('90% accuracy (30d) · Week 2: 0/4');
  screen.getByText('90% accuracy (30d)');
});
