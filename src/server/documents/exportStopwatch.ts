import {
  type ExportFormat,
  exportTypes,
  type TimedSession,
  toStopwatchExport,
} from '@/features/tools/stopwatch/model/stopwatchExport';
import { i18n } from '@/i18n';
import { API_URL } from '../apiSettings';
import { download } from './download';
import { type DocumentResult, runExport, shareDownload } from './shareDownload';

/** The laps as a document that the server writes. Never fails. */
export function exportStopwatch(
  session: TimedSession,
  format: ExportFormat,
): Promise<DocumentResult> {
  return runExport('[stopwatchExport] Error', async (token) => {
    const type = exportTypes[format];
    const name = `stopwatch_${new Date().toISOString().replace(/[:.]/g, '-')}.${format}`;
    const document = await download(`${API_URL}/stopwatch/export`, {
      method: 'POST',
      headers: {
        Authorization: `Bearer ${token}`,
        'Content-Type': 'application/json',
        Accept: type,
      },
      body: JSON.stringify(toStopwatchExport(session, format)),
    });
    const refusals = {
      401: i18n.t('export.sessionExpired'),
      422: i18n.t('export.invalidData'),
    };
    return shareDownload(document, { name, type }, refusals, i18n.t('export.failed'));
  });
}
