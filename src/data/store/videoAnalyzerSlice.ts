import type { ExternalAnalysisState } from '@/features/video/model/externalAnalysis';
import type { VideoProject } from '@/features/video/model/videoProject';
import type { VideoSave } from '@/features/video/model/videoProjectFile';
import { i18n } from '@/i18n';
import { tellFailure } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { appendRows, dropRow, patchRow } from '../rows';
import type { SliceCreator } from './slice';

/** It checks projects with Zod, which no start should have to load. */
const projectFile = () => import('@/features/video/model/videoProjectFile');

export const signedOutVideos = {
  videoProjects: [] as VideoProject[],
  areVideoProjectsLoaded: false,
  videoSave: 'saved' as VideoSave,
};

/** The projects live in a file of their own on this device; every change here writes it. */
export interface VideoAnalyzerSlice {
  videoProjects: VideoProject[];
  /** A project that is added before would take the place of all that the file holds. */
  areVideoProjectsLoaded: boolean;
  /** Unless it is 'saved', the store holds edits that the file lacks. */
  videoSave: VideoSave;
  externalAnalysis: ExternalAnalysisState | null;
  setVideoProjects: (projects: VideoProject[]) => void;
  addVideoProject: (project: VideoProject) => void;
  updateVideoProject: (id: string, patch: Partial<VideoProject>) => void;
  deleteVideoProject: (id: string) => void;
  hydrateVideoProjects: () => Promise<void>;
  /** Waits for the edits made until now, and tells whether the file has them. */
  areVideoProjectsSaved: () => Promise<boolean>;
  setExternalAnalysis: (analysis: ExternalAnalysisState | null) => void;
  getVideoProjectById: (id: string) => VideoProject | undefined;
}

/** Room comes from elsewhere, and whoever has drawn their last line makes no further edit. */
const RETRY_MS = 5000;

export const createVideoAnalyzerSlice: SliceCreator<VideoAnalyzerSlice> = (set, get) => {
  let retry: ReturnType<typeof setTimeout> | undefined;
  const save = async () => {
    clearTimeout(retry);
    const projects = get().videoProjects;
    const { saveVideoProjects } = await projectFile();
    const videoSave = await saveVideoProjects(projects);
    // A newer list has its own answer, and so has another user's.
    if (get().videoProjects !== projects) return;
    // Said once: whoever draws makes ten edits a minute.
    if (videoSave !== 'saved' && videoSave !== get().videoSave) {
      tellFailure(i18n.t('common.saveFailed'));
    }
    set({ videoSave });
    clearTimeout(retry);
    // What the file's own check refuses, it refuses until the next edit.
    if (videoSave === 'failed') retry = setTimeout(saveAgain, RETRY_MS);
  };
  let lastSave = Promise.resolve();
  const saveAgain = () => {
    // Another user may have signed in since.
    if (get().videoSave === 'failed') lastSave = save();
  };
  const edit = (change: (projects: VideoProject[]) => VideoProject[]) => {
    set({ videoProjects: change(get().videoProjects) });
    lastSave = save();
  };
  return {
    ...signedOutVideos,
    externalAnalysis: null,
    setVideoProjects: (projects) => edit(() => projects),
    addVideoProject: (project) => edit((projects) => appendRows(projects, [project])),
    updateVideoProject: (id, patch) => edit((projects) => patchRow(projects, id, patch)),
    deleteVideoProject: (id) => edit((projects) => dropRow(projects, id)),
    hydrateVideoProjects: async () => {
      // The file is older than what could not be saved.
      if (get().videoSave !== 'saved') return save();
      const shown = get().videoProjects;
      const { loadVideoProjects, deleteForgottenClips } = await projectFile();
      const videoProjects = await loadVideoProjects();
      // An edit made during the reading is newer than what was read.
      if (get().videoProjects === shown) set({ videoProjects });
      set({ areVideoProjectsLoaded: true });
      deleteForgottenClips().catch((error) =>
        logger.warn('[VideoStorage] Forgotten clips stay:', error),
      );
    },
    areVideoProjectsSaved: async () => {
      await lastSave;
      return get().videoSave === 'saved';
    },
    setExternalAnalysis: (externalAnalysis) => set({ externalAnalysis }),
    getVideoProjectById: (id) => get().videoProjects.find((project) => project.id === id),
  };
};
