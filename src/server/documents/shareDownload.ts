import { secureStorage } from '@/data/secure/secureStorage';
import { i18n } from '@/i18n';
import { shareFile } from '@/platform/shareFile';
import { logger } from '@/shared/logger';
import { withoutAccents } from '@/shared/search';
import { type Download, refusalOf } from './download';
import { downloadFailureMessage } from './downloadFailure';

export interface DocumentResult {
  success: boolean;
  /** For the user. */
  error?: string;
}

/** Does the work with the session's token. Whatever breaks on the way becomes a result. */
export async function runExport(
  logText: string,
  work: (token: string) => Promise<DocumentResult>,
): Promise<DocumentResult> {
  try {
    const token = await secureStorage.getToken();
    return token ? await work(token) : refused(i18n.t('export.notAuthenticated'));
  } catch (failure) {
    const { message, cause } = failure as Partial<Error>;
    logger.error(logText, message || 'Unknown error', cause);
    return refused(downloadFailureMessage(message || i18n.t('export.unknownError'), i18n.t));
  }
}

/** `refusals` has the texts for statuses that say more than the server's own message. */
export async function shareDownload(
  download: Download,
  { name, type }: { name: string; type: string },
  refusals: Record<number, string>,
  /** For a refusal without words. */
  otherwise = i18n.t('export.downloadFailed'),
): Promise<DocumentResult> {
  const { status, file } = download;
  if (status !== 200) {
    return refused(refusals[status] ?? refusalOf(download, otherwise).message);
  }
  if (file.length === 0) return refused(i18n.t('export.emptyFile'));
  await shareFile({ name, type, content: file });
  return { success: true };
}

export function refused(error: string): DocumentResult {
  return { success: false, error };
}

/** What is left of a name in a file's name: "Český pohár, č. 2" becomes "Cesky_pohar_c_2". */
export function toFileName(name: string): string {
  return withoutAccents(name)
    .replace(/[^a-zA-Z0-9\s]/g, '')
    .replace(/\s+/g, '_');
}
