import { i18n } from '@/i18n';
import { toDateString } from '@/shared/days';
import { API_URL } from '../apiSettings';
import { sessionHeaders } from '../requestHeaders';
import { download } from './download';
import { type DocumentResult, runExport, shareDownload } from './shareDownload';

export const ICS_MIME_TYPE = 'text/calendar';
export const CSV_MIME_TYPE = 'text/csv';

/** All events that the user sees, for a phone's calendar. Never fails. */
export const exportEventsIcs = () =>
  downloadAndShareDocument('/events/ics', 'kestrova-events.ics', ICS_MIME_TYPE);

/** The same as a table. Never fails. */
export const exportEventsCsv = () =>
  downloadAndShareDocument(
    '/events/export-csv',
    `events_${toDateString(new Date())}.csv`,
    CSV_MIME_TYPE,
  );

/** Never fails. */
export function downloadAndShareDocument(
  endpoint: string,
  name: string,
  type: string,
): Promise<DocumentResult> {
  return runExport('[eventExportService] Export error:', async (token) => {
    const headers = { ...sessionHeaders(token), Accept: type, 'X-Export-Mode': 'true' };
    const file = await download(API_URL + endpoint, { headers });
    const notAllowed = i18n.t('common.accessDenied');
    const refusals = { 401: notAllowed, 403: notAllowed, 429: i18n.t('export.rateLimited') };
    return shareDownload(file, { name, type }, refusals);
  });
}
