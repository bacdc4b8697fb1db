import { z } from 'zod';
import { keyValueStore } from '@/platform/keyValueStore';
import { logger } from '@/shared/logger';

const storedMap = z.record(z.string(), z.unknown()).catch({});

/** Small values by name, which belong to the device and not to an account. Neither call fails. */
export function deviceMap<Value>(key: string, schema: z.ZodType<Value>) {
  /** All values share one text, so a save waits for the one before it. */
  let lastSave: Promise<void> = Promise.resolve();

  async function readAll(): Promise<Record<string, unknown>> {
    try {
      return storedMap.parse(JSON.parse((await keyValueStore.getItem(key)) ?? '{}'));
    } catch (error) {
      logger.warn(`[deviceMap] Could not read ${key}:`, error);
      return {};
    }
  }

  async function write(name: string, value: Value): Promise<void> {
    try {
      const all = { ...(await readAll()), [name]: value };
      await keyValueStore.setItem(key, JSON.stringify(all));
    } catch (error) {
      logger.warn(`[deviceMap] Could not write ${key}:`, error);
    }
  }

  return {
    async get(name: string): Promise<Value | null> {
      await lastSave;
      return schema
        .nullable()
        .catch(null)
        .parse((await readAll())[name] ?? null);
    },
    set(name: string, value: Value): Promise<void> {
      lastSave = lastSave.then(() => write(name, value));
      return lastSave;
    },
  };
}
