import { act, renderHook, waitFor } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { makeUser } from '@/testing/factories';
import { fillHealthStore } from '@/testing/memoryHealthConnect';
import {
  closeHistoricalImport,
  startHistoricalImport,
  useHistoricalImport,
} from './historicalImport';

test('a past import goes on unseen, is the only one, and belongs to its user', async () => {
  await storage.updateHealthSettings({ health_enabled: true });
  appStore.getState().setUser(makeUser({ id: 'jana' }));
  appStore.getState().updateConsent('health_data', true);
  let asked = 0;
  let answer = () => {};
  const held = new Promise<void>((resolve) => {
    answer = resolve;
  });
  const getGrantedPermissions = async () => {
    asked += 1;
    await held;
    return [{ accessType: 'read', recordType: 'Steps' }];
  };
  fillHealthStore([], ['Steps'], { getGrantedPermissions });
  const { result } = renderHook(useHistoricalImport);

  await act(async () => {
    void startHistoricalImport('ida', 'jana', new Date());
    void startHistoricalImport('ida', 'jana', new Date());
    closeHistoricalImport();
  });
  await waitFor(() => expect(asked).toBe(1));
  expect(result.current).toMatchObject({ result: null });
  answer();
  await waitFor(() => expect(result.current?.result).toMatchObject({ sleepRecords: 0 }));

  act(() => appStore.getState().setUser(makeUser({ id: 'petr' })));
  expect(renderHook(useHistoricalImport).result.current).toBeNull();
});
