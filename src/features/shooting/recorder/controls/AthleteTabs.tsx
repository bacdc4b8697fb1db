import { useEffect, useMemo, useRef, useState } from 'react';
import { FlatList, StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { AthleteIcon } from '@/features/athletes/components/AthleteIcon';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { groupBy } from '@/shared/groupBy';
import { Pressable } from '@/ui/components/Pressable';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { tabLabel } from '../../model/tabLabel';
import { pressAthleteTab } from '../commands';
import { entryOf } from '../recordingRights';
import { useOfferedAthletes } from '../useOfferedAthletes';
import { useBookState, useDisplaySetting, useIsReadOnly, useRecorder } from '../useRecorder';

/** Whether there is anybody to switch to. */
export function useHasAthleteTabs(): boolean {
  const isWanted = useDisplaySetting('showAthleteTabs');
  const isReadOnly = useIsReadOnly();
  const { length } = useOfferedAthletes();
  return isWanted && !isReadOnly && length > 1;
}

/** From one athlete to the next with a single press. Outside events there may be hundreds. */
export function AthleteTabs({ isVertical = false }: { isVertical?: boolean }) {
  const styles = useStyles();
  const athletes = useOfferedAthletes();
  const alike = useMemo(() => groupBy(athletes, (athlete) => tabLabel(athlete)), [athletes]);
  return (
    <FlatList
      {...useCurrentInSight(athletes, isVertical ? COLUMNS : 1)}
      role="tablist"
      horizontal={!isVertical}
      numColumns={isVertical ? COLUMNS : 1}
      columnWrapperStyle={isVertical && styles.line}
      data={athletes}
      getItemLayout={isVertical ? lineLayout : tabLayout}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => (
        <AthleteTab athlete={item} alike={alike.get(tabLabel(item))} isFilled={isVertical} />
      )}
      initialNumToRender={10}
      windowSize={5}
      showsHorizontalScrollIndicator={false}
      style={isVertical ? styles.list : styles.bar}
      contentContainerStyle={styles.tabs}
    />
  );
}

/** Beside the target there is more width than height. */
const COLUMNS = 3;
const WIDTH = 78;
const HEIGHT = 44;
const GAP = 4;

const layoutBy = (size: number) => (_: unknown, index: number) => ({
  length: size,
  offset: (size + GAP) * index,
  index,
});
const [tabLayout, lineLayout] = [layoutBy(WIDTH), layoutBy(HEIGHT)];

const whole = { itemVisiblePercentThreshold: 100 };

/** Shows whose turn it is, and who comes next. What is in sight already stays where it is. */
function useCurrentInSight(athletes: readonly Athlete[], columns: number) {
  const list = useRef<FlatList<Athlete>>(null);
  const inSight = useRef<ReadonlySet<string>>(new Set());
  const currentId = useBookState((state) => state.athleteId);
  const place = athletes.findIndex(({ id }) => id === currentId);
  const nextId = athletes[place + 1]?.id;
  // Before that the list doesn't know where its middle is.
  const [hasSize, setHasSize] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the coach may scroll away from it
  useEffect(() => {
    const wanted = [currentId, nextId ?? currentId];
    if (hasSize && place >= 0 && !wanted.every((id) => inSight.current.has(id!))) {
      const index = Math.floor(place / columns);
      list.current?.scrollToIndex({ index, viewPosition: 0.5, animated: false });
    }
  }, [place, nextId, columns, hasSize]);
  useCoverLastPress(place);
  // A list takes only one of these in its life.
  const [onViewableItemsChanged] = useState(
    () =>
      ({ viewableItems }: { viewableItems: { item: Athlete }[] }) => {
        inSight.current = new Set(viewableItems.map(({ item }) => item.id));
      },
  );
  const onLayout = () => setHasSize(true);
  return { ref: list, viewabilityConfig: whole, onViewableItemsChanged, onLayout };
}

interface TabProps {
  athlete: Athlete;
  /** Those of the same initials. */
  alike?: readonly Athlete[];
  isFilled: boolean;
}

function AthleteTab({ athlete, alike, isFilled }: TabProps) {
  const styles = useStyles();
  const colors = useColors();
  const recorder = useRecorder();
  const isCurrent = useBookState((state) => state.athleteId === athlete.id);
  const eventId = useBookState((state) => state.eventId);
  const bib = useStore((records) => entryOf(records, athlete.id, eventId)?.bib_number);
  return (
    <Pressable
      role="tab"
      aria-selected={isCurrent}
      aria-label={[athleteName(athlete), bib].filter(Boolean).join(', ')}
      onPress={() => pressAthleteTab(recorder, athlete.id)}
      style={[styles.tab, isFilled && styles.filled, isCurrent && styles.currentTab]}
    >
      {athlete.icon_id && (
        <AthleteIcon
          iconId={athlete.icon_id}
          size="sm"
          color={isCurrent ? colors.textDark : undefined}
        />
      )}
      <Text numberOfLines={1} style={[styles.label, isCurrent && styles.currentLabel]}>
        {tabLabel(athlete, bib, alike)}
      </Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    bar: { flexGrow: 0, flexShrink: 0, backgroundColor: colors.surface },
    list: { flexGrow: 0, flexShrink: 1, minHeight: 44, maxHeight: 200 },
    tabs: { gap: GAP },
    line: { gap: GAP },
    tab: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 2,
      width: WIDTH,
      height: HEIGHT,
      paddingHorizontal: 2,
      borderRadius: borderRadius.md,
    },
    filled: { backgroundColor: colors.surfaceLight },
    currentTab: { backgroundColor: colors.primary },
    label: { fontSize: 12, fontWeight: typography.weights.semibold, color: colors.text },
    currentLabel: { color: colors.textDark },
  }),
);
