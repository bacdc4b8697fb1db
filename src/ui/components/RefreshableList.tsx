import { createContext, type ReactElement, type Ref, useContext, useEffect, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import {
  ActivityIndicator,
  FlatList,
  type FlatListInstance,
  type FlatListProps,
  Platform,
  RefreshControl,
  ScrollView,
  type ScrollViewInstance,
  type ScrollViewProps,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { RefreshIcon } from '@/ui/icons/arrowIcons';
import { useResponsive } from '@/ui/responsive';
import { delayRest } from '@/ui/swipe/useRested';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Refreshable {
  refreshing?: boolean;
  /** Without it there is nothing to refresh. */
  onRefresh?: () => void;
}

interface ListProps<Item>
  extends Omit<FlatListProps<Item>, keyof Refreshable | 'refreshControl'>,
    Refreshable {
  ref?: Ref<FlatListInstance>;
  ListHeaderComponent?: ReactElement;
  /** For a long list, whose rows come into it step by step. So many of them leave a frame its time. */
  rowsInFrame?: 1 | 2;
}

/** A screen's list: rows in the centred column, which can be scrolled from beside it too. */
export function RefreshableList<Item>(props: ListProps<Item>) {
  const { refreshing, onRefresh, ListHeaderComponent, contentContainerStyle, ...rest } = props;
  const { rowsInFrame, ...list } = rest;
  const { pull, button } = useRefresh({ refreshing, onRefresh });
  const column = useContentColumn();
  return (
    <FlatList
      keyboardShouldPersistTaps="handled"
      {...(rowsInFrame && {
        initialNumToRender: 8,
        maxToRenderPerBatch: rowsInFrame,
        updateCellsBatchingPeriod: 16,
        // More, and a phone held sideways drops frames while it prepares rows that nobody gets to see.
        windowSize: 11,
        onScroll: delayRest,
        scrollEventThrottle: 100,
      })}
      {...list}
      refreshControl={pull}
      ListHeaderComponent={
        <>
          {button}
          {ListHeaderComponent}
        </>
      }
      contentContainerStyle={[column, contentContainerStyle]}
    />
  );
}

/** The same for a screen that is no list. */
export function RefreshableScrollView(
  props: Omit<ScrollViewProps, 'refreshControl'> & Refreshable & { ref?: Ref<ScrollViewInstance> },
) {
  const { refreshing, onRefresh, contentContainerStyle, children, ...scrollView } = props;
  const { pull, button } = useRefresh({ refreshing, onRefresh });
  const column = useContentColumn();
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      {...scrollView}
      refreshControl={pull}
      contentContainerStyle={[column, contentContainerStyle]}
    >
      {button}
      {children}
    </ScrollView>
  );
}

/** The centred column of a screen, for the content of whatever scrolls in it. */
export function useContentColumn(): ViewStyle {
  const { isTablet, contentMaxWidth } = useResponsive();
  const padding = isTablet ? spacing.lg : spacing.md;
  return {
    flexGrow: 1,
    width: '100%',
    maxWidth: contentMaxWidth,
    alignSelf: 'center',
    paddingHorizontal: padding,
    paddingTop: padding,
    // One by one: in a browser `padding` would win over a screen's own `paddingBottom`.
    paddingBottom: padding,
  };
}

/** Where a screen's header shows the button of what stands below it. */
export const RefreshPlace = createContext<((refresh: Required<Refreshable> | null) => void) | null>(
  null,
);

/** Android pulls the content down; a browser has nothing like it and gets a button in the header. */
function useRefresh({ refreshing = false, onRefresh }: Refreshable) {
  const colors = useColors();
  const place = useContext(RefreshPlace);
  const latest = useRef(onRefresh);
  latest.current = onRefresh;
  const stands = Platform.OS === 'web' && Boolean(onRefresh);
  useEffect(() => {
    if (!stands || !place) return;
    place({ refreshing, onRefresh: () => latest.current?.() });
    return () => place(null);
  }, [stands, place, refreshing]);
  if (!onRefresh) return {};
  if (Platform.OS === 'web') {
    return place
      ? {}
      : {
          button: (
            <View style={styles.inList}>
              <RefreshButton {...{ refreshing, onRefresh }} />
            </View>
          ),
        };
  }
  const pull = (
    <RefreshControl
      refreshing={refreshing}
      onRefresh={onRefresh}
      colors={[colors.primary]}
      progressBackgroundColor={colors.surfaceLight}
    />
  );
  return { pull };
}

export function RefreshButton({ refreshing, onRefresh }: Required<Refreshable>) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <Pressable
      role="button"
      aria-label={t('browser.refresh')}
      aria-busy={refreshing}
      // Not disabled meanwhile: a button that is loses the keyboard's focus.
      onPress={refreshing ? undefined : onRefresh}
      style={styles.button}
    >
      {refreshing ? (
        <ActivityIndicator size="small" color={colors.textAccent} />
      ) : (
        <RefreshIcon size={20} color={colors.textSecondary} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // Lies in the column's padding, so that it takes little room from the rows.
  inList: { alignSelf: 'center', marginTop: -spacing.md },
  button: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 44,
    height: 44,
  },
});
