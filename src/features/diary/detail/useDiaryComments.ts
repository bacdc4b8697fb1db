import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { apiClient } from '@/server/apiClient';
import { isApiError } from '@/server/apiError';
import { whyFailed } from '@/server/whyFailed';
import { confirm } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { orTell } from '@/ui/orTell';
import type { DiaryComment } from '../model/diaryComment';

/** The user is waiting, and can try again: the server takes a comment that comes twice for one. */
const patience = { onlyAttemptMs: 15_000 };

/** The entry may have been deleted or made private while somebody wrote below it. */
const whyNotPosted = (error: unknown): string =>
  isApiError(error) && error.status === 404
    ? i18n.t('diary.entryNotFound')
    : whyFailed(error, 'diary.comments.postFailed');

/** The thread of one entry, from the server alone; null until it is here. */
export function useDiaryComments(entryId: string, refreshKey: number) {
  const { t } = useTranslation();
  const isOnline = useStore((state) => state.isOnline);
  // A log of a planned session shows its entry before the server has heard of it.
  const isUnsent = useStore((state) => {
    const [entry] = rowsBy(state.diaryEntries, 'id', entryId);
    return entry?.is_dirty === true && entry.revision === undefined;
  });
  const [comments, setComments] = useState<readonly DiaryComment[] | null>(null);
  const [hasFailed, setHasFailed] = useState(false);
  const [retries, setRetries] = useState(0);
  const { isBusy: isPosting, run } = useOneAtATime();
  const [deletedId, setDeletedId] = useState<string | null>(null);
  /** How often the thread was changed here. */
  const changes = useRef(0);
  const isReported = useRef(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: each refresh and retry loads anew
  useEffect(() => {
    if (!isOnline || isUnsent) return;
    let isWanted = true;
    const load = async () => {
      setHasFailed(false);
      let known: number;
      let loaded: readonly DiaryComment[];
      do {
        known = changes.current;
        loaded = (await apiClient.getDiaryEntryComments(entryId)).data ?? [];
        if (!isWanted) return;
        // An answer may be older than what was posted or deleted meanwhile.
      } while (known !== changes.current);
      setComments(loaded);
      if (loaded.length === 0 || isReported.current) return;
      isReported.current = true;
      apiClient.markDiaryEntryCommentsRead(entryId).catch((error) => {
        logger.warn('[DiaryCommentsSection] Failed to mark comments read:', error);
        isReported.current = false;
      });
    };
    load().catch((error) => {
      logger.error('[DiaryCommentsSection] Failed to load comments:', error);
      if (isWanted) setHasFailed(true);
    });
    return () => {
      isWanted = false;
    };
  }, [entryId, refreshKey, retries, isOnline, isUnsent]);

  /** Whether the server has it. */
  const post = (text: string): Promise<boolean> =>
    run('[DiaryCommentsSection] Failed to post comment:', whyNotPosted, async () => {
      const { data } = await apiClient.createDiaryEntryComment(entryId, text, patience);
      changes.current += 1;
      // Sent again after a lost answer, it is the one that is there already.
      setComments((shown) => [...(shown ?? []).filter(({ id }) => id !== data.id), data]);
      // Somebody may have answered while this one was written.
      setRetries((count) => count + 1);
    });

  const remove = async (commentId: string) => {
    const isSure = await confirm({
      title: t('diary.comments.deleteTitle'),
      message: t('diary.comments.deleteConfirm'),
      confirmText: t('common.delete'),
      isDestructive: true,
    });
    if (!isSure) return;
    setDeletedId(commentId);
    const logLine = '[DiaryCommentsSection] Failed to delete comment:';
    await orTell(logLine, 'diary.comments.deleteFailed', async () => {
      await apiClient.deleteDiaryEntryComment(commentId, patience);
      changes.current += 1;
      setComments((shown) => shown?.filter(({ id }) => id !== commentId) ?? null);
    });
    setDeletedId(null);
  };

  return {
    comments,
    isOnline,
    hasFailed,
    retry: () => setRetries(retries + 1),
    isPosting,
    post,
    deletedId,
    remove,
  };
}
