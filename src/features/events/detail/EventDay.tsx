import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { type ReactNode, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { AthleteSortOrder } from '@/features/athletes/model/rosterOrder';
import { canRecordForAthlete } from '@/features/shooting/recorder/recordingRights';
import { showDialog } from '@/shared/dialogs';
import type { ScreenRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { CountBadge } from '@/ui/components/CountBadge';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { useCollapsedSection } from '@/ui/hooks/useCollapsedSection';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';
import type { Event } from '../model/event';
import type { EventAthlete } from '../model/eventAthlete';
import { useEventAccess } from '../useEventAccess';
import { AddAthletesModal } from './AddAthletesModal';
import { EntryModal } from './EntryModals';
import { EventCard } from './EventCard';
import type { ResultOfRoster, RosterRow } from './eventRoster';
import { GuestModal } from './GuestModal';
import { ResultRow } from './ResultRow';
import { ResultsHeader } from './ResultsHeader';
import { RosterHeader } from './RosterHeader';
import { type EntryDialog, rosterActions } from './rosterActions';
import { SwipeableEventAthleteRow } from './SwipeableEventAthleteRow';
import { TrainingEntries } from './TrainingEntries';
import { useEventDay } from './useEventDay';

type OpenModal =
  { kind: 'athletes' | 'guest' } | { kind: 'entry'; dialog: EntryDialog; entry: EventAthlete };

/** An event's page below its title; the children are its end. */
export function EventDay({ event, children }: { event: Event; children: ReactNode }) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { isTablet, isLandscape, contentMaxWidth } = useResponsive();
  const { canEdit } = useEventAccess(event);
  const [order, setOrder] = useState<AthleteSortOrder>('bib');
  const [modal, setModal] = useState<OpenModal | null>(null);
  const { roster, results, figures, bibSharers } = useEventDay(event, order);
  const { isCollapsed, toggle } = useCollapsedSection('eventDetail.results');
  const { notice, ...refresh } = useRefresh();
  const { id, event_type, is_derived } = event;
  const actions = useMemo(
    () =>
      rosterActions({
        navigation,
        event: { id, event_type, is_derived },
        canEdit,
        edit: (dialog, entry) => setModal({ kind: 'entry', dialog, entry }),
      }),
    [navigation, id, event_type, is_derived, canEdit],
  );

  // Results and roster can both be long: together they are the rows of one list.
  const items: Item[] = [
    ...(isCollapsed ? [] : results).map((row) => ({ key: `result ${row.athleteId}`, result: row })),
    { key: 'roster' },
    ...roster.map((row) => ({ key: row.athleteId, row })),
  ];
  const renderItem = ({ item: { result, row } }: { item: Item }) => {
    if (result) {
      const { athlete, entry } = result;
      return (
        <ResultRow
          athlete={athlete}
          entry={entry}
          isLast={result === results.at(-1)}
          onPress={actions.openAthlete}
        />
      );
    }
    if (!row) {
      return (
        <RosterHeader
          count={roster.length}
          order={order}
          onOrder={setOrder}
          onAdd={canEdit ? () => setModal({ kind: 'athletes' }) : undefined}
          onImport={
            canEdit ? () => navigation.navigate('StartListImport', { eventId: id }) : undefined
          }
        />
      );
    }
    const sessionCount = figures.sessionsOf.get(row.athleteId) ?? 0;
    return (
      <SwipeableEventAthleteRow
        {...row}
        sessionCount={sessionCount}
        bibSharers={bibSharers.get(row.athleteId) ?? ''}
        actions={actions}
      />
    );
  };

  // Whoever may only look at the event still records for athletes of their own.
  const firstToRecord = useSeenState(
    (state) => roster.find(({ athleteId }) => canRecordForAthlete(state, athleteId, id))?.athleteId,
  );
  const startShooting = () => {
    if (firstToRecord) return actions.record(firstToRecord);
    showDialog({ title: t('events.noAthletesAssigned'), message: t('events.addAthletesFirst') });
  };

  const card = (
    <View style={styles.card}>
      <EventCard event={event} roster={roster} figures={figures} />
      {!is_derived && (
        <ActionButton
          look="choice"
          label={`${t('zeroing.title')} →`}
          onPress={() => navigation.navigate('Zeroing', { eventId: id })}
        />
      )}
    </View>
  );
  const isBeside = isTablet && isLandscape;
  const close = () => setModal(null);
  return (
    <>
      <RefreshFailedNotice {...notice} />
      <View style={[styles.columns, { maxWidth: contentMaxWidth }]}>
        {isBeside && (
          <ScrollView style={styles.beside} contentContainerStyle={styles.besideContent}>
            {card}
          </ScrollView>
        )}
        <View style={styles.fill}>
          <RefreshableList
            {...refresh}
            data={items}
            keyExtractor={({ key }) => key}
            renderItem={renderItem}
            rowsInFrame={1}
            ListHeaderComponent={
              <>
                {!isBeside && card}
                {results.length > 0 && (
                  <ResultsHeader
                    count={results.length}
                    isCollapsed={isCollapsed}
                    onPress={toggle}
                  />
                )}
              </>
            }
            ListFooterComponent={
              <>
                <TrainingEntries eventId={id} />
                {children}
              </>
            }
          />
        </View>
      </View>
      <ContentColumn style={styles.bar}>
        <ButtonRow>
          <View>
            <ActionButton
              look="choice"
              label={t('shooting.allShootings')}
              onPress={() => navigation.navigate('EventSessions', { eventId: id })}
            />
            {figures.sessions > 0 && <CountBadge count={figures.sessions} />}
          </View>
          {!is_derived && (canEdit || firstToRecord) && (
            <ActionButton label={t('shooting.startShooting')} onPress={startShooting} />
          )}
        </ButtonRow>
      </ContentColumn>
      {modal?.kind === 'athletes' && (
        <AddAthletesModal
          eventId={id}
          onClose={close}
          onAddGuest={() => setModal({ kind: 'guest' })}
        />
      )}
      {modal?.kind === 'guest' && <GuestModal eventId={id} onClose={close} />}
      {modal?.kind === 'entry' && (
        <EntryModal dialog={modal.dialog} entry={modal.entry} onClose={close} />
      )}
    </>
  );
}

/** One of the results, one of the roster, or the roster's header. */
interface Item {
  key: string;
  result?: ResultOfRoster;
  row?: RosterRow;
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  card: { gap: spacing.sm },
  columns: { flex: 1, flexDirection: 'row', alignSelf: 'center', width: '100%' },
  beside: { flexGrow: 0, width: 320 },
  besideContent: { paddingLeft: spacing.lg, paddingVertical: spacing.lg },
  bar: { paddingTop: spacing.sm },
});
