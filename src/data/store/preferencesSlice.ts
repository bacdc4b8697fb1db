import type { SliceCreator } from './slice';

export const signedOutPreferences = {
  showSquadAttention: false,
  collapsedSections: {} as Record<string, boolean>,
};

export interface PreferencesSlice {
  /** The home screen lists athletes who need attention. */
  showSquadAttention: boolean;
  /** By section id; true is folded away, and a section without an entry has its own default. */
  collapsedSections: Record<string, boolean>;
  setShowSquadAttention: (isShown: boolean) => void;
  setSectionCollapsed: (sectionId: string, isCollapsed: boolean) => void;
  setCollapsedSections: (sections: Record<string, boolean>) => void;
}

export const createPreferencesSlice: SliceCreator<PreferencesSlice> = (set) => ({
  ...signedOutPreferences,
  setShowSquadAttention: (showSquadAttention) => set({ showSquadAttention }),
  setSectionCollapsed: (sectionId, isCollapsed) =>
    set((state) => ({
      collapsedSections: { ...state.collapsedSections, [sectionId]: isCollapsed },
    })),
  setCollapsedSections: (collapsedSections) => set({ collapsedSections }),
});
