import { type RouteProp, useRoute } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { type LayoutChangeEvent, StyleSheet, Text, View } from 'react-native';
import { videoCamera } from '@/platform/video/videoCamera';
import type { RateRange, ReadyCamera } from '@/platform/video/videoCamera.types';
import { showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import type { ScreenRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { haptics } from '@/ui/haptics';
import { useResponsive } from '@/ui/responsive';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { contentRectPx } from '../model/annotationSpace';
import { DEFAULT_FRAME_RATE, FRAME_RATE_CHOICES } from '../model/slotIdentity';
import { useScreenActive } from '../viewer/useScreenActive';
import { CaptureNotice } from './CaptureNotice';
import { bestSupportedFps, CAPTURE_FORMATS, hd, supportedFpsChoices } from './captureFormats';
import { GuideOverlay } from './GuideOverlay';
import { GuideSelector } from './GuideSelector';
import type { GuideKind } from './guideSegments';
import { useRecording } from './useRecording';

export function VideoRecorder() {
  const { t } = useTranslation();
  const [isAllowed, setIsAllowed] = useState<boolean | null>(null);
  useEffect(() => {
    void videoCamera.isAllowed().then(setIsAllowed);
  }, []);

  const ask = async () => {
    const isGiven = await videoCamera.ask();
    setIsAllowed(isGiven);
    if (isGiven) return;
    showDialog({ title: t('photos.permissionDenied'), message: t('videoAnalyzer.cameraRefused') });
  };
  if (isAllowed === null) return null;
  if (isAllowed) return <Recorder />;
  return (
    <CaptureNotice
      action={<ActionButton label={t('videoAnalyzer.record')} onPress={() => void ask()} />}
    >
      {t('videoAnalyzer.captureUnavailable')}
    </CaptureNotice>
  );
}

function Recorder() {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isLandscape, isTablet } = useResponsive();
  const { params: target } = useRoute<RouteProp<ScreenRoutes, 'VideoCapture'>>();
  const isActive = useScreenActive();
  const [format, setFormat] = useState(hd);
  const [wantedFps, setWantedFps] = useState(DEFAULT_FRAME_RATE);
  const [guide, setGuide] = useState<GuideKind>('thirds');
  /** Null without a back camera. */
  const [rates, setRates] = useState<RateRange[] | null>([]);
  const [camera, setCamera] = useState<ReadyCamera | null>(null);
  const offered = supportedFpsChoices(rates ?? [], FRAME_RATE_CHOICES);
  const fps = bestSupportedFps(offered, wantedFps);
  const asked = { width: format.width, height: format.height, fps };
  const { state, failure, start, stop, tellOfCamera } = useRecording({
    camera,
    isActive,
    asked,
    target,
  });

  const choose = <Value,>(set: (value: Value) => void) => {
    return (value: Value) => {
      haptics.selection();
      set(value);
    };
  };
  const isBusy = state !== 'idle';
  const isBeside = isLandscape && !isTablet;
  return (
    <View style={[styles.screen, isBeside && styles.beside]}>
      {rates ? (
        <Preview guide={guide}>
          {(onPicture) => (
            <videoCamera.View
              {...asked}
              isActive={isActive}
              onRates={setRates}
              onPicture={onPicture}
              onReady={setCamera}
              onFailure={(cause) => {
                logger.error('[VideoAnalyzer] camera error:', cause);
                tellOfCamera(cause);
              }}
            />
          )}
        </Preview>
      ) : (
        <CaptureNotice>{t('videoAnalyzer.captureUnavailable')}</CaptureNotice>
      )}
      <View style={[styles.controls, isBeside && styles.controlsBeside]}>
        <GuideSelector value={guide} onChange={setGuide} />
        <View style={styles.choices}>
          <View style={{ flexGrow: CAPTURE_FORMATS.length }}>
            <ChoiceRow
              about={t('videoAnalyzer.resolution')}
              options={CAPTURE_FORMATS.map((option) => ({ ...option, key: option.width }))}
              selectedKey={format.width}
              onSelect={choose((width) =>
                setFormat(CAPTURE_FORMATS.find((option) => option.width === width)!),
              )}
              disabled={isBusy}
            />
          </View>
          <View style={{ flexGrow: offered.length }}>
            <ChoiceRow
              about={t('videoAnalyzer.fps')}
              options={offered.map((rate) => ({ key: rate, label: String(rate) }))}
              selectedKey={fps}
              onSelect={choose(setWantedFps)}
              disabled={isBusy}
            />
          </View>
        </View>
        {failure && (
          <Text {...spokenAlert} style={styles.failure}>
            {failure}
          </Text>
        )}
        {state === 'recording' ? (
          <ActionButton look="danger" label={t('videoAnalyzer.done')} onPress={() => void stop()} />
        ) : (
          <ActionButton
            label={t(
              camera || !rates ? 'videoAnalyzer.startRecording' : 'videoAnalyzer.cameraStarting',
            )}
            disabled={!camera}
            isBusy={isBusy}
            onPress={() => void start()}
          />
        )}
      </View>
    </View>
  );
}

interface Size {
  width: number;
  height: number;
}

/** The guide lies over the picture alone, whatever its shape. */
function Preview(props: {
  guide: GuideKind;
  children: (onPicture: (size: Size) => void) => React.ReactNode;
}) {
  const styles = useStyles();
  const [place, setPlace] = useState<Size>({ width: 0, height: 0 });
  const [picture, setPicture] = useState<Size>({ width: 0, height: 0 });
  const { left, top, width, height } = contentRectPx(
    picture.width,
    picture.height,
    place.width,
    place.height,
  );
  return (
    <View
      style={styles.preview}
      onLayout={({ nativeEvent }: LayoutChangeEvent) => setPlace(nativeEvent.layout)}
    >
      {props.children(setPicture)}
      <View style={[styles.guide, { left, top, width, height }]}>
        <GuideOverlay kind={props.guide} width={width} height={height} color="#FFFFFFB3" />
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    screen: { flex: 1 },
    beside: { flexDirection: 'row' },
    preview: { flex: 1, overflow: 'hidden', backgroundColor: '#000000' },
    guide: { position: 'absolute', pointerEvents: 'none' },
    controls: {
      alignSelf: 'center',
      width: '100%',
      maxWidth: 600,
      gap: spacing.sm,
      padding: spacing.md,
    },
    controlsBeside: { width: 320 },
    choices: { flexDirection: 'row', gap: spacing.md },
    failure: { ...typography.caption, textAlign: 'center', color: colors.textError },
  }),
);
