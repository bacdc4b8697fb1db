import { type ReactElement, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { delayRest } from '@/ui/swipe/useRested';
import { spacing } from '@/ui/theme/tokens';
import { ContentColumn } from './ContentColumn';
import { EmptyState } from './EmptyState';
import { FLOATING_BUTTON_CLEARANCE } from './FloatingButton';
import { RefreshableList } from './RefreshableList';
import { SearchBar } from './SearchBar';

/** What the screen keeps for its list. */
export interface SearchableListState {
  /** What was typed into the search field. */
  search: string;
  onSearch: (text: string) => void;
  refreshing: boolean;
  onRefresh: () => void;
}

interface Props<Item> extends SearchableListState {
  /** Those that match the search, in their order. */
  items: readonly Item[];
  placeholder: string;
  /** When nothing matches. */
  emptyText: string;
  /** The same function at each rendering, so that the rows of a long list are not drawn anew. */
  renderItem: (item: Item) => ReactElement;
  /** Below the last row; a list that has one is not empty. */
  footer?: ReactElement;
  /** Above it stands a `FloatingButton`, which must cover no row. */
  hasFloatingButton?: boolean;
}

/** Cards below a search field, side by side where there is room. */
export function SearchableList<Item extends { id: string }>(props: Props<Item>) {
  const { items, search, renderItem, footer } = props;
  const { columns } = useResponsive();
  const renderRow = useMemo(
    () =>
      ({ item }: { item: Item }) => (
        <View style={columns > 1 && [styles.cell, { width: `${100 / columns}%` }]}>
          {renderItem(item)}
        </View>
      ),
    [renderItem, columns],
  );
  return (
    <View style={styles.fill}>
      <ContentColumn>
        <SearchBar value={search} onChangeText={props.onSearch} placeholder={props.placeholder} />
      </ContentColumn>
      <RefreshableList
        // A list can't change its number of columns, and what was found is shown from its beginning.
        key={`${columns} ${search}`}
        numColumns={columns}
        columnWrapperStyle={columns > 1 && styles.line}
        data={items}
        keyExtractor={idOf}
        renderItem={renderRow}
        // Small steps, which leave each frame its time.
        initialNumToRender={6}
        maxToRenderPerBatch={2}
        updateCellsBatchingPeriod={16}
        windowSize={11}
        onScroll={delayRest}
        scrollEventThrottle={100}
        refreshing={props.refreshing}
        onRefresh={props.onRefresh}
        ListEmptyComponent={footer ? undefined : <EmptyState title={props.emptyText} />}
        ListFooterComponent={footer}
        contentContainerStyle={props.hasFloatingButton && styles.clearOfButton}
      />
    </View>
  );
}

const idOf = ({ id }: { id: string }) => id;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // Not `gap`: the cells of a last line that isn't full stand below the others.
  line: { marginHorizontal: -spacing.md / 2 },
  cell: { paddingHorizontal: spacing.md / 2 },
  clearOfButton: { paddingBottom: FLOATING_BUTTON_CLEARANCE },
});
