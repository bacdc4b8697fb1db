import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { NoticeBox } from '@/features/account/components/NoticeBox';
import { formatDate } from '@/shared/dateFormat';
import { ActionButton } from '@/ui/components/ActionButton';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { EmptyState } from '@/ui/components/EmptyState';
import { clockTyping, FormField } from '@/ui/components/FormField';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { Event } from '../model/event';
import { bibsOf } from '../model/eventAthlete';
import { lastDayOf } from '../model/eventDates';
import { parseTypedClock } from '../model/startClock';
import { othersWithBib } from '../sharedBib';
import { matchStartList, startListCandidates } from './model/matchStartList';
import { choiceOf, claimsOf } from './model/rowChoices';
import type { ParsedStartList } from './model/startList';
import {
  countsFromZero,
  firstOfEachRace,
  haveSeveralStarts,
  withTimesOfDay,
} from './model/timesOfDay';
import { ReviewRow } from './ReviewRow';
import { isStartListOcrAvailable } from './recognizeStartListPhoto';
import type { StartListImport } from './useStartListImport';

interface Props {
  event: Event;
  list: ParsedStartList;
  importing: StartListImport;
}

/** Whom the list names, for the coach to check before anything is written. */
export function StartListReview({ event, list, importing }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const athletes = useSeenState((state) => state.athletes);
  const entries = useSeenState((state) => rowsBy(state.eventAthletes, 'event_id', event.id));
  const { zeros, choices, busy, choose, apply, readPhoto, chooseOther } = importing;
  const rows = useMemo(
    () => withTimesOfDay(list.rows, ...zeros.map(parseTypedClock)),
    [list.rows, zeros],
  );
  const candidates = useMemo(() => startListCandidates(athletes, entries), [athletes, entries]);
  const isPhoto = list.source === 'photo';
  const matches = useMemo(
    () => matchStartList(rows, candidates, { fuzzy: isPhoto, withOtherYears: true }),
    [rows, candidates, isPhoto],
  );
  const claims = claimsOf(matches, choices);
  const matched = matches.flatMap((match, index) =>
    match.status === 'none' ? [] : { match, index, row: rows[index]! },
  );
  const others = rows.length - matched.length;
  const selections = matched.flatMap(({ match, index, row }) => {
    const { isSelected, athleteId } = choiceOf(match, index, choices);
    return isSelected && athleteId !== null
      ? { athleteId, bib: row.bib, startTime: row.start_time }
      : [];
  });
  // As they stand after the import.
  const bibs = new Map([
    ...bibsOf(entries),
    ...selections.flatMap(({ athleteId, bib }) => (bib ? [[athleteId, bib] as const] : [])),
  ]);
  return (
    <>
      <RefreshableList
        data={matched}
        extraData={claims}
        keyExtractor={({ index }) => String(index)}
        renderItem={({ item: { match, index, row } }) => {
          const choice = choiceOf(match, index, choices);
          const { isSelected, athleteId } = choice;
          return (
            <ReviewRow
              row={row}
              match={match}
              choice={choice}
              candidates={candidates}
              entries={entries}
              bibSharers={
                isSelected && athleteId ? othersWithBib(bibs, athletes, athleteId, row.bib) : ''
              }
              isTaken={(id) => (claims.get(id) ?? index) !== index}
              onChoose={(next) => choose(match, index, next)}
            />
          );
        }}
        ListHeaderComponent={
          <ListHead event={event} list={list} importing={importing} hasRows={matched.length > 0} />
        }
        ListEmptyComponent={
          <EmptyState
            title={t('events.startListImport.nothingMatched')}
            description={t('events.startListImport.nothingMatchedHint')}
            actionLabel={t('events.startListImport.otherSource')}
            onAction={chooseOther}
          />
        }
        ListFooterComponent={
          <View style={styles.end}>
            {others > 0 && (
              <Text style={styles.others}>
                {t('events.startListImport.notMine', { count: others })}
              </Text>
            )}
            <UnreadLines list={list} />
            {isPhoto && isStartListOcrAvailable() && (
              <>
                <ActionButton
                  look="choice"
                  label={t('events.startListImport.addPage')}
                  onPress={() => readPhoto('camera')}
                />
                <ActionButton
                  look="choice"
                  label={t('events.startListImport.addPageFromLibrary')}
                  onPress={() => readPhoto('library')}
                />
              </>
            )}
            {matched.length > 0 && (
              <ActionButton
                look="quiet"
                label={t('events.startListImport.otherSource')}
                onPress={chooseOther}
              />
            )}
          </View>
        }
      />
      {matched.length > 0 && (
        <ContentColumn style={styles.bar}>
          <ActionButton
            label={t('events.startListImport.applyCount', { count: claims.size })}
            disabled={claims.size === 0}
            isBusy={busy === 'apply'}
            onPress={() => apply(selections)}
          />
        </ContentColumn>
      )}
    </>
  );
}

