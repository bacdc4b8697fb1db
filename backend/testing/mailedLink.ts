import { setTimeout as pause } from 'node:timers/promises';
import type { Server } from '../createServer';

interface OutboxMail {
  recipient: string;
  subject: string;
  text: string;
}

/** All that were written to this address, the newest first. */
export async function mailsTo(
  { outboxUrl }: Pick<Server, 'outboxUrl'>,
  recipient: string,
): Promise<OutboxMail[]> {
  const mails: OutboxMail[] = await (await fetch(outboxUrl!)).json();
  return mails.filter((mail) => mail.recipient === recipient);
}

/** The link of the newest mail to this address; some mails are on their way a little longer than the answer. */
export async function mailedLink(
  server: Pick<Server, 'outboxUrl'>,
  recipient: string,
  part = '',
): Promise<string> {
  for (let tries = 0; tries < 100; tries++) {
    const mails = await mailsTo(server, recipient);
    const links = mails.flatMap(({ text }) => text.match(/https?:\/\/\S+/) ?? []);
    const link = links.find((each) => each.includes(part));
    if (link) return link;
    await pause(20);
  }
  throw new Error(`No mail to ${recipient} with a link`);
}
