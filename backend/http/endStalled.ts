import type { IncomingMessage } from 'node:http';

/** Milliseconds. */
export const stalls = { longest: 10_000 };

/** Phones stop in the middle of a body without a word: the account's other devices would go on waiting behind it. */
export function endStalled(request: IncomingMessage): void {
  let before = request.socket.bytesRead;
  const watch = setInterval(() => {
    const { bytesRead } = request.socket;
    if (request.complete) clearInterval(watch);
    else if (bytesRead === before) request.socket.destroy();
    before = bytesRead;
  }, stalls.longest).unref();
  request.once('close', () => clearInterval(watch));
}
