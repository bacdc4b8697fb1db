import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { http } from '@/platform/http';
import { apiClient } from '@/server/apiClient';
import { API_URL } from '@/server/apiSettings';
import { syncManager } from '@/server/syncManager';

interface Request {
  /** "POST /sync" */
  call: string;
  body: Record<string, unknown>;
}

/** Stands in for the server in tests. */
export const server = {
  /** By call; a call that is not there gets an empty object. */
  answers: {} as Record<string, (request: Request) => unknown>,
  requests: [] as Request[],
  /** The calls so far that hold the text. */
  heard: (text = '') =>
    server.requests.map(({ call }) => call).filter((call) => call.includes(text)),
};

/** As the answer of a call. */
export class Refusal {
  constructor(
    readonly status: number,
    readonly body: object = {},
  ) {}
}

const nothingNew = () => ({
  synced_at: new Date().toISOString(),
  conflicts: [],
  server_changes: { athletes: [], shooting_sessions: [] },
});

http.send = async (url, { method, body }) => {
  const request: Request = {
    call: `${method ?? 'GET'} ${url.slice(API_URL.length)}`,
    body: typeof body === 'string' ? JSON.parse(body) : {},
  };
  server.requests.push(request);
  const answer = (await server.answers[request.call]?.(request)) ?? {};
  const { status, body: content } = answer instanceof Refusal ? answer : new Refusal(200, answer);
  return {
    ok: status < 300,
    status,
    headers: new Headers({ 'Content-Type': 'application/json' }),
    text: async () => JSON.stringify(content),
  } as Response;
};

/** The app as after a start, on the device as it is: empty at the beginning of each test. */
export async function startAnew(): Promise<void> {
  server.answers = { 'POST /sync': nothingNew };
  server.requests = [];
  syncManager.destroy();
  apiClient.setToken(null);
  appStore.setState(appStore.getInitialState(), true);
  await storage.forgetValues();
}
