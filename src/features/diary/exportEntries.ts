import { shareFile } from '@/platform/shareFile';
import { apiClient } from '@/server/apiClient';

/** Hands the user a table of these entries; ends when the file is saved or shared. */
export async function exportEntries(athleteId: string, ids: readonly string[]): Promise<void> {
  const { data } = await apiClient.exportDiaryEntries(athleteId, ids);
  await shareFile({ name: data.filename, type: data.mime_type, content: data.content });
}
