/** @jest-environment node */
import { once } from 'node:events';
import { type AddressInfo, createServer, type Socket } from 'node:net';
import type { ServerOptions } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';

const mail = {
  to: 'anna@example.com',
  subject: 'Fast & <b>clean</b>',
  text: 'Confirm: https://example.com/verify?a=1&b="2.\nSee you at the range!',
};

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);

  test('without a mail server, the mails of one’s own machine can be read', async () => {
    const { outboxUrl, sendMail } = await database.startServer();
    await sendMail({ ...mail, subject: 'Earlier' });
    await new Promise((resolve) => setTimeout(resolve, 5));
    await sendMail(mail);

    expect(await (await fetch(outboxUrl!)).json()).toMatchObject([
      { recipient: mail.to, subject: mail.subject, text: mail.text },
      { subject: 'Earlier' },
    ]);

    const headers = { Accept: 'text/html', 'Accept-Language': 'de' };
    const page = await (await fetch(outboxUrl!, { headers })).text();
    expect(page).toContain('Postausgang');
    expect(page).toContain('Fast &#38; &#60;b&#62;clean');
    expect(page).toContain('<a href="https://example.com/verify?a=1&#38;b=">');
  });
});

const database = freshDatabase('SQLite');

test.each<Partial<ServerOptions>>([{ host: '0.0.0.0' }, { publicUrl: 'https://club.example' }])(
  'a server for others has no outbox: %j',
  async (options) => {
    const { url, outboxUrl, sendMail } = await database.startServer(options);
    expect(outboxUrl).toBeNull();
    expect((await fetch(`${url}/outbox`)).status).toBe(404);
    await expect(sendMail(mail)).rejects.toMatchObject({ status: 503 });
  },
);

test.each<{ reached: string; key?: string; headers?: Record<string, string> }>([
  // As through a proxy that says nothing of its callers.
  { reached: 'without its key', key: '' },
  { reached: 'with a wrong key', key: '?key=guess' },
  { reached: 'through a proxy', headers: { 'X-Forwarded-For': '198.51.100.1' } },
  { reached: 'by a foreign name', headers: { 'X-Forwarded-Host': 'elsewhere.example' } },
  {
    reached: 'by a name like an address',
    headers: { 'X-Forwarded-Host': '127.elsewhere.example' },
  },
])('the outbox is closed when reached $reached', async ({ key, headers }) => {
  const { outboxUrl } = await database.startServer({ trustedProxies: 'loopback' });
  const url = key === undefined ? outboxUrl! : outboxUrl!.replace(/\?.*/, key);
  expect((await fetch(url, { headers })).status).toBe(404);
});

/** Speaks just enough SMTP to take one mail. */
async function mailServer() {
  let received = '';
  const answers: [RegExp, string][] = [
    [/^(EHLO|MAIL|RCPT)/, '250 OK'],
    [/^DATA/, '354 Go on'],
    [/\r\n\.\r\n$/, '250 Taken'],
    [/^QUIT/, '221 Bye'],
  ];
  const server = createServer((socket: Socket) => {
    socket.write('220 Ready\r\n');
    socket.on('data', (data) => {
      received += data;
      const answer = answers.find(([command]) => command.test(String(data)));
      if (answer) socket.write(`${answer[1]}\r\n`);
    });
  });
  await once(server.listen(0, '127.0.0.1'), 'listening');
  const { port } = server.address() as AddressInfo;
  return { url: `smtp://127.0.0.1:${port}`, received: () => received, close: () => server.close() };
}

test('with a mail server, mails are sent and not kept', async () => {
  const smtp = await mailServer();
  const { outboxUrl, sendMail } = await database.startServer({ smtpUrl: smtp.url });
  await sendMail(mail);
  expect(smtp.received()).toContain('RCPT TO:<anna@example.com>');
  expect(smtp.received()).toContain('See you at the range!');
  expect(outboxUrl).toBeNull();

  smtp.close();
  await expect(sendMail(mail)).rejects.toMatchObject({ status: 503 });
});
