import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { confirm } from '@/shared/dialogs';
import { generateId } from '@/shared/ids';
import { haptics } from '@/ui/haptics';
import { releaseSafAccess } from '../library/pickedFiles';
import { losesWork, releasableSafUris } from '../model/slotIdentity';
import type { AnalyzerMode, VideoProject, VideoRef, VideoSlot } from '../model/videoProject';

/** Not stored: the screen that it is opened with does that with the first change. */
export function draftProject(mode: AnalyzerMode): VideoProject {
  const now = new Date().toISOString();
  const name = mode === 'compare' ? 'defaultCompareName' : 'defaultSingleName';
  return {
    id: generateId(),
    name: i18n.t(`videoAnalyzer.${name}`),
    mode,
    slots: [],
    createdAt: now,
    updatedAt: now,
  };
}

/** Whether the film may take the slot. Nothing stays of one that the user gives up. */
export async function askToReplaceClip(
  slot: VideoSlot | undefined,
  video: VideoRef,
): Promise<boolean> {
  if (!losesWork(slot, video)) return true;
  const { t } = i18n;
  haptics.warning();
  const isSure = await confirm({
    title: t('videoAnalyzer.otherVideoTitle'),
    message: t('videoAnalyzer.otherVideoMessage'),
    cancelText: t('videoAnalyzer.cancel'),
    confirmText: t('videoAnalyzer.otherVideoUse'),
    isDestructive: true,
  });
  if (!isSure) void releaseSafAccess(video.videoId);
  return isSure;
}

/** Whether the analysis is gone. */
export async function askToDeleteProject(project: VideoProject): Promise<boolean> {
  const { t } = i18n;
  haptics.warning();
  const isSure = await confirm({
    title: t('videoAnalyzer.deleteTitle'),
    message: t('videoAnalyzer.deleteMessage', { name: project.name }),
    cancelText: t('videoAnalyzer.cancel'),
    confirmText: t('videoAnalyzer.delete'),
    isDestructive: true,
  });
  if (!isSure) return false;
  const { videoProjects, getVideoProjectById, deleteVideoProject } = useStore.getState();
  const current = getVideoProjectById(project.id) ?? project;
  for (const uri of releasableSafUris(current, videoProjects)) void releaseSafAccess(uri);
  deleteVideoProject(project.id);
  return true;
}
