import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { ensureVideoAnalyzerNative } from '../engine/bootstrap';
import { describeExportAvailability } from '../engine/exportAvailability';
import { getVideoExporter } from '../engine/registry';
import { useFilm } from '../export/useFilm';
import { Refusal } from '../export/whyFilmFailed';
import type { VideoProject } from '../model/videoProject';

const FILM_RATE = 30;

/**
 * Both clips as one film, side by side. It is offered to be shared as soon as it is there, also elsewhere in the app;
 * but not once the comparison is deleted or its user has signed out.
 */
export function useComparisonExport(project: VideoProject, isClipMissing: boolean) {
  const {
    id,
    name,
    slots: [a, b],
  } = project;
  const { t } = useTranslation();
  const written = useFilm('VideoCompare', name, { goesOn: true });

  const write = async (onProgress: (share: number) => void, signal: AbortSignal) => {
    await ensureVideoAnalyzerNative();
    const exporter = getVideoExporter();
    if (!exporter.isSupported()) {
      const reason = describeExportAvailability();
      throw new Refusal(`${t('videoAnalyzer.exportEngineMissing')} (${reason})`);
    }
    if (isClipMissing) throw new Refusal(t('videoAnalyzer.sourceUnavailable'));
    const { width, height } = a!.video;
    const request = { a: a!, b: b!, width: 2 * width, height, frameRate: FILM_RATE };
    return exporter.exportCompare(request, onProgress, signal);
  };
  const start = async () => {
    if (!a || !b || written.making) return;
    written.forget();
    const unsubscribe = useStore.subscribe(({ getVideoProjectById }) => {
      if (!getVideoProjectById(id)) written.stop();
    });
    const film = await written.write('video', write);
    unsubscribe();
    if (!film) return;
    written.say('videoAnalyzer.exportReady');
    await written.share(film);
  };
  return { written, start };
}
