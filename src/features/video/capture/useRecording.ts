import { type NavigationProp, StackActions, useNavigation } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { keepAwake } from '@/platform/keepAwake';
import type { Film, ReadyCamera, Recording } from '@/platform/video/videoCamera.types';
import { tellFailure } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import type { ScreenRoutes } from '@/shared/routes';
import { haptics } from '@/ui/haptics';
import { useStillOpen } from '@/ui/hooks/useStillOpen';
import { whyNotKept } from '../library/pickedFiles';
import { type CaptureTarget, clipIn, placeFilm, type RecordingPlan } from './saveRecording';

interface Options {
  camera: ReadyCamera | null;
  isActive: boolean;
  asked: { width: number; height: number; fps: number };
  target: CaptureTarget & { origin?: 'home' };
}

/** One recording after the other; each film goes into the target's slot, and the screen makes way for it. */
export function useRecording({ camera, isActive, asked, target }: Options) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const isStillOpen = useStillOpen();
  const recording = useRef<Recording | null>(null);
  const [state, setState] = useState<'idle' | 'starting' | 'recording' | 'saving'>('idle');
  const [failure, setFailure] = useState<string | null>(null);
  const isRecording = state === 'recording';

  const tellOfCamera = (cause: unknown) => {
    const { code, message } = (cause ?? {}) as { code?: unknown; message?: unknown };
    const reason = [code, message].filter(Boolean).join(': ');
    setFailure([t('videoAnalyzer.recordingFailed'), reason].filter(Boolean).join('\n'));
  };

  const leave = () => {
    if (!isStillOpen()) return;
    if (target.origin !== 'home') return navigation.goBack();
    const { projectId } = target;
    const mode = useStore.getState().getVideoProjectById(projectId)?.mode;
    const screen = mode === 'compare' ? 'VideoCompare' : 'VideoAnalyze';
    navigation.dispatch(StackActions.replace(screen, { projectId }));
  };

  const finish = async (film: Promise<Film>, plan: RecordingPlan) => {
    setState('saving');
    try {
      const { videoId, isCutShort } = await film;
      if (!(await placeFilm(videoId, plan))) return;
      leave();
      if (isCutShort) tellFailure(t('videoAnalyzer.recordingCutShort'));
    } catch (error) {
      logger.error('[VideoAnalyzer] save recording failed:', error);
      const reason = whyNotKept(error, t('videoAnalyzer.recordingFailed'));
      if (isStillOpen()) setFailure(reason);
      else tellFailure(reason);
    } finally {
      setState('idle');
    }
  };

  const start = async () => {
    if (!camera || state !== 'idle') return;
    haptics.medium();
    setFailure(null);
    setState('starting');
    const userId = useStore.getState().user?.id;
    const plan: RecordingPlan = { userId, asked, target, clipBefore: clipIn(target) };
    try {
      recording.current = await camera.record(
        JSON.stringify(plan),
        (film) => void finish(film, plan),
        (cause) => {
          logger.error('[VideoAnalyzer] recording error:', cause);
          tellOfCamera(cause);
          setState('idle');
        },
      );
      setState('recording');
    } catch (error) {
      logger.error('[VideoAnalyzer] start recording failed:', error);
      tellOfCamera(error);
      setState('idle');
    }
  };

  const stop = async () => {
    haptics.medium();
    setState('saving');
    try {
      await recording.current?.stop();
    } catch (error) {
      logger.error('[VideoAnalyzer] stop recording failed:', error);
      setState('idle');
    }
  };

  // Another screen has come in front, or the app is in the background.
  const end = useEffectEvent(() => void stop());
  useEffect(() => {
    if (isRecording && !isActive) end();
  }, [isRecording, isActive]);
  useEffect(() => () => void recording.current?.stop().catch(() => {}), []);
  // Nobody touches a phone that films.
  useEffect(() => (isRecording ? keepAwake() : undefined), [isRecording]);

  return { state, failure, start, stop, tellOfCamera };
}
