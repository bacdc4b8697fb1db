import { i18n } from '@/i18n';
import { API_URL } from '../apiSettings';
import { isJsonObject } from '../jsonObject';
import { sessionHeaders } from '../requestHeaders';
import { answerOf, download, refusalOf } from './download';
import {
  type DocumentResult,
  refused,
  runExport,
  shareDownload,
  toFileName,
} from './shareDownload';

/** The figures as the statistics screen shows them; accuracies are percent. */
export interface ShootingStatsExport {
  athleteId: string;
  athleteName: string;
  /** The screen's key for it. */
  period: string;
  stats: {
    overallAccuracy: number;
    totalSessions: number;
    totalShots: number;
    totalHits: number;
    proneAccuracy?: number;
    standingAccuracy?: number;
    trainingAccuracy?: number;
    zeroingAccuracy?: number;
    raceAccuracy?: number;
    shotPositionStats?: { position: number; total: number; hits: number; accuracy: number }[];
  };
  sessionIds: string[];
}

/** The server writes the document first and then tells where it lies. Never fails. */
export function exportShootingStatsPdf(figures: ShootingStatsExport): Promise<DocumentResult> {
  return runExport('[pdfService] Shooting stats export error:', async (token) => {
    const answer = await download(`${API_URL}/shooting-stats/export-pdf`, {
      method: 'POST',
      headers: { ...sessionHeaders(token), 'Content-Type': 'application/json' },
      body: JSON.stringify(figures),
    });
    if (answer.status < 200 || answer.status > 299) {
      return refused(refusalOf(answer, i18n.t('export.failed')).message);
    }
    const data = answerOf(answer)?.data;
    const url = isJsonObject(data) && data.url;
    if (typeof url !== 'string' || !url) return refused(i18n.t('export.noDownloadUrl'));

    // The link alone opens the document, wherever it lies; the token is for the API only.
    const type = 'application/pdf';
    const pdf = await download(url, { headers: { Accept: type } });
    const name = `shooting_stats_${toFileName(figures.athleteName)}_${figures.period}.pdf`;
    return shareDownload(pdf, { name, type }, { 404: i18n.t('export.linkExpired') });
  });
}
