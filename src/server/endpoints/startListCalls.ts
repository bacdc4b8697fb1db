import type { ParsedStartList } from '@/features/events/startlist/model/startList';
import { http } from '@/platform/http';
import type { FileReference } from '@/platform/http.types';
import type { ApiRequests } from '../apiRequests';
import { isJsonObject } from '../jsonObject';
import { path } from './path';

type StartListReadError =
  | 'start_list_empty'
  | 'start_list_fetch_failed'
  | 'rate_limited'
  | 'not_found'
  | 'validation'
  | 'failed';

/** What a list broke once it breaks again. */
const options = { retryServerErrors: false };

const addressOf = (eventId: string) => path`/events/${eventId}/start-list/parse`;

export const startListCalls = (api: ApiRequests) => ({
  parseStartListPdf: async (eventId: string, { uri, name }: Omit<FileReference, 'type'>) => {
    const form = await http.fileForm('file', { uri, name, type: 'application/pdf' });
    const answer = await api.uploadFile<{ data: ParsedStartList }>(
      addressOf(eventId),
      form,
      0,
      options,
    );
    return answer.data;
  },
  parseStartListUrl: async (eventId: string, link: string) => {
    const body = { url: link.trim() };
    const answer = await api.post<{ data: ParsedStartList }>(addressOf(eventId), body, options);
    return answer.data;
  },
});

/** Why the server read no list. */
export function startListReadError(failure: unknown): StartListReadError {
  const { code, status, errors } = Object(failure) as Record<string, unknown>;
  if (code === 'start_list_empty' || code === 'start_list_fetch_failed') return code;
  if (status === 429) return 'rate_limited';
  if (status === 404) return 'not_found';
  return status === 422 && isJsonObject(errors) ? 'validation' : 'failed';
}
