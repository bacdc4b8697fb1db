export default async function globalTeardown() {
  const { server, postgres } = globalThis.postgresDesk;
  server.close();
  server.closeAllConnections();
  await (await postgres?.catch(() => null))?.stop();
}
