import { files } from './files';
import type { Http } from './http.types';

/**
 * The server that a page comes from answers the API too. So the client needs no setting, and on one's
 * own machine no certificate. A build that names a server keeps to that one.
 */
function addressOf(url: string): string {
  if (process.env.EXPO_PUBLIC_API_URL) return url;
  return url.replace(/^https:\/\/[^/]+/, location.origin);
}

/** The browser can't open the addresses of the app's own files. */
async function readableAddress(uri: string): Promise<string> {
  if (!uri.startsWith(files.documentsUri)) return uri;
  const content = await files.readBase64(uri.slice(files.documentsUri.length));
  return `data:;base64,${content}`;
}

/** Browsers hand a long text over to the network far more slowly than a blob of it. */
function withQuickBody(request?: RequestInit): RequestInit | undefined {
  const isLong = typeof request?.body === 'string' && request.body.length > 10_000;
  return isLong ? { ...request, body: new Blob([request.body as string]) } : request;
}

export const http: Http = {
  addressOf,
  send: (url, request) => fetch(addressOf(url), withQuickBody(request)),
  fileForm: async (field, { uri, type, name }) => {
    const content = await (await fetch(await readableAddress(uri))).blob();
    const form = new FormData();
    form.append(field, new File([content], name, { type }));
    return form;
  },
};
