import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { type DraftPlace, loadDraft, removeDraft, storeDraft } from '@/data/drafts';
import { onForegroundChange } from '@/platform/appForeground';
import { sameSession } from '@/server/auth/sameSession';

const DRAFT_DELAY_MS = 400;

interface Options<Content> {
  /** Null while nothing is to be kept here. */
  place: DraftPlace | null;
  /** Null as long as nothing was entered. */
  content: Content | null;
  restore: (draft: Content) => void;
}

/**
 * Keeps what is half-written, for when the phone closes the app or its tab meanwhile. `discard` ends
 * that, once it is saved or given up.
 */
export function useDraft<Content extends object>({ place, content, restore }: Options<Content>) {
  const [isSignedIn] = useState(sameSession);
  const kept = useRef(JSON.stringify(null));
  const isOver = useRef(false);

  const keep = useEffectEvent(() => {
    // The next user must not find it.
    if (!place || isOver.current || !isSignedIn()) return;
    const text = JSON.stringify(content);
    if (text === kept.current) return;
    kept.current = text;
    void (content ? storeDraft(place, content) : removeDraft(place));
  });
  const take = useEffectEvent((draft: Content | null) => {
    if (draft && content === null && !isOver.current) restore(draft);
  });
  const key = place && JSON.stringify(place);
  useEffect(() => {
    if (!key) return;
    // In another place nothing is kept yet.
    kept.current = JSON.stringify(null);
    void loadDraft<Content>(JSON.parse(key)).then((draft) => take(draft));
    const stopListening = onForegroundChange((isInForeground) => {
      if (!isInForeground) keep();
    });
    return () => {
      stopListening();
      keep();
    };
  }, [key]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each change begins the wait anew
  useEffect(() => {
    const timer = setTimeout(() => keep(), DRAFT_DELAY_MS);
    return () => clearTimeout(timer);
  }, [content, key]);

  return {
    discard: async () => {
      isOver.current = true;
      if (place) await removeDraft(place);
    },
  };
}
