import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { lazy, Suspense } from 'react';
import type { SettingsRoutes } from '@/app/shared/routes';
import { PrivacySettingsScreen } from '@/features/account/consent/PrivacySettingsScreen';
import { SettingsScreen } from '@/features/account/screens/SettingsScreen';
import { useStackOptions } from './useStackOptions';

const Stack = createNativeStackNavigator<SettingsRoutes>();

export function SettingsNavigator() {
  return (
    <Stack.Navigator screenOptions={useStackOptions()}>
      <Stack.Screen name="SettingsList" component={SettingsScreen} />
      <Stack.Screen name="PrivacySettings" component={PrivacySettingsScreen} />
      {__DEV__ && <Stack.Screen name="Gallery" component={GalleryScreen} />}
    </Stack.Navigator>
  );
}

const Gallery = __DEV__
  ? lazy(async () => ({ default: (await import('../gallery/Gallery')).Gallery }))
  : () => null;

function GalleryScreen({ navigation }: { navigation: { goBack: () => void } }) {
  return (
    <Suspense>
      <Gallery onClose={navigation.goBack} />
    </Suspense>
  );
}
