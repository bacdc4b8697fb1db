const ranks = { debug: 0, info: 1, warn: 2, error: 3 };
type Level = keyof typeof ranks;

const threshold: Level = 'warn';

function serialise(value: unknown): string {
  if (value === null || typeof value !== 'object') return String(value);
  try {
    if (value instanceof Error) {
      return JSON.stringify({ name: value.name, message: value.message, stack: value.stack });
    }
    return JSON.stringify(value);
  } catch {
    try {
      return String(value);
    } catch {
      return Object.prototype.toString.call(value);
    }
  }
}

function write(level: Level, values: unknown[]): void {
  if (ranks[level] < ranks[threshold]) return;
  const prefix = `[${new Date().toISOString()}] [${level.toUpperCase()}]`;
  const line = `${prefix} ${values.map(serialise).join(' ')}`;
  if (level === 'error') console.error(line);
  else if (level === 'warn') console.warn(line);
  else console.log(line);
}

/** Callers begin with their tag: `logger.warn('[SyncService] Retrying', error)`. */
export const logger = {
  debug: (...values: unknown[]) => write('debug', values),
  info: (...values: unknown[]) => write('info', values),
  warn: (...values: unknown[]) => write('warn', values),
  error: (...values: unknown[]) => write('error', values),
};
