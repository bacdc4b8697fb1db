import { File } from 'expo-file-system';
import type { Http } from './http.types';

export const http: Http = {
  addressOf: (url) => url,
  send: (url, request) => fetch(url, request),
  fileForm: async (field, { uri, type, name }) => {
    const content = new Uint8Array(await new File(uri).arrayBuffer());
    const form = new FormData();
    // This is what Expo's `fetch` takes for a file; the `{ uri }` of React Native's own it refuses.
    const part = { type, name, bytes: () => content };
    form.append(field, part as unknown as Blob);
    return form;
  },
};
