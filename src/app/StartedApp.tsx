import { ConsentDialogs } from '@/features/account/consent/ConsentDialogs';
import { AppNavigation } from './navigation/AppNavigation';
import { StartScreen } from './StartScreen';
import { StoreNotice } from './StoreNotice';
import { startApp } from './startApp';
import { TabGate } from './TabGate';

export function StartedApp() {
  return (
    <TabGate start={startApp} startScreen={<StartScreen />}>
      <AppNavigation />
      <ConsentDialogs />
      <StoreNotice />
    </TabGate>
  );
}
