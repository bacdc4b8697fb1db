import { useEffect, useRef, useState } from 'react';
import { i18n } from '@/i18n';
import type { TextKey } from '@/i18n/textKey';
import { shareFile } from '@/platform/shareFile';
import { films } from '@/platform/video/films';
import { videoLibrary } from '@/platform/video/videoLibrary';
import { tellFailure } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { haptics } from '@/ui/haptics';
import { useReloadGuard } from '@/ui/hooks/useReloadGuard';
import { useUnsavedChangesGuard } from '@/ui/hooks/useUnsavedChangesGuard';
import { whyFilmFailed } from './whyFilmFailed';

export interface Film {
  path: string;
  kind: 'video' | 'photo';
}

interface Notice {
  text: string;
  isFailure?: boolean;
}

const types = { video: ['mp4', 'video/mp4'], photo: ['jpg', 'image/jpeg'] } as const;

const addressOf = ({ path }: Film) => (path.startsWith('file://') ? path : `file://${path}`);

const share = (film: Film, title: string) => {
  const [ending, type] = types[film.kind];
  return shareFile({ name: `${title}.${ending}`, type, content: { uri: addressOf(film) } });
};

export type WrittenFilm = ReturnType<typeof useFilm>;

/**
 * The file that a screen has written last, until it is left. `tag` begins its lines in the log. One that `goesOn`
 * without its screen needs no question there.
 */
export function useFilm(tag: string, title: string, { goesOn = false } = {}) {
  const [film, setFilm] = useState<Film | null>(null);
  const [making, setMaking] = useState<Film['kind'] | null>(null);
  const [progress, setProgress] = useState(0);
  const [notice, setNotice] = useState<Notice | null>(null);
  // Two quick taps see the same `making`.
  const now = useRef({
    film,
    isBusy: false,
    isLeft: false,
    work: undefined as AbortController | undefined,
  }).current;

  const keep = (next: Film | null) => {
    if (now.film) films.discard(addressOf(now.film));
    now.film = next;
    setFilm(next);
  };
  useEffect(() => {
    now.isLeft = false;
    return () => {
      now.isLeft = true;
      if (!goesOn) now.work?.abort();
      if (now.film) films.discard(addressOf(now.film));
    };
  }, [now, goesOn]);

  useUnsavedChangesGuard({
    values: { isMaking: making === 'video' && !goesOn },
    texts: {
      title: i18n.t('videoAnalyzer.stopExport'),
      message: i18n.t('videoAnalyzer.stopExportMessage'),
      cancelText: i18n.t('common.stayOnPage'),
      confirmText: i18n.t('videoAnalyzer.stopExportNow'),
    },
  });

  useReloadGuard(making === 'video');

  const say = (key: TextKey) => setNotice({ text: i18n.t(key) });
  const fail = (what: string, error: unknown) => {
    logger.error(`[${tag}] ${what} failed:`, error);
    const text = whyFilmFailed(error);
    setNotice({ text, isFailure: true });
    if (goesOn && now.isLeft) tellFailure(text);
  };

  const library = videoLibrary.getCameraRoll();
  const save = async ({ path, kind }: Film) => {
    if (library === 'missing') return;
    haptics.medium();
    try {
      await library.saveAsset(path, kind);
      say('videoAnalyzer.savedToGallery');
    } catch (error) {
      fail('save to gallery', error);
    }
  };

  return {
    film,
    /** What is being written just now. */
    making,
    progress,
    notice,
    say,
    /** Null when it fails: the notice says why, and an earlier film stays. */
    write: async (
      kind: Film['kind'],
      work: (onProgress: (share: number) => void, signal: AbortSignal) => Promise<string>,
    ): Promise<Film | null> => {
      if (now.isBusy) return null;
      now.isBusy = true;
      haptics.medium();
      setMaking(kind);
      setProgress(0);
      setNotice(null);
      now.work = new AbortController();
      const { signal } = now.work;
      try {
        const written: Film = { kind, path: await work(setProgress, signal) };
        if (now.isLeft) films.discard(addressOf(written));
        else keep(written);
        return written;
      } catch (error) {
        if (!signal.aborted) fail('export', error);
        return null;
      } finally {
        now.isBusy = false;
        setMaking(null);
      }
    },
    /** Nobody hears of it. */
    stop: () => now.work?.abort(),
    forget: () => keep(null),
    share: (wanted: Film) =>
      share(wanted, title).catch((error) => logger.error(`[${tag}] share failed:`, error)),
    /** Missing where the app can't write into a gallery, as in browsers. */
    save: library === 'missing' ? undefined : save,
  };
}
