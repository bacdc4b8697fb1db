import { http } from '@/platform/http';
import { type ApiError, errorFromBody } from '../apiError';
import { parseJsonObject } from '../jsonObject';

export const DOWNLOAD_CONNECTION_TIMEOUT_MS = 15_000;
export const DOWNLOAD_READ_TIMEOUT_MS = 60_000;

export interface Download {
  status: number;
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
    const reader = response.body?.getReader();
    const chunks: Uint8Array[] = [];
    for (;;) {
      waitAtMost(DOWNLOAD_READ_TIMEOUT_MS);
      const chunk = (await reader?.read())?.value;
      if (!chunk) return { status: response.status, file: join(chunks) };
      chunks.push(chunk);
    }
  } catch (cause) {
    // Every system and browser has words of its own for these.
    const message = transfer.signal.aborted ? 'Download timed out' : 'Network connection was lost';
    throw new Error(message, { cause });
  } finally {
    clearTimeout(timer);
  }
}

/** What the server has to say, where it sent no document. */
export const answerOf = ({ file }: Download) => parseJsonObject(new TextDecoder().decode(file));

/** Why the server sent no file, in its own words if it has any. */
export const refusalOf = (download: Download, otherwise: string): ApiError =>
  errorFromBody(download.status, answerOf(download), otherwise);

function join(chunks: Uint8Array[]): Uint8Array<ArrayBuffer> {
  const whole = new Uint8Array(chunks.reduce((length, chunk) => length + chunk.length, 0));
  let position = 0;
  for (const chunk of chunks) {
    whole.set(chunk, position);
    position += chunk.length;
  }
  return whole;
}
