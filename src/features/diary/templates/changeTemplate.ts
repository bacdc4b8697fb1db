import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { sameSession } from '@/server/auth/sameSession';
import type { DiaryTemplateContent } from '@/server/endpoints/diaryTemplateCalls';
import { syncManager } from '@/server/syncManager';
import { cacheDiaryTemplate, removeCachedDiaryTemplate } from './templateCache';

/**
 * On the server, and then here. A new one that is sent again under the same id stays one. Fails with the
 * server's refusal, like the other two.
 */
export async function saveDiaryTemplate(
  template: DiaryTemplateContent,
  isNew: boolean,
): Promise<void> {
  const isSignedIn = sameSession();
  const { data } = await (isNew
    ? apiClient.createDiaryTemplate(template)
    : apiClient.updateDiaryTemplate(template.id, template));
  if (!isSignedIn()) return;
  const { getTemplateById, addDiaryTemplate, updateDiaryTemplate } = useStore.getState();
  if (getTemplateById(data.id)) updateDiaryTemplate(data.id, data);
  else addDiaryTemplate(data);
  await cacheDiaryTemplate(data);
}

export async function deleteDiaryTemplate(templateId: string): Promise<void> {
  const isSignedIn = sameSession();
  await apiClient.deleteDiaryTemplate(templateId);
  if (!isSignedIn()) return;
  useStore.getState().deleteDiaryTemplate(templateId);
  await removeCachedDiaryTemplate(templateId);
}

/** Gives the number of days that became entries, and of those that were taken. */
export async function applyDiaryTemplate(
  templateId: string,
  athlete_id: string,
  start_date: string,
): Promise<{ created: number; skipped: number }> {
  // The server counts a day as free when it hasn't heard of the entry.
  if (await storage.hasPendingChanges()) await syncManager.forceSync();
  const { data } = await apiClient.applyDiaryTemplate(templateId, { athlete_id, start_date });
  await syncManager.forceSync();
  return data;
}
