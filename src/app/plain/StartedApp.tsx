import { AppNavigation } from '../navigation/AppNavigation';
import { startApp } from '../startApp';
import { TabGate } from '../TabGate';
import { StartScreen } from './StartScreen';

export function StartedApp() {
  return (
    <TabGate start={startApp} startScreen={<StartScreen />}>
      <AppNavigation />
    </TabGate>
  );
}
