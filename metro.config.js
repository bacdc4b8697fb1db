const { request } = require('node:http');
const { getDefaultConfig } = require('expo/metro-config');

const config = getDefaultConfig(__dirname);

/** While developing, Expo serves the page; the client asks its page's own address for the API. */
function forwardToBackend(incoming, outgoing) {
  const { method, url, headers } = incoming;
  const { BACKEND_PORT } = process.env;
  const forwarded = request(
    { host: '127.0.0.1', port: BACKEND_PORT, method, path: url, headers },
    (answer) => {
      outgoing.writeHead(answer.statusCode, answer.headers);
      answer.pipe(outgoing);
    },
  );
  forwarded.on('error', (error) => outgoing.writeHead(502).end(error.message));
  incoming.pipe(forwarded);
}

config.server.enhanceMiddleware = (serve) => (incoming, outgoing, next) =>
  incoming.url.startsWith('/api/')
    ? forwardToBackend(incoming, outgoing)
    : serve(incoming, outgoing, next);

// Zod brings its messages in fifty languages, and none of them is shown.
config.resolver.resolveRequest = (context, name, platform) =>
  /[\\/]zod[\\/]/.test(context.originModulePath) && /locales\/index\.c?js$/.test(name)
    ? { type: 'empty' }
    : context.resolveRequest(context, name, platform);

module.exports = config;
