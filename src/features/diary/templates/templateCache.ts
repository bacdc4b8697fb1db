import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { sameSession } from '@/server/auth/sameSession';
import { logger } from '@/shared/logger';
import type { DiaryTemplate } from '../model/diaryTemplate';

/** The latest refresh or change: what was asked for before it is out of date. */
let latest = {};

/** Shows the templates that the device has kept, if there are any. Never fails. */
export async function hydrateDiaryTemplates(): Promise<DiaryTemplate[]> {
  const isSignedIn = sameSession();
  try {
    const templates = await storage.getDiaryTemplates();
    if (!isSignedIn()) return [];
    if (templates.length > 0) useStore.getState().setDiaryTemplates(templates);
    return templates;
  } catch (error) {
    logger.error('[DiaryTemplates] Failed to read cached templates', error);
    return [];
  }
}

/** Gives the templates as they are shown then. Fails with the server's refusal. */
export async function refreshDiaryTemplates(): Promise<DiaryTemplate[]> {
  const isSignedIn = sameSession();
  const refresh = {};
  latest = refresh;
  const templates = (await apiClient.getDiaryTemplates()).data ?? [];
  if (!isSignedIn() || latest !== refresh) return useStore.getState().diaryTemplates;
  useStore.getState().setDiaryTemplates(templates);
  await orLog('Failed to cache templates', storage.setDiaryTemplates(templates));
  return templates;
}

/** After a save: the server's copy. Never fails. */
export function cacheDiaryTemplate(template: DiaryTemplate): Promise<void> {
  latest = {};
  return orLog('Failed to cache template', storage.upsertDiaryTemplate(template));
}

/** After a delete. Never fails. */
export function removeCachedDiaryTemplate(templateId: string): Promise<void> {
  latest = {};
  return orLog('Failed to drop cached template', storage.removeDiaryTemplate(templateId));
}

/** The store has it already: a device that can't keep it is no reason to trouble anybody. */
async function orLog(failure: string, write: Promise<void>): Promise<void> {
  await write.catch((error) => logger.error(`[DiaryTemplates] ${failure}`, error));
}
