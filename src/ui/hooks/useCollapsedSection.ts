import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { logger } from '@/shared/logger';
import { haptics } from '@/ui/haptics';

/** Whether a section is folded away, and how to change it. The device remembers it by the id. */
export function useCollapsedSection(sectionId: string, defaultCollapsed = false) {
  const isCollapsed = useStore((state) => state.collapsedSections[sectionId] ?? defaultCollapsed);
  const toggle = async () => {
    haptics.light();
    useStore.getState().setSectionCollapsed(sectionId, !isCollapsed);
    try {
      await storage.setCollapsedSections(useStore.getState().collapsedSections);
    } catch (error) {
      logger.warn('[CollapsibleSection] Failed to persist:', error);
    }
  };
  return { isCollapsed, toggle };
}
