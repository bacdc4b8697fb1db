import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { afterInteractions } from '@/platform/afterInteractions';
import type { RootRoutes, TabRoutes } from '@/shared/routes';
import { AthletesIcon, CalendarIcon, HomeIcon } from '@/ui/icons/areaIcons';
import { useResponsive } from '@/ui/responsive';
import { AdaptiveTabBar } from './AdaptiveTabBar';
import { openWaitingLink } from './linking';
import { SettingsIconWithBadge } from './SettingsIconWithBadge';
import { screens } from './screens';
import { TabScene } from './TabScene';
import { TabStack } from './TabStack';

const Tab = createBottomTabNavigator<TabRoutes>();

/** The app itself: its tabs, each with a stack of its own. */
export function MainNavigator() {
  const { t } = useTranslation();
  const { isLandscape } = useResponsive();
  // A coach who wants to record should not wait. Opening it tries again what fails here.
  useEffect(() => afterInteractions(() => screens.ShootingSession.load().catch(() => {})), []);
  const navigation = useNavigation<NavigationProp<RootRoutes>>();
  // Where a link leads can depend on whose athletes they are.
  const areAthletesKnown = useStore((state) => state.isInitialSyncComplete);
  useEffect(() => {
    if (areAthletesKnown) openWaitingLink(navigation);
  }, [areAthletesKnown, navigation]);
  return (
    <Tab.Navigator
      tabBar={(props) => <AdaptiveTabBar {...props} />}
      screenLayout={({ children }) => <TabScene>{children}</TabScene>}
      screenOptions={{ headerShown: false, tabBarPosition: isLandscape ? 'left' : 'bottom' }}
    >
      <Tab.Screen name="Home" options={{ title: t('navigation.home'), tabBarIcon: HomeIcon }}>
        {() => <TabStack tab="Home" />}
      </Tab.Screen>
      <Tab.Screen
        name="Athletes"
        options={{ title: t('navigation.athletes'), tabBarIcon: AthletesIcon }}
      >
        {() => <TabStack tab="Athletes" />}
      </Tab.Screen>
      <Tab.Screen
        name="Calendar"
        options={{ title: t('navigation.calendar'), tabBarIcon: CalendarIcon }}
      >
        {() => <TabStack tab="Calendar" />}
      </Tab.Screen>
      <Tab.Screen
        name="Settings"
        options={{ title: t('navigation.settings'), tabBarIcon: SettingsIconWithBadge }}
      >
        {() => <TabStack tab="Settings" />}
      </Tab.Screen>
    </Tab.Navigator>
  );
}
