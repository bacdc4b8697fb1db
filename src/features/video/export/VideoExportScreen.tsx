import { type RouteProp, useNavigation, useRoute } from '@react-navigation/native';
import { type ReactNode, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { ScreenRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { getVideoExporter, useVideoAnalyzerNative } from '../engine/registry';
import { clampFrameInRange, formatClock, frameToTime, resolveRange } from '../model/frameClock';
import { DEFAULT_FRAME_RATE } from '../model/slotIdentity';
import type { VideoSlot } from '../model/videoProject';
import { PLAYBACK_SPEEDS, speedLabel } from '../model/viewerSettings';
import { FilmCard } from './FilmCard';
import { FilmProgress } from './FilmProgress';
import { type Film, useFilm } from './useFilm';

const FILM_RATES = [30, 60];

/** Makes a film of a clip with its drawings, or an image of one of its frames. */
export function VideoExportScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation();
  const { params } = useRoute<RouteProp<ScreenRoutes, 'VideoExport'>>();
  const project = useStore((state) =>
    state.videoProjects.find(({ id }) => id === params.projectId),
  );
  const slot = project?.slots[params.slotIndex];
  const { realVideo } = useVideoAnalyzerNative();
  const [frameRate, setFrameRate] = useState(FILM_RATES[0]!);
  const [speed, setSpeed] = useState(params.speed ?? 1);
  const written = useFilm('VideoExport', project?.name ?? t('videoAnalyzer.analyzeTitle'));
  const { film, making } = written;

  const range = resolveRange(
    slot?.video.fingerprint.frameCount ?? 0,
    slot?.trimStartFrame,
    slot?.trimEndFrame,
  );
  const asked = params.frameIndex ?? range.start;
  const frame = clampFrameInRange(asked, range);
  const clock = formatClock(frameToTime(frame, slot?.video.fps ?? DEFAULT_FRAME_RATE));

  const make = async (kind: Film['kind'], work: Parameters<typeof written.write>[1]) => {
    if (await written.write(kind, work)) written.say('videoAnalyzer.exportDone');
  };
  const exportFilm = ({ video, ...taken }: VideoSlot) => {
    const { width, height } = video;
    const request = { ...taken, video, width, height, frameRate, speed };
    void make('video', (...watch) => getVideoExporter().export(request, ...watch));
  };
  const exportFrame = ({ video, ...taken }: VideoSlot) => {
    const { width, height } = video;
    const request = { ...taken, video, width, height };
    void make('photo', () => getVideoExporter().snapshotFrame(request, frame));
  };

  return (
    <ScreenFrame
      title={t('videoAnalyzer.exportTitle')}
      onBack={navigation.goBack}
      scrolls
      needsNoRecords
    >
      <View style={styles.column}>
        {realVideo ? (
          <>
            <Choice label={t('videoAnalyzer.fps')}>
              <ChoiceRow
                options={FILM_RATES.map((fps) => ({
                  key: fps,
                  label: String(fps),
                  spoken: t('videoAnalyzer.frameRateOption', { fps }),
                }))}
                selectedKey={frameRate}
                onSelect={(chosen) => {
                  haptics.selection();
                  setFrameRate(chosen);
                }}
              />
            </Choice>
            <Choice label={t('videoAnalyzer.exportSpeed')}>
              <ChoiceRow
                options={PLAYBACK_SPEEDS.map((each) => ({
                  key: each,
                  label: speedLabel(each),
                  spoken: t('videoAnalyzer.playbackSpeed', { speed: speedLabel(each) }),
                }))}
                selectedKey={speed}
                onSelect={(chosen) => {
                  haptics.selection();
                  setSpeed(chosen);
                }}
              />
              {speed !== 1 && speed === params.speed && (
                <Text style={styles.hint}>
                  {t('videoAnalyzer.exportSpeedHint', { speed: speedLabel(speed) })}
                </Text>
              )}
            </Choice>
            <ActionButton
              label={t('videoAnalyzer.exportStart')}
              isBusy={making === 'video'}
              disabled={making !== null || !slot}
              onPress={() => slot && exportFilm(slot)}
            />
            <View style={styles.group}>
              <ActionButton
                look="choice"
                label={t('videoAnalyzer.exportSnapshot')}
                isBusy={making === 'photo'}
                disabled={making !== null || !slot}
                onPress={() => slot && exportFrame(slot)}
              />
              {slot && (
                <Text style={styles.hint}>
                  {t('common.labelled', {
                    label: t('videoAnalyzer.snapshotFrameLabel'),
                    value: `f. ${frame - range.start + 1} · ${clock}`,
                  })}
                </Text>
              )}
              {frame !== Math.round(asked) && (
                <Text style={styles.hint}>{t('videoAnalyzer.snapshotFrameClamped')}</Text>
              )}
            </View>
          </>
        ) : (
          <Text style={styles.text}>{t('videoAnalyzer.exportEngineMissing')}</Text>
        )}
        {film && !making && <FilmCard film={film} written={written} />}
        <FilmProgress written={written} />
      </View>
    </ScreenFrame>
  );
}

function Choice({ label, children }: { label: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View role="group" aria-label={label} style={styles.group}>
      <Text style={styles.label}>{label}</Text>
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.lg },
    group: { gap: spacing.sm },
    label: { ...typography.caption, color: colors.textSecondary },
    hint: { ...typography.caption, color: colors.textSecondary },
    text: { ...typography.body, color: colors.text },
  }),
);
