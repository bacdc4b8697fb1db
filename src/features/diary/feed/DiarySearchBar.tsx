import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Keyboard, Platform, ScrollView, StyleSheet, Text, View } from 'react-native';
import { formatDate } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { SearchBar } from '@/ui/components/SearchBar';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryEntry } from '../model/diaryEntry';
import { matchedText } from './matchedText';
import { useDiarySearch } from './useDiarySearch';

interface Props {
  athleteId: string;
  /** What is searched without the server. */
  entries?: readonly DiaryEntry[];
  onResultSelect: (entry: DiaryEntry) => void;
}

/** Finds entries by their texts; in a browser what is found floats above whatever follows the bar. */
export function DiarySearchBar({ athleteId, entries = none, onResultSelect }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [text, setText] = useState('');
  const { found, isSearching } = useDiarySearch(athleteId, text, entries);
  const { isOpen, open, close, closeSoon } = usePanel();
  const select = (entry: DiaryEntry) => {
    close();
    Keyboard.dismiss();
    onResultSelect(entry);
  };
  return (
    <View style={styles.bar}>
      <SearchBar
        value={text}
        onChangeText={(next) => {
          setText(next);
          open();
        }}
        placeholder={t('diary.search.placeholder')}
        isBusy={isSearching}
        onFocus={open}
        onBlur={closeSoon}
      />
      {isOpen && found && (
        // In a browser it holds the focus while it is pressed or scrolled.
        <View tabIndex={-1} onFocus={open} onBlur={closeSoon} style={[place.panel, styles.panel]}>
          {found.areLocal && !isSearching && (
            <Text style={styles.notice}>{t('diary.search.localScope')}</Text>
          )}
          {found.entries.length > 0 ? (
            <ScrollView keyboardShouldPersistTaps="handled">
              {found.entries.map((entry) => (
                <Result key={entry.id} entry={entry} query={text} onPress={() => select(entry)} />
              ))}
            </ScrollView>
          ) : (
            !isSearching && (
              <Text {...spokenStatus} style={styles.notice}>
                {t('common.noResultsFor', { query: text })}
              </Text>
            )
          )}
        </View>
      )}
    </View>
  );
}

const none: readonly never[] = [];

/** A press on the panel takes the focus from the field first, and must still find the panel there. */
const CLOSING_MS = 200;

function usePanel() {
  const [isOpen, setIsOpen] = useState(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  const show = (next: boolean) => {
    clearTimeout(timer.current);
    setIsOpen(next);
  };
  return {
    isOpen,
    open: () => show(true),
    close: () => show(false),
    closeSoon: () => {
      clearTimeout(timer.current);
      timer.current = setTimeout(() => setIsOpen(false), CLOSING_MS);
    },
  };
}

interface ResultProps {
  entry: DiaryEntry;
  query: string;
  onPress: () => void;
}

function Result({ entry, query, onPress }: ResultProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const matched = matchedText(entry, query);
  return (
    <Pressable role="button" onPress={onPress} style={styles.result}>
      <View style={styles.line}>
        <Text numberOfLines={1} style={styles.title}>
          {entry.title || t('diary.noTitle')}
        </Text>
        <Text style={styles.date}>{formatDate(entry.entry_date)}</Text>
      </View>
      {matched && (
        <Text numberOfLines={2} style={styles.matched}>
          {matched[0]}
          <Text style={styles.match}>{matched[1]}</Text>
          {matched[2]}
        </Text>
      )}
    </Pressable>
  );
}

/** On Android nothing scrolls outside of its parent: there the panel moves what follows down. */
const place = StyleSheet.create({
  panel:
    Platform.OS === 'web'
      ? { position: 'absolute', top: 52, right: 0, left: 0 }
      : { marginTop: spacing.xs },
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    bar: { zIndex: 1 },
    panel: {
      maxHeight: 300,
      overflow: 'hidden',
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
      boxShadow: '0 4px 12px rgba(0, 0, 0, 0.35)',
    },
    notice: { ...typography.caption, padding: spacing.md, color: colors.textSecondary },
    result: {
      justifyContent: 'center',
      gap: spacing.xs,
      minHeight: 52,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
      borderBottomWidth: 1,
      borderBottomColor: colors.border,
    },
    line: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
    title: { ...typography.body, flex: 1, color: colors.text },
    date: { fontSize: 13, color: colors.textSecondary },
    matched: { ...typography.caption, color: colors.textSecondary },
    match: {
      fontWeight: typography.weights.bold,
      color: colors.textAccent,
      backgroundColor: `${colors.primary}20`,
    },
  }),
);
