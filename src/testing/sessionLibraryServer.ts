import { connectSessionLibrary, type SessionLibraryServer } from '@/data/store/sessionLibrarySlice';
import type { LibrarySession } from '@/features/plans/model/librarySession';

export interface Request {
  name: string;
  /** The server does its work; the answer is still on its way. */
  arrive: () => void;
  answer: () => void;
  /** Without a status nothing comes back at all. */
  fail: (status?: number) => void;
}

const titleKey = ({ session_type, title }: Pick<LibrarySession, 'session_type' | 'title'>) =>
  `${session_type} ${title.trim().toLowerCase()}`;

/** Keeps one session for each title, as the real server does. Requests wait for the test. */
export function startServer(stored: LibrarySession[] = []) {
  let items = stored;
  const waiting: Request[] = [];
  const log: string[] = [];

  function receive<Answer>(name: string, work: () => Answer): Promise<Answer> {
    log.push(name);
    return new Promise((resolve, reject) => {
      let reply: (() => void) | null = null;
      const arrive = () => {
        if (reply) return;
        try {
          const answer = work();
          reply = () => resolve(answer);
        } catch (error) {
          reply = () => reject(error);
        }
      };
      const done = (end: () => void) => {
        waiting.splice(waiting.indexOf(request), 1);
        end();
      };
      const request: Request = {
        name,
        arrive,
        answer: () => {
          arrive();
          done(reply!);
        },
        fail: (status) => done(() => reject({ message: 'failed', status })),
      };
      waiting.push(request);
    });
  }

  const connected: SessionLibraryServer = {
    getSessionLibrary: () => receive('list', () => ({ data: items })),
    createSessionLibraryItem: (item) =>
      receive(`create ${item.id}`, () => {
        const key = titleKey(item);
        const same = items.find((other) => titleKey(other) === key || other.id === item.id);
        const data = { ...item, id: same?.id ?? item.id };
        items = [data, ...items.filter((other) => other !== same)];
        return { data };
      }),
    deleteSessionLibraryItem: (id) =>
      receive(`delete ${id}`, () => {
        if (!items.some((item) => item.id === id)) throw { message: 'not found', status: 404 };
        items = items.filter((item) => item.id !== id);
      }),
  };
  connectSessionLibrary(connected);
  return { waiting, log, items: () => items };
}

export const settle = () => new Promise((resolve) => setTimeout(resolve));

export async function answerAll({ waiting }: ReturnType<typeof startServer>): Promise<void> {
  await settle();
  while (waiting.length > 0) {
    waiting[0]!.answer();
    await settle();
  }
}
