import { useNavigation } from '@react-navigation/native';
import { lazy, Suspense } from 'react';
import { useTranslation } from 'react-i18next';
import { CrashBoundary } from '@/ui/components/CrashBoundary';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { CaptureNotice } from './CaptureNotice';

// A build without the camera's native module fails to load it.
const VideoRecorder = lazy(async () => ({
  default: (await import('./VideoRecorder')).VideoRecorder,
}));

/** Films a clip for an analysis. */
export function VideoCaptureScreen() {
  const { t } = useTranslation();
  const { goBack } = useNavigation();
  return (
    <ScreenFrame needsNoRecords title={t('videoAnalyzer.captureTitle')} onBack={goBack}>
      <CrashBoundary
        screenName="VideoRecorder"
        renderCrash={() => <CaptureNotice>{t('videoAnalyzer.captureNeedsBuild')}</CaptureNotice>}
      >
        <Suspense>
          <VideoRecorder />
        </Suspense>
      </CrashBoundary>
    </ScreenFrame>
  );
}
