import { screen, waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { InScreen } from '@/testing/InScreen';
import { fillHealthStore } from '@/testing/memoryHealthConnect';
import { renderInApp } from '@/testing/render';
import { HistoricalImportModal } from './HistoricalImportModal';

test('an import of past data names neither what was refused nor what is switched off', async () => {
  await startAnew();
  fillHealthStore([], ['SleepSession', 'Weight', 'RestingHeartRate']);
  appStore.setState({ user: makeUser(), hasHealthConsent: () => true });
  await storage.updateHealthSettings({ sync_weight: false });
  await renderInApp(
    <InScreen>
      <HistoricalImportModal visible onClose={() => {}} athleteId="me" userId="jana" />
    </InScreen>,
  );
  await waitFor(() => expect(screen.queryByText('HRV readings')).toBeNull());
  for (const text of ['Sleep records', 'Resting heart rate']) screen.getByText(text);
  for (const text of ['Weight measurements', 'VO2 Max']) {
    expect(screen.queryByText(text)).toBeNull();
  }
});
