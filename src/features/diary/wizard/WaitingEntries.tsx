import { useFocusEffect } from '@react-navigation/native';
import IconPencilPause from '@tabler/icons-react-native/IconPencilPause';
import { useCallback, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { type EntryDraft, onDraftRemoved, waitingEntries } from '@/data/drafts';
import { rowsBy } from '@/data/rows';
import { isSameValue } from '@/data/storage/formerRows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { formatRelativeDate } from '@/shared/dateFormat';
import { RowButton } from '@/ui/components/RowButton';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { type EntryWays, useLoadedWizard } from './useLoadedWizard';

/** Entries that were begun and not saved, since the phone closed the app or its tab. */
export function WaitingEntries(ways: EntryWays) {
  const { t } = useTranslation();
  const colors = useColors();
  const athletes = useStore((state) => state.athletes);
  const entries = useStore((state) => state.diaryEntries);
  const [drafts, setDrafts] = useState<readonly EntryDraft[]>([]);
  const shown = useRef(drafts);
  const { open, isLoading, wizard } = useLoadedWizard(ways);
  useFocusEffect(
    // biome-ignore lint/correctness/useExhaustiveDependencies: an entry that arrives may be one of them
    useCallback(() => {
      let isSeen = true;
      const read = async () => {
        const found = await waitingEntries();
        // Mostly there are none, as before: nothing has to be drawn anew.
        if (!isSeen || isSameValue(shown.current, found)) return;
        shown.current = found;
        setDrafts(found);
      };
      void read();
      const stop = onDraftRemoved(() => void read());
      return () => {
        isSeen = false;
        stop();
      };
    }, [entries]),
  );
  const waiting = drafts.flatMap((draft) =>
    rowsBy(athletes, 'id', draft.athleteId).map((athlete) => ({ draft, athlete })),
  );
  useCoverLastPress(waiting.length);
  return (
    <>
      {waiting.length > 0 && (
        <View style={styles.list}>
          {waiting.map(({ draft: { form, athleteId, date, day }, athlete }) => {
            const text = t('diary.finishEntry', { day: formatRelativeDate(day) });
            const name = athleteName(athlete);
            return (
              <RowButton
                key={`${athleteId} ${form} ${date}`}
                text={text}
                detail={name}
                label={`${text}, ${name}`}
                icon={<IconPencilPause size={20} color={colors.textAccent} />}
                isBusy={isLoading}
                onPress={() =>
                  form === 'wizard' ? open({ athleteId, date }) : ways.openForm({ athleteId, date })
                }
              />
            );
          })}
        </View>
      )}
      {wizard}
    </>
  );
}

const styles = StyleSheet.create({ list: { gap: spacing.sm } });
