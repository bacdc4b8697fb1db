import {
  NavigationContainer,
  type Theme,
  useNavigationContainerRef,
} from '@react-navigation/native';
import { useEffect, useMemo } from 'react';
import { useIsAuthenticated, useIsConfirmed } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import type { RootRoutes } from '@/shared/routes';
import { useTheme } from '@/ui/theme/ThemeProvider';
import { linkingConfig, syncDeepLinkEnvironment } from './linking';
import { RootNavigator } from './RootNavigator';

export function AppNavigation() {
  const theme = useNavigationTheme();
  const isAuthenticated = useIsAuthenticated();
  syncDeepLinkEnvironment({ isAuthenticated });
  const navigation = useNavigationContainerRef<RootRoutes>();
  const isConfirmed = useIsConfirmed();
  const waitingToken = useStore((state) => state.pendingConnectionToken);
  useEffect(() => {
    // An invitation was opened before anybody could accept it.
    if (!isConfirmed || !waitingToken || !navigation.isReady()) return;
    useStore.getState().setPendingConnectionToken(null);
    navigation.navigate('ConnectionAccept', { token: waitingToken });
  }, [isConfirmed, waitingToken, navigation]);
  return (
    <NavigationContainer
      ref={navigation}
      linking={linkingConfig}
      theme={theme}
      documentTitle={{ enabled: false }}
    >
      <RootNavigator />
    </NavigationContainer>
  );
}

function useNavigationTheme(): Theme {
  const { isDark, theme } = useTheme();
  return useMemo(() => {
    const { primary, background, surface, text, surfaceLight } = theme.colors;
    const font = (fontWeight: '400' | '500' | '700' | '900') => ({
      fontFamily: 'System',
      fontWeight,
    });
    return {
      dark: isDark,
      colors: {
        primary,
        background,
        card: surface,
        text,
        border: surfaceLight,
        notification: primary,
      },
      fonts: {
        regular: font('400'),
        medium: font('500'),
        bold: font('700'),
        heavy: font('900'),
      },
    };
  }, [isDark, theme]);
}
