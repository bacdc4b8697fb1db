import '@/platform/randomSource';
import 'expo';
import { AppRegistry, Platform } from 'react-native';
import { App } from '@/app/App';
import { appIdentity } from '@/app/shared/config';
import { registerBackgroundFetchHeadlessTask } from '@/features/health/background/defineBackgroundTask';
import { appFiles } from '@/platform/appFiles';

registerBackgroundFetchHeadlessTask();
AppRegistry.registerComponent(appIdentity.name, () => App);

if (Platform.OS === 'web') {
  void appFiles.start().then(() =>
    AppRegistry.runApplication(appIdentity.name, {
      // @ts-expect-error A browser's root is an element; the types know Android's only.
      rootTag: document.getElementById('root'),
    }),
  );
}
