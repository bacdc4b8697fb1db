import {
  type RouteProp,
  useFocusEffect,
  useNavigation,
  usePreventRemove,
  useRoute,
} from '@react-navigation/native';
import { useCallback, useEffect, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { AthletesRoutes, RecorderRoute } from '@/shared/routes';
import { useColors } from '@/ui/theme/ThemeProvider';
import { mayLeave } from './commands';
import { Recorder } from './engine/Recorder';
import { RecorderFrame } from './RecorderFrame';
import { TargetBookProvider } from './useRecorder';

/** The shooting recorder. It begins once the stored sessions are there, so that none is missed. */
export function ShootingSessionScreen() {
  const colors = useColors();
  const areRecordsLoaded = useStore((state) => state.areRecordsLoaded);
  if (areRecordsLoaded) return <OpenRecorder />;
  return (
    <View style={styles.waiting}>
      <ActivityIndicator size="large" color={colors.textAccent} />
    </View>
  );
}

function OpenRecorder() {
  const navigation = useNavigation();
  const { params = newRecording } = useRoute<RouteProp<AthletesRoutes, 'ShootingSession'>>();
  const [recorder, setRecorder] = useState(() => new Recorder(params));

  useEffect(() => {
    void recorder.start();
    return () => void recorder.close();
  }, [recorder]);

  // Another recording was asked for. This one goes on until all of it is saved or given up.
  useEffect(() => {
    if (isSameRoute(params, recorder.route)) return;
    void mayLeave(recorder).then((isFree) => isFree && setRecorder(new Recorder(params)));
  }, [params, recorder]);

  const isAsking = useRef(false);
  usePreventRemove(true, async ({ data }) => {
    // Whoever presses again before all is saved, or while the question is there, gets one answer.
    if (isAsking.current) return;
    isAsking.current = true;
    const isFree = await mayLeave(recorder);
    isAsking.current = false;
    if (isFree) navigation.dispatch(data.action);
  });

  useFocusEffect(
    useCallback(() => {
      const canFollow = recorder.route.sessionId && recorder.unsavedSessions().length === 0;
      if (canFollow && useStore.getState().isOnline) void recorder.syncAndReloadTargets();
    }, [recorder]),
  );

  return (
    <TargetBookProvider value={recorder}>
      <RecorderFrame onBack={() => navigation.goBack()} />
    </TargetBookProvider>
  );
}

const newRecording: RecorderRoute = {};

function isSameRoute(one: RecorderRoute, other: RecorderRoute): boolean {
  return (
    one.athleteId === other.athleteId &&
    one.sessionId === other.sessionId &&
    one.eventId === other.eventId &&
    one.sessionType === other.sessionType
  );
}

const styles = StyleSheet.create({
  waiting: { flex: 1, alignItems: 'center', justifyContent: 'center' },
});
