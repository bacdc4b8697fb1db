import type { Server } from '../createServer';

/** `callApi(server, 'POST /errors', report)`, with the headers that the app sends. */
export async function callApi(
  server: Server,
  route: string,
  body?: unknown,
  headers: Record<string, string> = {},
) {
  const [method, path] = route.split(' ');
  const answer = await fetch(`${server.url}/api${path}`, {
    method,
    headers: { 'Content-Type': 'application/json', Accept: 'application/json', ...headers },
    body: body === undefined ? undefined : JSON.stringify(body),
  });
  const text = await answer.text();
  return {
    status: answer.status,
    headers: answer.headers,
    body: text === '' ? null : JSON.parse(text),
  };
}
