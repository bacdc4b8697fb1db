import { spawn } from 'node:child_process';

interface Options {
  /** Show the output only when the command fails. */
  quiet?: boolean;
  env?: Record<string, string>;
}

let running = 0;
let end: (() => never) | undefined;

/**
 * Runs one of the project's tools; a failure ends the script with the tool's own exit code. What runs beside it
 * may finish first, so that nothing is left behind and the reason is told last.
 */
export function run(command: string, args: string[], options: Options = {}): Promise<void> {
  return new Promise((resolve) => {
    const child = spawn(command, args, {
      stdio: options.quiet ? ['ignore', 'pipe', 'pipe'] : 'inherit',
      shell: process.platform === 'win32',
      env: {
        ...process.env,
        EXPO_NO_TELEMETRY: '1',
        EXPO_OFFLINE: '1',
        EXPO_NO_TYPESCRIPT_SETUP: '1',
        ...options.env,
      },
    });
    running += 1;
    const output: Buffer[] = [];
    child.stdout?.on('data', (part) => output.push(part));
    child.stderr?.on('data', (part) => output.push(part));
    child.on('error', (error) => {
      console.error(`${command} did not start: ${error.message}`);
      process.exit(1);
    });
    child.on('exit', (code) => {
      running -= 1;
      if (code !== 0) {
        end ??= () => {
          process.stderr.write(Buffer.concat(output));
          console.error(`\n${command} ${args.join(' ')} failed`);
          process.exit(code ?? 1);
        };
      }
      if (!end) resolve();
      else if (running === 0) end();
    });
  });
}
