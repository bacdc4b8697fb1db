import { type ReactElement, useMemo, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';
import { ContentColumn } from './ContentColumn';
import { EmptyState } from './EmptyState';
import { RefreshableList } from './RefreshableList';
import { SearchBar } from './SearchBar';

interface Props<Item> {
  items: readonly Item[];
  /** Also puts them in order. The same function at each rendering. */
  search: (items: readonly Item[], text: string) => Item[];
  placeholder: string;
  /** When nothing matches. */
  emptyText: string;
  renderItem: (item: Item) => ReactElement;
  onRefresh: () => void;
  refreshing: boolean;
}

/** Cards below a search field, side by side where there is room. */
export function SearchableList<Item extends { id: string }>(props: Props<Item>) {
  const { items, search, renderItem } = props;
  const { columns } = useResponsive();
  const [text, setText] = useState('');
  const found = useMemo(() => search(items, text), [search, items, text]);
  return (
    <View style={styles.fill}>
      <ContentColumn>
        <SearchBar value={text} onChangeText={setText} placeholder={props.placeholder} />
      </ContentColumn>
      <RefreshableList
        // A list can't change its number of columns.
        key={columns}
        numColumns={columns}
        columnWrapperStyle={columns > 1 && styles.line}
        data={found}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <View style={columns > 1 && styles.cell}>{renderItem(item)}</View>
        )}
        ListEmptyComponent={<EmptyState title={props.emptyText} />}
        refreshing={props.refreshing}
        onRefresh={props.onRefresh}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  line: { gap: spacing.md },
  // One alone in the last line.
  cell: { flex: 1, maxWidth: '50%' },
});
