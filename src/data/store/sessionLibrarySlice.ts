import { storage } from '@/data/storage/storage';
import type { LibrarySession } from '@/features/plans/model/librarySession';
import { logger } from '@/shared/logger';
import { TaskChain } from '@/shared/taskChain';
import {
  addSession,
  confirmCreate,
  confirmDelete,
  refreshFrom,
  removeSession,
  type SessionLibraryEdit,
  type SessionLibraryLists,
} from './sessionLibraryLists';
import type { SliceCreator } from './slice';

export type NewLibraryItem = Pick<
  LibrarySession,
  'id' | 'session_type' | 'title' | 'duration_minutes' | 'intensity'
>;

/** The server's side, which start-up connects: the store lies below everything that can call it. */
export interface SessionLibraryServer {
  getSessionLibrary(): Promise<{ data?: LibrarySession[] | null }>;
  createSessionLibraryItem(item: NewLibraryItem): Promise<{ data: LibrarySession }>;
  deleteSessionLibraryItem(id: string): Promise<unknown>;
}

let server: SessionLibraryServer | null = null;

export function connectSessionLibrary(connected: SessionLibraryServer): void {
  server = connected;
}

export interface SessionLibrarySlice extends SessionLibraryLists {
  setSessionLibrary: (sessions: LibrarySession[]) => void;
  addLibrarySession: (session: LibrarySession) => void;
  removeLibrarySession: (id: string) => void;
  loadSessionLibrary: () => Promise<void>;
}

/** The user's reusable planned sessions: kept on the device, and sent to the server directly. */
export const createSessionLibrarySlice: SliceCreator<SessionLibrarySlice> = (set, get) => {
  /** Creates and deletes go out one by one, as they were made: none may overtake another. */
  const requests = new TaskChain();
  /** For each reading of the lists, here or from the server, what was edited since it began. */
  const editsSince = new Set<SessionLibraryEdit[]>();
  let written: Promise<unknown> = Promise.resolve();
  let ownerId: string | undefined;

  function replace(lists: Partial<SessionLibraryLists>): void {
    set(lists);
    const { sessionLibrary, sessionLibraryDeletes } = get();
    written = Promise.all([
      storage
        .setSessionLibrary(sessionLibrary)
        .catch((error) => logger.warn('[sessionLibrary] persist failed', error)),
      storage
        .setSessionLibraryDeletes(sessionLibraryDeletes)
        .catch((error) => logger.warn('[sessionLibrary] persist deletes failed', error)),
    ]);
  }

  function edit(change: SessionLibraryEdit): void {
    for (const edits of editsSince) edits.push(change);
    replace(change(get()));
  }

  /** What was edited during the reading is newer than what was read, and is repeated on it. */
  async function replaceWith(read: () => Promise<SessionLibraryLists>): Promise<void> {
    const isSameUser = sameUser();
    const edits: SessionLibraryEdit[] = [];
    editsSince.add(edits);
    try {
      let lists = await read();
      if (!isSameUser()) return;
      for (const change of edits) lists = { ...lists, ...change(lists) };
      replace(lists);
    } finally {
      editsSince.delete(edits);
    }
  }

  /** An answer that arrives after the user has changed belongs to nobody here. */
  function sameUser(): () => boolean {
    const userId = get().user?.id;
    return () => get().user?.id === userId;
  }

  /** Sends it unless that is no longer called for; false when the server can't be reached now. */
  function sendCreate(id: string, failure: string): Promise<boolean> {
    const isSameUser = sameUser();
    return requests.run(async () => {
      const session = get().sessionLibrary.find((each) => each.id === id && each.is_dirty);
      if (!session || !isSameUser()) return true;
      const { session_type, title, duration_minutes, intensity } = session;
      const item = { id, session_type, title, duration_minutes, intensity };
      try {
        const { data } = await connectedServer().createSessionLibraryItem(item);
        if (!isSameUser()) return true;
        edit(confirmCreate(id, data));
        // The user removed it meanwhile, by an id that the server may not know.
        if (get().sessionLibraryDeletes.includes(data.id)) void sendDelete(data.id, 'delete');
        return true;
      } catch (error) {
        logger.warn(`[sessionLibrary] ${failure}`, error);
        return isFinal(error);
      }
    });
  }

  /** As `sendCreate`. */
  function sendDelete(id: string, tag: 'delete' | 'pending delete'): Promise<boolean> {
    const isSameUser = sameUser();
    return requests.run(async () => {
      if (!get().sessionLibraryDeletes.includes(id) || !isSameUser()) return true;
      try {
        await connectedServer().deleteSessionLibraryItem(id);
      } catch (error) {
        if (!isFinal(error)) {
          const retry = tag === 'delete' ? 'delete failed, will retry' : 'pending delete failed';
          logger.warn(`[sessionLibrary] ${retry}`, error);
          return false;
        }
        logger.info(`[sessionLibrary] ${tag} refused as gone, tombstone dropped`, error);
      }
      if (isSameUser()) edit(confirmDelete(id));
      return true;
    });
  }

  return {
    sessionLibrary: [],
    sessionLibraryDeletes: [],
    setSessionLibrary: (sessionLibrary) => set({ sessionLibrary }),
    addLibrarySession: (session) => {
      edit(addSession(session));
      void sendCreate(session.id, 'create failed, kept locally');
    },
    removeLibrarySession: (id) => {
      edit(removeSession(id));
      void sendDelete(id, 'delete');
    },
    loadSessionLibrary: async () => {
      const isSameUser = sameUser();
      const userId = get().user?.id;
      // A sign-out leaves the lists here; the next user must neither see nor send them.
      if (userId !== ownerId) set({ sessionLibrary: [], sessionLibraryDeletes: [] });
      ownerId = userId;
      try {
        await replaceWith(async () => {
          await written;
          const [sessionLibrary, sessionLibraryDeletes] = await Promise.all([
            storage.getSessionLibrary(),
            storage.getSessionLibraryDeletes(),
          ]);
          return { sessionLibrary, sessionLibraryDeletes };
        });
      } catch (error) {
        logger.warn('[sessionLibrary] cache read failed', error);
      }
      for (const id of get().sessionLibraryDeletes) {
        if (!isSameUser() || !(await sendDelete(id, 'pending delete'))) return;
      }
      for (const { id } of get().sessionLibrary.filter((session) => session.is_dirty)) {
        if (!isSameUser() || !(await sendCreate(id, 'pending create failed'))) return;
      }
      if (!isSameUser()) return;
      try {
        await replaceWith(async () => {
          const lists = get();
          const { data } = await connectedServer().getSessionLibrary();
          return refreshFrom(data ?? [], lists);
        });
      } catch (error) {
        logger.warn('[sessionLibrary] load failed, keeping cache', error);
      }
    },
  };
};

function connectedServer(): SessionLibraryServer {
  if (!server) throw new Error('The session library has no server yet');
  return server;
}

/** The server has answered for good, and would say the same again. */
function isFinal(error: unknown): boolean {
  const status = (error as { status?: unknown } | null)?.status;
  // Refused for the time being: signed out, too slow, too old an app, too many requests.
  const passing = [401, 408, 426, 429];
  return typeof status === 'number' && status >= 400 && status < 500 && !passing.includes(status);
}
