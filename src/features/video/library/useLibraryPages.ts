import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { LibraryVideo } from '@/platform/video/videoLibrary.types';
import { logger } from '@/shared/logger';
import { canReadLibrary, ensureVideoLibraryAccess, readLibrary } from './libraryAccess';

const PAGE_SIZE = 60;

interface Shown {
  videos: LibraryVideo[];
  /** The first page has answered, or failed. */
  isLoaded: boolean;
  isRefused: boolean;
  /** Where the next page begins. */
  cursor?: string;
}

/** The device's videos, page by page; each opening begins anew. */
export function useLibraryPages(isOpen: boolean) {
  const [shown, setShown] = useState<Shown>({ videos: [], isLoaded: false, isRefused: false });
  const [isLoadingMore, setIsLoadingMore] = useState(false);
  /** An answer for an earlier opening comes too late. */
  const opening = useRef(0);

  const load = async (after?: string) => {
    const current = opening.current;
    const earlier = after ? shown.videos : [];
    const next = await readPage(after).catch((error) => {
      logger.debug('[VideoAnalyzer] The library can’t be read:', error);
      return { videos: [], isRefused: /permission|denied|authoriz|access/i.test(String(error)) };
    });
    if (current !== opening.current) return;
    setShown({ ...next, videos: [...earlier, ...next.videos], isLoaded: true });
    setIsLoadingMore(false);
  };

  const open = useEffectEvent(() => {
    opening.current += 1;
    setIsLoadingMore(false);
    // What an earlier opening has shown stays until there is an answer.
    setShown(({ videos }) => ({ videos, isLoaded: false, isRefused: false }));
    void load();
  });
  useEffect(() => {
    if (isOpen) open();
  }, [isOpen]);

  const { cursor } = shown;
  return {
    ...shown,
    isLoadingMore,
    loadMore:
      cursor === undefined
        ? undefined
        : () => {
            if (isLoadingMore) return;
            setIsLoadingMore(true);
            void load(cursor);
          },
  };
}

async function readPage(after?: string): Promise<Omit<Shown, 'isLoaded'>> {
  if (!after && !canReadLibrary(await ensureVideoLibraryAccess())) {
    return { videos: [], isRefused: true };
  }
  const { videos, hasNextPage, endCursor } = await readLibrary({ first: PAGE_SIZE, after });
  return { videos, isRefused: false, cursor: hasNextPage ? endCursor : undefined };
}
