import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { PromoteButton } from '@/features/athletes/components/PromoteButton';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { isGuest } from '@/features/athletes/model/guests';
import { TypeChips } from '@/features/shooting/components/TypeChips';
import type { ShootingSessionType } from '@/features/shooting/model/shootingSession';
import { exportEventAthletePdf } from '@/server/documents/pdfDocuments';
import { toDateString } from '@/shared/days';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SegmentTabs } from '@/ui/components/SegmentTabs';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { DownloadIcon, EditIcon, PlusIcon } from '@/ui/icons/actionIcons';
import { spacing } from '@/ui/theme/tokens';
import { useSeenEvent } from '../detail/useEventDay';
import type { Event } from '../model/event';
import type { EventAthlete } from '../model/eventAthlete';
import { useDocumentExport } from '../useDocumentExport';
import { useEventAccess } from '../useEventAccess';
import { athleteShooting, emptySession } from './athleteShooting';
import { EntryCard } from './EntryCard';
import { EntryForm } from './EntryForm';
import { EventAthleteAnalyses } from './EventAthleteAnalyses';
import { EventAthleteShootings } from './EventAthleteShootings';

/** What one athlete does at one event. */
export function EventAthleteDetailScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { eventId, athleteId } = useRoute<RouteProp<ScreenRoutes, 'EventAthleteDetail'>>().params;
  const event = useSeenEvent(eventId);
  const athlete = useSeenState((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const entry = useSeenState((state) =>
    rowsBy(state.eventAthletes, 'event_id', eventId).find((row) => row.athlete_id === athleteId),
  );
  const [edited, setEdited] = useState<EventAthlete>();
  // The form covers the page for a while.
  const [view, setView] = useState(firstView);
  if (!event || !athlete) {
    return (
      <ScreenFrame onBack={navigation.goBack}>
        <EmptyState title={t('common.dataNotFound')} />
      </ScreenFrame>
    );
  }
  if (edited) {
    const close = () => setEdited(undefined);
    return <EntryForm athlete={athlete} entry={edited} onClose={close} />;
  }
  return (
    <AthleteAtEvent
      event={event}
      athlete={athlete}
      entry={entry}
      onEdit={setEdited}
      view={view}
      onViewChange={(changes) => setView((before) => ({ ...before, ...changes }))}
    />
  );
}

interface PageView {
  tab: 'shootings' | 'analyses';
  type: ShootingSessionType | null;
  /** Of the distribution: of every target this shot. */
  shotNumber: number | null;
}

const firstView: PageView = { tab: 'shootings', type: null, shotNumber: null };

interface Props {
  event: Event;
  athlete: Athlete;
  entry?: EventAthlete;
  onEdit: (entry: EventAthlete) => void;
  view: PageView;
  onViewChange: (changes: Partial<PageView>) => void;
}

function AthleteAtEvent({ event, athlete, entry, onEdit, view, onViewChange }: Props) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { canEdit } = useEventAccess(event);
  const { isOwner } = useAthletePermissions(athlete.id);
  const { tab, type, shotNumber } = view;
  const place = { eventId: event.id, athleteId: athlete.id };
  const { eventId, athleteId } = place;
  const shootingSessions = useSeenState((state) => state.shootingSessions);
  const shots = useSeenState((state) => state.shots);
  const sessions = useMemo(
    () => athleteShooting({ shootingSessions, shots }, { eventId, athleteId }),
    [shootingSessions, shots, eventId, athleteId],
  );
  const listed = useMemo(
    () => (type ? sessions.filter(({ session }) => session.type === type) : sessions),
    [sessions, type],
  );
  const record = () => {
    const sessionType = event.event_type === 'competition' ? 'race' : 'training';
    const today = toDateString(new Date());
    const userId = useStore.getState().user?.id;
    const sessionId = emptySession(sessions, { userId, today, type: sessionType })?.id;
    navigation.navigate('ShootingSession', { ...place, sessionType, sessionId });
  };
  const { isBusy, run } = useDocumentExport();
  const exportPdf = ({ id }: EventAthlete) =>
    run(() => exportEventAthletePdf(eventId, id, athleteName(athlete), { exportMode: true }));
  return (
    <ScreenFrame
      scrolls
      title={athleteName(athlete)}
      subtitle={[
        event.name,
        isGuest(athlete) && t('events.guest'),
        !canEdit && t('common.readOnly'),
      ]
        .filter(Boolean)
        .join(' · ')}
      onBack={navigation.goBack}
      actions={
        <>
          {entry && sessions.length > 0 && (
            <HeaderButton
              Icon={DownloadIcon}
              label={t('export.pdf')}
              isBusy={isBusy}
              onPress={() => void exportPdf(entry)}
            />
          )}
          {canEdit && entry && (
            <HeaderButton Icon={EditIcon} label={t('common.edit')} onPress={() => onEdit(entry)} />
          )}
          {canEdit && (
            <HeaderButton Icon={PlusIcon} label={t('shooting.newShooting')} onPress={record} />
          )}
        </>
      }
    >
      <View style={styles.column}>
        <EntryCard athlete={athlete} entry={entry} sessions={sessions} />
        {athlete.is_guest && isOwner && <PromoteButton guest={athlete} />}
        <SegmentTabs
          isInset
          tabs={[
            { key: 'shootings', label: t('shooting.shootings') },
            { key: 'analyses', label: t('stats.analyses') },
          ]}
          selectedKey={tab}
          onSelect={(key) => onViewChange({ tab: key })}
        />
        {sessions.length > 0 && (
          <TypeChips type={type} onChange={(chosen) => onViewChange({ type: chosen })} />
        )}
        {tab === 'shootings' ? (
          <EventAthleteShootings
            event={event}
            sessions={listed}
            onRecord={canEdit ? record : undefined}
          />
        ) : (
          <EventAthleteAnalyses
            sessions={sessions}
            listed={listed}
            shotNumber={shotNumber}
            onShotNumberChange={(chosen) => onViewChange({ shotNumber: chosen })}
          />
        )}
      </View>
    </ScreenFrame>
  );
}

const styles = StyleSheet.create({ column: { gap: spacing.md } });
