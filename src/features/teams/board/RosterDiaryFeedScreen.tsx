/*
 * Shows the squad's diary entries of one month as day headings with the entries beneath, under a
 * header of name filter, calendar and figures. Month and athlete are part of the request path,
 * which is also the key of the report, so a change of either asks for another feed. The chosen day
 * and the search text stay on the device and only narrow what has already come. A pressed entry
 * opens its detail screen at once, while that athlete's entries are loaded in the background.
 */
import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconCopy from '@tabler/icons-react-native/IconCopy';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useWithheld } from '@/features/athletes/useWithheld';
import { loadEntries } from '@/features/diary/loadEntries';
import { apiClient } from '@/server/apiClient';
import { formatLongDay } from '@/shared/dateFormat';
import { logger } from '@/shared/logger';
import type { AthletesRoutes } from '@/shared/routes';
import { searchFor } from '@/shared/search';
import { MonthCalendar } from '@/ui/calendar/MonthCalendar';
import { Card } from '@/ui/components/Card';
import { Figures } from '@/ui/components/Figures';
import { FilterChips } from '@/ui/components/FilterChips';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { SearchBar } from '@/ui/components/SearchBar';
import { SkeletonCard } from '@/ui/components/Skeletons';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { useToday } from '@/ui/hooks/useToday';
import { DiaryIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { ReportScreen } from '../ReportScreen';
import { useReport } from '../useReport';
import { RosterFeedRow } from './RosterFeedRow';
import { ROSTER_FEED_PATH, type RosterFeed, type RosterFeedEntry } from './rosterFeed';

/** More are looked for by name. */
const MANY_ATHLETES = 10;

/** What the whole squad wrote into their diaries, month by month. */
export function RosterDiaryFeedScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const today = useToday();
  // The day is written year first, so its first seven characters are the year and the month. This
  // is only the starting value: a day that turns over while the screen is open doesn't move the
  // month shown.
  const [month, setMonth] = useState(today.slice(0, 7));
  // Null stands for the whole squad, and is the key of the first chip as well.
  const [athleteId, setAthleteId] = useState<string | null>(null);
  // Null lists the whole month. Otherwise it must be written as the feed writes its dates, since
  // feedItems compares the two as strings.
  const [day, setDay] = useState<string | null>(null);
  const [search, setSearch] = useState('');
  // Used for the names on the chips only; a search doesn't filter the entries themselves.
  const isFound = searchFor(search);
  // Picks the text for an empty list. For a withheld athlete it gives that as the reason, so that
  // nobody takes the month for one without entries.
  const nothing = useWithheld(athleteId) ? 'athletes.withheld' : 'diary.noEntriesThisMonth';
  const path = ROSTER_FEED_PATH({ month, athleteId });
  const report = useReport({
    key: path,
    // The feed comes wrapped in a data field that may be null or absent. A report that ends up
    // without data gets the error state with its retry button from ReportScreen, so the content
    // below can rely on a feed.
    ask: async () => (await apiClient.get<{ data?: RosterFeed | null }>(path)).data,
    logText: '[RosterDiaryFeedScreen] Failed to load feed:',
  });
  // Navigation doesn't wait for the load, so a slow or failing one can't hold the screen back; a
  // failure is only logged. RosterFeedRow is memoised, and a handler with a new identity at each
  // render would make its rows draw again every time.
  const openEntry = useSteadyHandler(({ id, athlete_id }: RosterFeedEntry) => {
    navigation.navigate('DiaryEntryDetail', { entryId: id, athleteId: athlete_id });
    // The server has told of entries that no synchronisation may have brought yet.
    loadEntries(athlete_id).catch((error) =>
      logger.warn('[RosterDiaryFeedScreen] Failed to load entries:', error),
    );
  });
  // The list holds two kinds of item: a string is a day's heading and its own key, an object is an
  // entry with its id as key. The search bar appears from 11 athletes on. The chip of the chosen
  // athlete stays whatever is searched for, so the current choice can't vanish from view.
  return (
    <ReportScreen
      title={t('coachBoard.diaryFeedTitle')}
      actions={
        <HeaderButton
          Icon={IconCopy}
          label={t('diary.templates.title')}
          onPress={() => navigation.navigate('DiaryTemplates')}
        />
      }
      report={report}
      icon={<DiaryIcon size={64} color={colors.textSecondary} />}
      skeleton={[90, 240].map((height) => <SkeletonCard key={height} height={height} />)}
    >
      {(feed) => (
        <RefreshableList
          data={feedItems(feed, day)}
          keyExtractor={(item) => (typeof item === 'string' ? item : item.id)}
          renderItem={({ item }) =>
            typeof item === 'string' ? (
              <Text role="heading" aria-level={2} style={styles.day}>
                {formatLongDay(item)}
              </Text>
            ) : (
              <RosterFeedRow entry={item} onPress={openEntry} />
            )
          }
          refreshing={report.refreshing}
          onRefresh={report.onRefresh}
          ListHeaderComponent={
            <View style={styles.top}>
              {feed.athletes.length > MANY_ATHLETES && (
                <SearchBar value={search} onChangeText={setSearch} />
              )}
              <FilterChips
                allowDeselect={false}
                options={[
                  { key: null, label: t('coachBoard.allAthletes') },
                  ...feed.athletes
                    .filter(({ id, name }) => id === athleteId || isFound(name))
                    .map(({ id, name }) => ({ key: id, label: name })),
                ]}
                selectedKey={athleteId}
                onSelect={(chosen) => {
                  setAthleteId(chosen);
                  // The athlete chosen now may have written nothing on the day picked before, and
                  // the list would then be empty although the month has entries.
                  setDay(null);
                }}
              />
              <FeedCalendar
                feed={feed}
                month={month}
                day={day}
                onMonth={(shown, chosenDay) => {
                  // Month and day are set together, as a day left over from another month would
                  // match no date of the new feed and empty the list.
                  setMonth(shown);
                  setDay(chosenDay);
                }}
                onDay={(pressed) => setDay(pressed === day ? null : pressed)}
              />
              <Card>
                <FeedFigures stats={feed.stats} />
              </Card>
            </View>
          }
          ListEmptyComponent={<Text style={styles.nothing}>{t(nothing)}</Text>}
        />
      )}
    </ReportScreen>
  );
}

