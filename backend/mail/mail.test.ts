/** @jest-environment node */
import { once } from 'node:events';
import { type AddressInfo, createServer, type Socket } from 'node:net';
import { engines, freshDatabase } from '../testing/freshDatabase';

const mail = {
  to: 'anna@example.com',
  subject: 'Fast & <b>clean</b>',
  text: 'Confirm: https://example.com/verify?a=1&b="2.\nSee you at the range!',
};

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);

  test('without a mail server, the mails of one’s own machine can be read', async () => {
    const { url, sendMail } = await database.startServer();
    await sendMail({ ...mail, subject: 'Earlier' });
    await new Promise((resolve) => setTimeout(resolve, 5));
    await sendMail(mail);

    expect(await (await fetch(`${url}/outbox`)).json()).toMatchObject([
      { recipient: mail.to, subject: mail.subject, text: mail.text },
      { subject: 'Earlier' },
    ]);

    const headers = { Accept: 'text/html', 'Accept-Language': 'de' };
    const page = await (await fetch(`${url}/outbox`, { headers })).text();
    expect(page).toContain('Postausgang');
    expect(page).toContain('Fast &#38; &#60;b&#62;clean');
    expect(page).toContain('<a href="https://example.com/verify?a=1&#38;b=">');
  });
});

const database = freshDatabase('SQLite');

test.each<{ reached: string; host?: string; headers?: Record<string, string> }>([
  { reached: 'from the network', host: '0.0.0.0' },
  { reached: 'through a proxy', headers: { 'X-Forwarded-For': '198.51.100.1' } },
  { reached: 'by a foreign name', headers: { 'X-Forwarded-Host': 'elsewhere.example' } },
])('the outbox is closed when reached $reached', async ({ host, headers }) => {
  const { url } = await database.startServer(host ? { host } : {});
  expect((await fetch(`${url}/outbox`, { headers })).status).toBe(404);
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
  const { url, sendMail } = await database.startServer({ smtpUrl: smtp.url });
  await sendMail(mail);
  expect(smtp.received()).toContain('RCPT TO:<anna@example.com>');
  expect(smtp.received()).toContain('See you at the range!');
  expect((await fetch(`${url}/outbox`)).status).toBe(404);

  smtp.close();
  await expect(sendMail(mail)).rejects.toMatchObject({ status: 503 });
});

test('a server for others without a mail server says that it can’t send', async () => {
  const { sendMail } = await database.startServer({ host: '0.0.0.0' });
  await expect(sendMail(mail)).rejects.toMatchObject({ status: 503 });
});
