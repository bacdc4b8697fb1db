import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { useResponsive } from '@/ui/responsive';
import { goOnWith, settlePanes, settleUnsaved } from '../recorder/commands';
import { canRecordForAthlete } from '../recorder/recordingRights';
import { useRecorder } from '../recorder/useRecorder';
import { PaneBook } from './PaneBook';
import { PaneDivider } from './PaneDivider';
import { TargetPane } from './TargetPane';

/**
 * Two athletes of one event at the same time, on a tablet. The recorder below saves first, rests
 * meanwhile, and takes over whoever stays when one of the panes is closed.
 */
export function SplitScreenContainer() {
  const recorder = useRecorder();
  const [panes, setPanes] = useState<readonly [PaneBook, PaneBook] | null>(null);

  useEffect(() => {
    let isGone = false;
    let opened: PaneBook[] = [];
    void settleUnsaved(recorder).then((isSettled) => {
      if (isGone) return;
      if (!isSettled) {
        recorder.changeSettings({ splitScreenEnabled: false });
        return;
      }
      const { athleteId, eventId } = recorder.state.getState();
      const paneFor = (id: string | null) =>
        new PaneBook({
          eventId: eventId!,
          sessionType: recorder.current.type,
          athleteId: canRecordForAthlete(useStore.getState(), id, eventId) ? id : null,
          takesLapsWithShots: () => recorder.options.getState().settings.timerAutoSplit,
        });
      const both = [paneFor(athleteId), paneFor(null)] as const;
      opened = [...both];
      for (const pane of both) {
        pane.watch();
        recorder.panes.add(pane);
      }
      setPanes(both);
    });
    return () => {
      isGone = true;
      for (const pane of opened) {
        // What could not be saved is asked about when the screen closes.
        void pane.close().then((isStored) => isStored && recorder.panes.delete(pane));
      }
    };
  }, [recorder]);

  const isClosing = useRef(false);
  const close = async (remaining: PaneBook) => {
    if (isClosing.current) return;
    isClosing.current = true;
    const isSettled = await settlePanes(recorder);
    isClosing.current = false;
    if (!isSettled) return;
    const { athleteId } = remaining.state.getState();
    recorder.changeSettings({ splitScreenEnabled: false });
    if (athleteId !== null) await goOnWith(recorder, athleteId);
  };

  const { isLandscape } = useResponsive();
  if (!panes) return <View style={styles.row} />;
  const [first, second] = panes;
  return (
    <View style={isLandscape ? styles.row : styles.column}>
      <TargetPane
        panePosition={isLandscape ? 'left' : 'top'}
        book={first}
        other={second}
        onClose={() => void close(second)}
      />
      <PaneDivider layout={isLandscape ? 'horizontal' : 'vertical'} />
      <TargetPane
        panePosition={isLandscape ? 'right' : 'bottom'}
        book={second}
        other={first}
        onClose={() => void close(first)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row' },
  column: { flex: 1 },
});
