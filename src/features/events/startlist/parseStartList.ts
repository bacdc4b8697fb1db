import { apiClient } from '@/server/apiClient';

/** Reading by the server. */
export const parseStartListUrl = (eventId: string, link: string) =>
  apiClient.parseStartListUrl(eventId, link);

export const parseStartListPdf = (eventId: string, file: { uri: string; name: string }) =>
  apiClient.parseStartListPdf(eventId, file);
