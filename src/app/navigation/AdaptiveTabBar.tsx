import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { CommonActions } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { Platform, StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useStore } from '@/data/store/useStore';
import { SyncNotice } from '@/features/account/components/SyncNotice';
import { useScreenFocus } from '@/platform/screenFocus';
import { Pressable } from '@/ui/components/Pressable';
import { wholeWords } from '@/ui/hooks/useWordRoom';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { ConnectionBanner } from './ConnectionBanner';

export const ADAPTIVE_TAB_BAR_SIDEBAR_WIDTH = 64;

/** A longer one, such as "Einstellungen", has smaller letters to be whole. */
const LONGEST_SIDE_TITLE = 11;

/** Of a display's cut-out only a part: its corners leave room for the narrow items. */
const insetPart = (leftInset: number) => Math.floor(0.4 * leftInset);

function sidebarWidth(leftInset: number): number {
  return ADAPTIVE_TAB_BAR_SIDEBAR_WIDTH + insetPart(leftInset);
}

/** Along the bottom in portrait, at the left edge in landscape. */
export function AdaptiveTabBar({ state, descriptors, navigation }: BottomTabBarProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const insets = useSafeAreaInsets();
  const { isLandscape } = useResponsive();
  const pendingCount = useStore((state) => state.pendingChangesCount);
  // The notice goes once its questions are answered: the focus stays in the bar.
  const bar = useScreenFocus(true);

  const press = (route: (typeof state.routes)[number], isFocused: boolean) => {
    const event = navigation.emit({
      type: 'tabPress',
      target: route.key,
      canPreventDefault: true,
    });
    if (isFocused) {
      // Back to the first screen of its stack.
      const target = { target: state.key };
      navigation.dispatch({
        ...CommonActions.reset({ routes: [{ name: route.name }] }),
        ...target,
      });
    } else if (!event.defaultPrevented) {
      navigation.navigate(route.name, route.params);
    }
  };

  const barStyle = isLandscape
    ? {
        width: sidebarWidth(insets.left),
        paddingTop: insets.top,
        paddingBottom: insets.bottom,
        paddingLeft: insetPart(insets.left),
      }
    : { paddingBottom: Math.max(insets.bottom, spacing.md) };
  return (
    <View ref={bar} role="navigation" style={[isLandscape ? styles.sidebar : styles.bar, barStyle]}>
      <View role="tablist" style={isLandscape ? styles.sideItems : styles.items}>
        {state.routes.map((route, index) => {
          const { title = route.name, tabBarIcon } = descriptors[route.key]?.options ?? {};
          // As its icon shows.
          const unsent = route.name === 'Settings' ? pendingCount : 0;
          const isFocused = index === state.index;
          const color = isFocused ? colors.textDark : 'rgba(26, 26, 26, 0.75)';
          return (
            <Pressable
              key={route.key}
              role="tab"
              aria-selected={isFocused}
              aria-label={
                unsent > 0 ? `${title}, ${t('sync.pendingChangesCount', { count: unsent })}` : title
              }
              accessibilityHint={t('spoken.goToTab', { title })}
              testID={`tab-${route.name.toLowerCase()}`}
              onPress={() => press(route, isFocused)}
              style={
                isLandscape ? [styles.sideItem, isFocused && styles.sideItemFocused] : styles.item
              }
            >
              {tabBarIcon?.({ focused: isFocused, color, size: isLandscape ? 22 : 24 })}
              <Text
                // A browser's large letters can't be held back: a long word takes two lines.
                numberOfLines={Platform.OS === 'web' ? 2 : 1}
                // German fills the tab already.
                maxFontSizeMultiplier={1}
                style={[
                  isLandscape ? styles.sideLabel : styles.label,
                  isLandscape && title.length > LONGEST_SIDE_TITLE && styles.longSideLabel,
                  { color },
                ]}
              >
                {title}
              </Text>
            </Pressable>
          );
        })}
      </View>
      <ConnectionBanner />
      <SyncNotice />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    bar: { paddingTop: spacing.sm, backgroundColor: colors.primary },
    items: { flexDirection: 'row' },
    item: { flex: 1, ...wholeWords, alignItems: 'center', paddingVertical: spacing.xs },
    label: {
      marginTop: 2,
      textAlign: 'center',
      fontSize: 11,
      fontWeight: typography.weights.semibold,
    },
    sidebar: { alignItems: 'center', justifyContent: 'center', backgroundColor: colors.primary },
    sideItems: { alignSelf: 'stretch', alignItems: 'center' },
    sideItem: {
      alignItems: 'center',
      width: 56,
      marginVertical: 2,
      paddingVertical: spacing.sm,
      borderRadius: 6,
    },
    sideItemFocused: { backgroundColor: 'rgba(255,255,255,0.15)' },
    sideLabel: {
      marginTop: 3,
      // The whole bar's, wider than the item: German needs it.
      width: ADAPTIVE_TAB_BAR_SIDEBAR_WIDTH,
      maxWidth: ADAPTIVE_TAB_BAR_SIDEBAR_WIDTH,
      fontSize: 9,
      fontWeight: typography.weights.semibold,
      textAlign: 'center',
    },
    longSideLabel: { fontSize: 8 },
  }),
);
