import type { LibrarySession } from '@/features/plans/model/librarySession';

export interface SessionLibraryLists {
  /** Newest first. */
  sessionLibrary: LibrarySession[];
  /** Removed here; the server has not confirmed it yet. Oldest first. */
  sessionLibraryDeletes: string[];
}

export type SessionLibraryEdit = (lists: SessionLibraryLists) => Partial<SessionLibraryLists>;

/** In place of an older one with the same title. */
export function addSession(session: LibrarySession): SessionLibraryEdit {
  return ({ sessionLibrary }) => ({
    sessionLibrary: [
      { ...session, is_dirty: true },
      ...sessionLibrary.filter((other) => !isSameSession(other, session)),
    ],
  });
}

export function removeSession(id: string): SessionLibraryEdit {
  return ({ sessionLibrary, sessionLibraryDeletes }) => ({
    sessionLibrary: sessionLibrary.filter((session) => session.id !== id),
    sessionLibraryDeletes: sessionLibraryDeletes.includes(id)
      ? sessionLibraryDeletes
      : [...sessionLibraryDeletes, id],
  });
}

/**
 * The server has the session now. It keeps one for each title, so the session may have taken the
 * place and the id of an older one. A delete of that one must not hit it, but its own delete must.
 */
export function confirmCreate(id: string, item: LibrarySession): SessionLibraryEdit {
  return ({ sessionLibrary, sessionLibraryDeletes }) => {
    const others = sessionLibrary.filter((other) => other.id !== id && other.id !== item.id);
    const deletes = sessionLibraryDeletes.filter((other) => other !== id && other !== item.id);
    if (sessionLibraryDeletes.includes(id)) {
      return { sessionLibrary: others, sessionLibraryDeletes: [...deletes, item.id] };
    }
    // A newer one with the same title has replaced it here.
    if (!sessionLibrary.some((session) => session.id === id)) return {};
    return {
      sessionLibrary: [{ ...item, is_dirty: false }, ...others],
      sessionLibraryDeletes: deletes,
    };
  };
}

export function confirmDelete(id: string): SessionLibraryEdit {
  return ({ sessionLibraryDeletes }) => ({
    sessionLibraryDeletes: sessionLibraryDeletes.filter((other) => other !== id),
  });
}

/** The server's list, below what it has not taken yet and without what it has yet to delete. */
export function refreshFrom(
  items: readonly LibrarySession[],
  { sessionLibrary, sessionLibraryDeletes }: SessionLibraryLists,
): SessionLibraryLists {
  const unsent = sessionLibrary.filter((session) => session.is_dirty);
  const confirmed = items.filter(
    (item) =>
      !sessionLibraryDeletes.includes(item.id) &&
      !unsent.some((session) => isSameSession(session, item)),
  );
  return {
    sessionLibrary: [...unsent, ...confirmed.map((item) => ({ ...item, is_dirty: false }))],
    sessionLibraryDeletes,
  };
}

function isSameSession(a: LibrarySession, b: LibrarySession): boolean {
  const title = (session: LibrarySession) => (session.title ?? '').trim().toLowerCase();
  return a.session_type === b.session_type && title(a) === title(b);
}
