import { createServer } from './createServer';
import { readSettings } from './settings';

async function main() {
  const settings = readSettings(process.env);
  const server = await createServer(settings);
  console.log(`Kestrova runs at ${server.url}`);
  if (server.outboxUrl) console.log(`Its e-mails are kept at ${server.outboxUrl}`);
  else if (!settings.smtpUrl) {
    console.warn('No e-mail will leave it, and nobody can confirm an address: set SMTP_URL');
  }

  const stop = async () => {
    // A caller that never finishes its request must not hold the server.
    setTimeout(() => process.exit(1), 10_000).unref();
    await server.close();
  };
  process.once('SIGINT', stop);
  process.once('SIGTERM', stop);
}

main().catch((error: NodeJS.ErrnoException) => {
  // Node leaves the message empty when it tried several addresses of a name.
  console.error(`The server did not start: ${error.message || error.code}`);
  process.exit(1);
});