interface HeadProps {
  event: Event;
  list: ParsedStartList;
  importing: StartListImport;
  hasRows: boolean;
}

function ListHead({ event, list, importing, hasRows }: HeadProps) {
  const { title, race, date } = list;
  const { error, zeros, setZeros } = importing;
  const { t } = useTranslation();
  const styles = useStyles();
  const races = firstOfEachRace(list.rows);
  const isWrong = (zero: string) => zero.trim().length > 3 && !parseTypedClock(zero);
  const label = t('events.startListImport.zeroTime');
  const name = [title, race].filter(Boolean).join(' · ');
  const isOtherDay = date !== null && (date < event.event_date || date > lastDayOf(event));
  return (
    <View style={styles.head}>
      {(name || date) && (
        <View>
          {name && <Text style={styles.name}>{name}</Text>}
          {date && <Text style={styles.date}>{formatDate(date)}</Text>}
        </View>
      )}
      {error && <NoticeBox isAlert tone="error" text={error} />}
      {isOtherDay && (
        <NoticeBox
          tone="warning"
          text={t('events.startListImport.dateOutsideEvent', { date: formatDate(date) })}
        />
      )}
      {haveSeveralStarts(list.rows) && (
        <NoticeBox tone="warning" text={t('events.startListImport.severalStarts')} />
      )}
      {countsFromZero(list.rows) && (
        <NoticeBox tone="warning" text={t('events.startListImport.countsFromZero')}>
          <View style={styles.zeros}>
            {races.map((first, index) => (
              <FormField
                key={first.name}
                label={races.length > 1 ? `${label} (${first.name})` : label}
                placeholder={t('events.startTimePlaceholder')}
                error={isWrong(zeros[index] ?? '') ? t('events.invalidStartTime') : undefined}
                {...clockTyping}
                value={zeros[index] ?? ''}
                onChangeText={(typed) =>
                  setZeros(races.map((_, at) => (at === index ? typed : (zeros[at] ?? ''))))
                }
              />
            ))}
          </View>
        </NoticeBox>
      )}
      {hasRows && (
        <Text role="heading" aria-level={2} style={styles.heading}>
          {t('events.startListImport.reviewTitle')}
        </Text>
      )}
    </View>
  );
}

/** Somebody of the coach's may stand there. */
function UnreadLines({ list: { unread = [] } }: { list: ParsedStartList }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const lines = [...new Set(unread)];
  if (lines.length === 0) return null;
  return (
    <NoticeBox tone="warning" text={t('events.startListImport.unread', { count: lines.length })}>
      {lines.map((line) => (
        <Text key={line} selectable style={styles.unread}>
          {line}
        </Text>
      ))}
    </NoticeBox>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    head: { gap: spacing.md, marginBottom: spacing.sm },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    date: { ...typography.caption, color: colors.textSecondary },
    heading: { ...typography.h3, color: colors.text },
    end: { gap: spacing.sm, marginTop: spacing.sm },
    others: { ...typography.caption, marginBottom: spacing.sm, color: colors.textSecondary },
    zeros: { marginTop: spacing.sm, gap: spacing.sm },
    unread: { ...typography.caption, marginTop: spacing.xs, color: colors.text },
    bar: { paddingTop: spacing.sm },
  }),
);
