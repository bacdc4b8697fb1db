import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AdaptiveSafeAreaView } from '@/ui/components/AdaptiveSafeAreaView';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { useResponsive } from '@/ui/responsive';
import { PendingChangesWarningBanner } from '../components/PendingChangesWarningBanner';
import { SessionEditModal } from '../components/SessionEditModal';
import { SplitScreenContainer } from '../splitscreen/SplitScreenContainer';
import { AthletePicker } from './AthletePicker';
import { askToDeleteShooting } from './commands';
import { EventPicker } from './EventPicker';
import type { LayoutProps } from './layouts/LayoutProps';
import { PhoneLandscape } from './layouts/PhoneLandscape';
import { PhonePortrait } from './layouts/PhonePortrait';
import { TabletLandscape } from './layouts/TabletLandscape';
import { TabletPortrait } from './layouts/TabletPortrait';
import { NoAthleteBanner, ReadOnlyBanner } from './RecorderBanners';
import { RecorderHeader } from './RecorderHeader';
import { RecorderSettings } from './RecorderSettings';
import { canDeleteShootingSession } from './recordingRights';
import {
  useBookState,
  useCurrentTarget,
  useDisplaySetting,
  useIsReadOnly,
  useRecorder,
} from './useRecorder';

type OpenModal = 'athlete' | 'event' | 'settings' | 'edit' | null;

/** What stands around the targets, whatever the device. */
export function RecorderFrame({ onBack }: { onBack: () => void }) {
  const recorder = useRecorder();
  const isReadOnly = useIsReadOnly();
  const isSplit = useIsSplit();
  useCoverLastPress(isReadOnly);
  const [open, setOpen] = useState<OpenModal>(null);
  const close = () => setOpen(null);
  const selectAthlete = () => setOpen('athlete');
  return (
    <AdaptiveSafeAreaView edges={['top', 'right', 'left']}>
      <RecorderHeader
        canEdit={!isSplit}
        onBack={onBack}
        onEdit={() => setOpen('edit')}
        onSettings={() => setOpen('settings')}
      />
      <PendingChangesWarningBanner onSyncPress={() => void recorder.syncAndReloadTargets()} />
      {isSplit ? (
        <SplitScreenContainer />
      ) : (
        <>
          {isReadOnly && <ReadOnlyBanner />}
          <Layout onSelectAthlete={selectAthlete} onSelectEvent={() => setOpen('event')} />
        </>
      )}
      <AthletePicker visible={open === 'athlete'} onClose={close} />
      <EventPicker visible={open === 'event'} onClose={close} />
      {open === 'settings' && <RecorderSettings onClose={close} />}
      {open === 'edit' && <EditShooting onClose={close} />}
    </AdaptiveSafeAreaView>
  );
}

/** Two athletes side by side need a tablet's room, and an event that has both. */
function useIsSplit(): boolean {
  const { isTablet } = useResponsive();
  const isWanted = useDisplaySetting('splitScreenEnabled');
  const hasEvent = useBookState((state) => state.eventId !== null);
  return isTablet && isWanted && hasEvent;
}

function Layout(props: LayoutProps) {
  const { isTablet, isLandscape } = useResponsive();
  const [Portrait, Landscape] = isTablet
    ? [TabletPortrait, TabletLandscape]
    : [PhonePortrait, PhoneLandscape];
  return (
    <View style={styles.body}>
      <NoAthleteBanner onPress={props.onSelectAthlete} />
      {isLandscape ? <Landscape {...props} /> : <Portrait {...props} />}
    </View>
  );
}

const styles = StyleSheet.create({ body: { flex: 1 } });

const noWeather = { temperature: null, conditions: null };

/** The session on the screen, whichever of its targets is current. */
function EditShooting({ onClose }: { onClose: () => void }) {
  const recorder = useRecorder();
  const sessionId = useCurrentTarget((target) => target.sessionId);
  const [notes, setNotes] = useState(() => recorder.notesOf(sessionId));
  const canDelete = useStore((records) =>
    canDeleteShootingSession(
      rowsBy(records.shootingSessions, 'id', sessionId)[0],
      records.athletes,
      records.user?.id,
    ),
  );
  return (
    <SessionEditModal
      visible
      onClose={onClose}
      targetTime={useCurrentTarget((target) => target.time)}
      onTargetTimeChange={(time) => recorder.setTargetTime(time)}
      notes={notes}
      onNotesChange={(text) => {
        setNotes(text);
        recorder.setNotes(text);
      }}
      weather={useCurrentTarget((target) => target.weather ?? noWeather)}
      onWeatherChange={(weather) => recorder.setTargetWeather(weather)}
      onDelete={
        canDelete
          ? async () => {
              if (await askToDeleteShooting(recorder)) onClose();
            }
          : undefined
      }
    />
  );
}
