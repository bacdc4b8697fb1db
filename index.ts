import '@/platform/randomSource';
import '@/platform/textOrder';
import 'expo';
import { AppRegistry, Platform } from 'react-native';
import { App } from '@/app/App';
import { registerBackgroundFetchHeadlessTask } from '@/features/health/background/defineBackgroundTask';
import { EXTERNAL_ANALYSIS, ExternalAnalysis } from '@/features/video/external/externalRoot';
import { appFiles } from '@/platform/appFiles';
import { appIdentity } from '@/shared/config';

registerBackgroundFetchHeadlessTask();
AppRegistry.registerComponent(appIdentity.name, () => App);
AppRegistry.registerComponent(EXTERNAL_ANALYSIS, () => ExternalAnalysis);

if (Platform.OS === 'web') {
  void appFiles.start().then(() =>
    AppRegistry.runApplication(appIdentity.name, {
      // @ts-expect-error A browser's root is an element; the types know Android's only.
      rootTag: document.getElementById('root'),
    }),
  );
}
