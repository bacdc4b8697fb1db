import { i18n } from '@/i18n';
import { toDateString } from '@/shared/days';
import { API_URL } from '../apiSettings';
import { path } from '../endpoints/path';
import { sessionHeaders } from '../requestHeaders';
import { download } from './download';
import { type DocumentResult, runExport, shareDownload, toFileName } from './shareDownload';

interface DownloadOptions {
  /** The user started the export. */
  exportMode?: boolean;
  /** Shown when the server has nothing to write about. */
  notFoundMessage?: string;
}

/** Fetches a document that the server writes, and hands it to the user. Never fails. */
export function downloadAndSharePdf(
  endpoint: string,
  name: string,
  { exportMode, notFoundMessage }: DownloadOptions = {},
): Promise<DocumentResult> {
  return runExport('[pdfService] Error:', async (token) => {
    const type = 'application/pdf';
    const headers = {
      ...sessionHeaders(token),
      Accept: type,
      ...(exportMode && { 'X-Export-Mode': 'true' }),
    };
    const refusals = {
      404: notFoundMessage ?? i18n.t('export.noSessions'),
      429: i18n.t('export.rateLimited'),
    };
    const pdf = await download(API_URL + endpoint, { headers });
    return shareDownload(pdf, { name, type }, refusals);
  });
}

/** One athlete's shooting in an event; the second id is that of the athlete's entry. */
export function exportEventAthletePdf(
  eventId: string,
  eventAthleteId: string,
  athleteName: string,
  options?: DownloadOptions,
): Promise<DocumentResult> {
  const address = path`/events/${eventId}/athletes/${eventAthleteId}/shooting-pdf`;
  return downloadAndSharePdf(address, datedName(athleteName, 'shootings'), options);
}

/** Everyone's shooting in an event. */
export function exportEventPdf(
  eventId: string,
  eventName: string,
  options?: DownloadOptions,
): Promise<DocumentResult> {
  const address = path`/events/${eventId}/shooting-pdf`;
  return downloadAndSharePdf(address, datedName(eventName, 'shootings'), options);
}

export function exportEventStartListPdf(
  eventId: string,
  eventName: string,
  options?: DownloadOptions,
): Promise<DocumentResult> {
  const address = path`/events/${eventId}/start-list-pdf`;
  return downloadAndSharePdf(address, datedName(eventName, 'start_list'), {
    notFoundMessage: i18n.t('export.noAthletes'),
    ...options,
  });
}

export function exportTrainingPlanPdf(
  planId: string,
  planName: string,
  options?: DownloadOptions,
): Promise<DocumentResult> {
  const address = path`/training-plans/${planId}/export-pdf`;
  return downloadAndSharePdf(address, datedName(planName, 'plan'), {
    notFoundMessage: i18n.t('export.downloadFailed'),
    ...options,
  });
}

function datedName(name: string, content: string): string {
  return `${toFileName(name)}_${content}_${toDateString(new Date())}.pdf`;
}