/** Each day before its entries; all of them while none is chosen. */
function feedItems({ days }: RosterFeed, chosenDay: string | null): (string | RosterFeedEntry)[] {
  // A chosen day that the feed doesn't hold leaves nothing, not even a heading, so the list shows
  // its empty text. Say day A has entries 1 and 2 and day B has entry 3: without a choice the
  // result is A, 1, 2, B, 3, and with B chosen it is B, 3.
  const listed = chosenDay ? days.filter(({ date }) => date === chosenDay) : days;
  return listed.flatMap(({ date, entries }) => [date, ...entries]);
}

/**
 * The figures belong to the month and athlete of the feed, so choosing a day doesn't change them.
 * Each number is used twice, as the value and as the count by which the translation picks its
 * singular or plural.
 */
function FeedFigures({ stats }: Pick<RosterFeed, 'stats'>) {
  const { t } = useTranslation();
  return (
    <Figures
      figures={[
        {
          value: `${stats.total_entries}`,
          label: t('diary.entriesLabel', { count: stats.total_entries }),
        },
        {
          value: `${stats.active_days}`,
          label: t('coachBoard.activeDays', { count: stats.active_days }),
        },
        {
          value: `${stats.training_days}`,
          label: t('coachBoard.trainingDays', { count: stats.training_days }),
        },
        {
          value: `${stats.rest_days}`,
          label: t('coachBoard.restDays', { count: stats.rest_days }),
        },
      ]}
    />
  );
}

interface CalendarProps {
  feed: RosterFeed;
  month: string;
  day: string | null;
  onMonth: (month: string, day: string | null) => void;
  /**
   * Told of each pressed day, even the one already chosen; the screen then takes that second press
   * as a wish to see the whole month again.
   */
  onDay: (day: string) => void;
}

/**
 * Gives the calendar a mark for each day in the feed, with its number of entries in figures and in
 * words but without colours. Days that the feed leaves out get no mark.
 */
function FeedCalendar({ feed, month, day, onMonth, onDay }: CalendarProps) {
  const { t } = useTranslation();
  const press = useSteadyHandler(onDay);
  // Depends on the feed and the translation alone, so typing a search or choosing a day hands the
  // calendar the same Map as before.
  const marks = useMemo(
    () =>
      new Map(
        feed.days.map(({ date, count }) => [
          date,
          { colors: [], count, about: t('diary.entriesCount', { count }) },
        ]),
      ),
    [feed, t],
  );
  return (
    <MonthCalendar marks={marks} month={month} chosenDay={day} onMonth={onMonth} onDay={press} />
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    top: { gap: spacing.md },
    day: {
      marginTop: spacing.md,
      marginBottom: spacing.sm,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    nothing: {
      paddingVertical: spacing.lg,
      textAlign: 'center',
      ...typography.caption,
      color: colors.textSecondary,
    },
  }),
);
