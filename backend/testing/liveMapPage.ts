import type { Server } from '../createServer';
import { password } from './signIn';

/** The browser of a venue: it keeps the cookie and follows to the page that each form leads to. */
export function openLiveMapPage(server: Server) {
  const address = `${server.url}/api/live-maps`;
  let cookie = '';

  async function load() {
    const answer = await fetch(address, { headers: { Cookie: cookie } });
    return answer.text();
  }

  async function send(fields: Record<string, string>) {
    const body = new FormData();
    for (const [name, text] of Object.entries(fields)) body.append(name, text);
    const headers = { Cookie: cookie };
    const answer = await fetch(address, { method: 'POST', body, headers, redirect: 'manual' });
    cookie = answer.headers.get('Set-Cookie')?.split(';')[0] ?? cookie;
    return answer.status === 303 ? load() : answer.text();
  }

  return {
    load,
    send,
    signIn: ({ email }: { email: string }) => send({ action: 'sign-in', email, password }),
    /** Gives the code that riders join with. */
    async start(eventId: string): Promise<string | undefined> {
      const page = await send({ action: 'start', event_id: eventId });
      return /ks:live:([0-9a-f]{32})/.exec(page)?.[1];
    },
  };
}
