/** @jest-environment node */
import { freshDatabase } from '../testing/freshDatabase';

const database = freshDatabase('SQLite');

test.each(['{"message": "\\u0000"', `${'['.repeat(200_000)}"\\u0000"${']'.repeat(200_000)}`])(
  'a body that can’t be read is refused, and the server goes on: %#',
  async (body) => {
    const { url } = await database.startServer();
    const headers = { 'Content-Type': 'application/json' };
    const answer = await fetch(`${url}/api/errors`, { method: 'POST', headers, body });
    expect(answer.status).toBe(400);
  },
);
