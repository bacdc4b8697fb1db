import { type ReactElement, type ReactNode, type Ref, useDeferredValue, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { type FlatListInstance, StyleSheet, View } from 'react-native';
import { useResponsive } from '@/ui/responsive';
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
  ref?: Ref<FlatListInstance>;
  /** Those that match the search, in their order. */
  items: readonly Item[];
  /**
   * What picks the items, where that is more than the search; the same object until it changes. The first
   * of the new ones show at once, and the header stays.
   */
  filters?: object;
  placeholder: string;
  /** At the right of the search field. */
  beside?: ReactNode;
  /** Above the first row, and scrolls with it. */
  header?: ReactElement;
  /** When nothing matches. */
  emptyText: string;
  /** Offered then, where more than the search picks the items. */
  onClear?: () => void;
  /** The same function at each rendering, so that the rows of a long list are not drawn anew. */
  renderItem: (item: Item) => ReactElement;
  /** Below the last row; a list that has one is not empty. */
  footer?: ReactElement;
  /** Above it stands a `FloatingButton`, which must cover no row. */
  hasFloatingButton?: boolean;
}

/** Cards below a search field, side by side where there is room. */
export function SearchableList<Item extends { id: string }>(props: Props<Item>) {
  const { items, filters, search, renderItem, header, footer, onClear } = props;
  const { t } = useTranslation();
  const { columns } = useResponsive();
  const hasNewFilters = useDeferredValue(filters) !== filters;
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
      <ContentColumn style={styles.bar}>
        <View style={styles.fill}>
          <SearchBar value={search} onChangeText={props.onSearch} placeholder={props.placeholder} />
        </View>
        {props.beside}
      </ContentColumn>
      <RefreshableList
        // A list can't change its number of columns, and what was found is shown from its beginning.
        key={filters ? columns : `${columns} ${search}`}
        ref={props.ref}
        numColumns={columns}
        columnWrapperStyle={columns > 1 && styles.line}
        data={hasNewFilters ? items.slice(0, FIRST_ROWS * columns) : items}
        keyExtractor={idOf}
        renderItem={renderRow}
        rowsInFrame={2}
        initialNumToRender={FIRST_ROWS}
        refreshing={props.refreshing}
        onRefresh={props.onRefresh}
        ListHeaderComponent={header}
        ListEmptyComponent={
          footer ? undefined : (
            <EmptyState
              title={props.emptyText}
              actionLabel={t('common.clearFilters')}
              onAction={onClear}
            />
          )
        }
        ListFooterComponent={footer}
        contentContainerStyle={props.hasFloatingButton && styles.clearOfButton}
      />
    </View>
  );
}

/** Fill a phone. */
const FIRST_ROWS = 6;

const idOf = ({ id }: { id: string }) => id;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  bar: { flexDirection: 'row', gap: spacing.sm },
  // Not `gap`: the cells of a last line that isn't full stand below the others.
  line: { marginHorizontal: -spacing.md / 2 },
  cell: { paddingHorizontal: spacing.md / 2 },
  clearOfButton: { paddingBottom: FLOATING_BUTTON_CLEARANCE },
});
