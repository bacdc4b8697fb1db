import { http } from '@/platform/http';
import { errorFromBody } from '../apiError';
import { type JsonObject, parseJsonObject } from '../jsonObject';

export const DOWNLOAD_CONNECTION_TIMEOUT_MS = 15_000;
export const DOWNLOAD_READ_TIMEOUT_MS = 60_000;

export interface Download {
  status: number;
  /** What the server has to say, where it sent no file. */
  json: JsonObject | null;
  file: Uint8Array<ArrayBuffer>;
}

/** A large file may take its time on a weak network, as long as data keeps coming. */
export async function download(url: string, request: RequestInit): Promise<Download> {
  const transfer = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const waitAtMost = (ms: number) => {
    clearTimeout(timer);
    timer = setTimeout(() => transfer.abort(), ms);
  };
  try {
    // `fetch` doesn't tell when it is connected; after that the server still writes the document.
    waitAtMost(DOWNLOAD_CONNECTION_TIMEOUT_MS + DOWNLOAD_READ_TIMEOUT_MS);
    const response = await http.send(url, { ...request, signal: transfer.signal });
    const { status, headers, body } = response;
    waitAtMost(DOWNLOAD_READ_TIMEOUT_MS);
    if (headers.get('Content-Type')?.includes('application/json')) {
      return { status, json: parseJsonObject(await response.text()), file: new Uint8Array() };
    }
    const reader = body?.getReader();
    const chunks: Uint8Array[] = [];
    for (;;) {
      const chunk = (await reader?.read())?.value;
      if (!chunk) return { status, json: null, file: join(chunks) };
      chunks.push(chunk);
      waitAtMost(DOWNLOAD_READ_TIMEOUT_MS);
    }
  } catch (cause) {
    // Every system and browser has words of its own for these.
    const message = transfer.signal.aborted ? 'Download timed out' : 'Network connection was lost';
    throw new Error(message, { cause });
  } finally {
    clearTimeout(timer);
  }
}

/** Why the server sent no file, in its own words if it has any. */
export function refusalOf({ status, json }: Download, otherwise: string): string {
  return errorFromBody(status, json, otherwise).message;
}

function join(chunks: Uint8Array[]): Uint8Array<ArrayBuffer> {
  const whole = new Uint8Array(chunks.reduce((length, chunk) => length + chunk.length, 0));
  let position = 0;
  for (const chunk of chunks) {
    whole.set(chunk, position);
    position += chunk.length;
  }
  return whole;
}
