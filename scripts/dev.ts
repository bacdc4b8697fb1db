import { provideReaders } from './readerFiles';
import { run } from './run';

/** The client and the server, each loaded anew when one of its files changes. */
const backendPort = process.env.PORT ?? '3080';

void run('tsx', ['watch', '--clear-screen=false', 'backend/main.ts'], {
  env: { PORT: backendPort },
});
provideReaders();
void run('expo', ['start', '--web'], { env: { BACKEND_PORT: backendPort, BROWSER: 'none' } });
