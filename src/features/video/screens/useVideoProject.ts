import { useStore } from '@/data/store/useStore';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import type { VideoProject, VideoSlot } from '../model/videoProject';

type Edit = (project: VideoProject) => Partial<VideoProject>;

/**
 * An analysis as a screen shows it: the stored one, or a draft that its first change stores. Edits get the project
 * as it is at that moment, since the screen may not have drawn the one before yet.
 */
export function useVideoProject(projectId: string, draft?: VideoProject) {
  const stored = useStore((state) => state.getVideoProjectById(projectId));

  const change = useSteadyHandler((edit: Edit) => {
    const { getVideoProjectById, addVideoProject, updateVideoProject } = useStore.getState();
    const current = getVideoProjectById(projectId);
    if (current) updateVideoProject(projectId, edit(current));
    else if (draft) {
      addVideoProject({ ...draft, ...edit(draft), updatedAt: new Date().toISOString() });
    }
  });
  const changeSlot = useSteadyHandler((index: number, edit: (slot: VideoSlot) => VideoSlot) => {
    // A deleted analysis must not return when its screen closes.
    if (!useStore.getState().getVideoProjectById(projectId)?.slots[index]) return;
    change(({ slots }) => ({ slots: slots.map((slot, at) => (at === index ? edit(slot) : slot)) }));
  });
  return { project: stored ?? draft, isStored: stored !== undefined, change, changeSlot };
}
