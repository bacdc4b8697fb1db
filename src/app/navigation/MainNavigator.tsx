import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { TabRoutes } from '@/app/shared/routes';
import { AthletesIcon, HomeIcon } from '@/ui/icons/areaIcons';
import { useResponsive } from '@/ui/responsive';
import { AdaptiveTabBar, sidebarWidth } from './AdaptiveTabBar';
import { AthletesNavigator } from './AthletesNavigator';
import { HomeNavigator } from './HomeNavigator';
import { OfflineBanner } from './OfflineBanner';
import { SettingsIconWithBadge } from './SettingsIconWithBadge';
import { SettingsNavigator } from './SettingsNavigator';

const Tab = createBottomTabNavigator<TabRoutes>();

/** The app itself: its tabs, each with a stack of its own. */
export function MainNavigator() {
  const { t } = useTranslation();
  const { isLandscape } = useResponsive();
  const insets = useSafeAreaInsets();
  return (
    <View style={styles.fill}>
      <Tab.Navigator
        tabBar={(props) => <AdaptiveTabBar {...props} />}
        screenOptions={{ headerShown: false, tabBarPosition: isLandscape ? 'left' : 'bottom' }}
      >
        <Tab.Screen
          name="Home"
          component={HomeNavigator}
          options={{ title: t('navigation.home'), tabBarIcon: HomeIcon }}
        />
        <Tab.Screen
          name="Athletes"
          component={AthletesNavigator}
          options={{ title: t('navigation.athletes'), tabBarIcon: AthletesIcon }}
        />
        <Tab.Screen
          name="Settings"
          component={SettingsNavigator}
          options={{ title: t('navigation.settings'), tabBarIcon: SettingsIconWithBadge }}
        />
      </Tab.Navigator>
      <View style={[styles.above, { left: isLandscape ? sidebarWidth(insets.left) : 0 }]}>
        <OfflineBanner />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  above: { position: 'absolute', top: 0, right: 0, zIndex: 1000, pointerEvents: 'none' },
});
