import { FlatList, Pressable, StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { AthleteIcon } from '@/features/athletes/components/AthleteIcon';
import type { Athlete } from '@/features/athletes/model/athlete';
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
  return (
    <FlatList
      horizontal={!isVertical}
      data={useOfferedAthletes()}
      keyExtractor={({ id }) => id}
      renderItem={({ item }) => <AthleteTab athlete={item} isVertical={isVertical} />}
      initialNumToRender={10}
      windowSize={5}
      showsHorizontalScrollIndicator={false}
      style={isVertical ? styles.list : styles.bar}
      contentContainerStyle={styles.tabs}
    />
  );
}

function AthleteTab({ athlete, isVertical }: { athlete: Athlete; isVertical: boolean }) {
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
      onPress={() => pressAthleteTab(recorder, athlete.id)}
      style={[styles.tab, isVertical && styles.verticalTab, isCurrent && styles.currentTab]}
    >
      {athlete.icon_id && (
        <AthleteIcon
          iconId={athlete.icon_id}
          size="sm"
          color={isCurrent ? colors.textDark : undefined}
        />
      )}
      <Text style={[styles.label, isCurrent && styles.currentLabel]}>{tabLabel(athlete, bib)}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    bar: { flexGrow: 0, flexShrink: 0, backgroundColor: colors.surface },
    list: { flexGrow: 0, flexShrink: 1, minHeight: 44, maxHeight: 180 },
    tabs: { gap: 4, padding: 4 },
    tab: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 4,
      minWidth: 50,
      minHeight: 36,
      paddingHorizontal: 8,
      borderRadius: borderRadius.md,
    },
    verticalTab: { justifyContent: 'flex-start', backgroundColor: colors.surfaceLight },
    currentTab: { backgroundColor: colors.primary },
    label: { fontSize: 12, fontWeight: typography.weights.semibold, color: colors.text },
    currentLabel: { color: colors.textDark },
  }),
);
