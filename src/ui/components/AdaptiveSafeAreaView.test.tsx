import { BottomTabBarHeightContext } from '@react-navigation/bottom-tabs';
import { screen } from '@testing-library/react';
import { Text } from 'react-native';
import { type Edge, SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { renderInApp, resizeWindow } from '@/testing/render';
import { AdaptiveSafeAreaView } from './AdaptiveSafeAreaView';

const insets = { top: 10, right: 20, bottom: 30, left: 40 };

test.each<{ width: number; tabBar?: number; edges?: Edge[]; padding: string }>([
  { width: 390, padding: '10px 20px 30px 40px' },
  { width: 390, tabBar: 80, padding: '10px 20px 0px 40px' },
  { width: 900, padding: '10px 20px 30px 0px' },
  { width: 900, edges: ['left'], padding: '0px 0px 0px 40px' },
])('a screen $width wide keeps $padding clear', async ({ width, tabBar, edges, padding }) => {
  resizeWindow(width, 800);
  await renderInApp(
    <SafeAreaInsetsContext.Provider value={insets}>
      <BottomTabBarHeightContext.Provider value={tabBar}>
        <AdaptiveSafeAreaView edges={edges}>
          <Text>Screen</Text>
        </AdaptiveSafeAreaView>
      </BottomTabBarHeightContext.Provider>
    </SafeAreaInsetsContext.Provider>,
  );
  const style = getComputedStyle(screen.getByText('Screen').parentElement!);
  const { paddingTop, paddingRight, paddingBottom, paddingLeft } = style;
  expect([paddingTop, paddingRight, paddingBottom, paddingLeft].join(' ')).toBe(padding);
});
