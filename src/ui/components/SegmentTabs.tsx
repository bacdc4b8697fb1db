import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { IconProps } from '@/ui/icons/IconFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { ContentColumn } from './ContentColumn';
import { Pressable } from './Pressable';

interface Tab<Key extends string> {
  key: Key;
  label: string;
  Icon?: (props: IconProps) => ReactNode;
  /** How much waits there for the user. */
  count?: number;
}

interface Props<Key extends string> {
  tabs: readonly Tab<Key>[];
  selectedKey: Key;
  onSelect: (key: Key) => void;
  /** It stands in a column already. */
  isInset?: boolean;
}

/** More are no other news. */
const MOST = 9;

/** Below a screen's header: which of its lists it shows. */
export function SegmentTabs<Key extends string>(props: Props<Key>) {
  const { tabs, selectedKey, onSelect, isInset = false } = props;
  const styles = useStyles();
  const colors = useColors();
  const tray = (
    <View role="tablist" style={styles.tabs}>
      {tabs.map(({ key, label, Icon, count }) => {
        const isSelected = key === selectedKey;
        return (
          <Pressable
            key={key}
            role="tab"
            aria-selected={isSelected}
            onPress={() => onSelect(key)}
            style={[styles.tab, isSelected && styles.selected]}
          >
            {Icon && <Icon size={18} color={isSelected ? colors.textDark : colors.textSecondary} />}
            <Text numberOfLines={1} style={[styles.text, isSelected && styles.selectedText]}>
              {label}
            </Text>
            {count ? <Text style={styles.count}>{count > MOST ? `${MOST}+` : count}</Text> : null}
          </Pressable>
        );
      })}
    </View>
  );
  return isInset ? tray : <ContentColumn>{tray}</ContentColumn>;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    tabs: {
      flexDirection: 'row',
      // Large letters take a second line rather than lose half of each word.
      flexWrap: 'wrap',
      padding: 4,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    // A long name gets more room than a short one.
    tab: {
      flexGrow: 1,
      flexShrink: 1,
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 6,
      minHeight: 44,
      paddingHorizontal: 2,
      borderRadius: borderRadius.sm,
    },
    selected: { backgroundColor: colors.primary },
    text: {
      flexShrink: 1,
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.textSecondary,
    },
    selectedText: { color: colors.textDark },
    count: {
      overflow: 'hidden',
      minWidth: 20,
      paddingHorizontal: 4,
      borderRadius: borderRadius.full,
      textAlign: 'center',
      ...typography.small,
      lineHeight: 20,
      fontWeight: typography.weights.bold,
      color: colors.background,
      backgroundColor: colors.textError,
    },
  }),
);
