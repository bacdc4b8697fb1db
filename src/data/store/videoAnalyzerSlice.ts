import type { ExternalAnalysisState } from '@/features/video/model/externalAnalysis';
import type { VideoProject } from '@/features/video/model/videoProject';
import { appendRows, dropRow, patchRow } from '../rows';
import type { SliceCreator } from './slice';

/** It checks projects with Zod, which no start should have to load. */
const projectFile = () => import('@/features/video/model/videoProjectFile');

export const signedOutVideos = { videoProjects: [] as VideoProject[] };

/** The projects live in a file of their own on this device; every change here writes it. */
export interface VideoAnalyzerSlice {
  videoProjects: VideoProject[];
  externalAnalysis: ExternalAnalysisState | null;
  setVideoProjects: (projects: VideoProject[]) => void;
  addVideoProject: (project: VideoProject) => void;
  updateVideoProject: (id: string, patch: Partial<VideoProject>) => void;
  deleteVideoProject: (id: string) => void;
  hydrateVideoProjects: () => Promise<void>;
  setExternalAnalysis: (analysis: ExternalAnalysisState | null) => void;
  getVideoProjectById: (id: string) => VideoProject | undefined;
}

export const createVideoAnalyzerSlice: SliceCreator<VideoAnalyzerSlice> = (set, get) => {
  const edit = (change: (projects: VideoProject[]) => VideoProject[]) => {
    const videoProjects = change(get().videoProjects);
    set({ videoProjects });
    void projectFile().then(({ saveVideoProjects }) => saveVideoProjects(videoProjects));
  };
  return {
    ...signedOutVideos,
    externalAnalysis: null,
    setVideoProjects: (projects) => edit(() => projects),
    addVideoProject: (project) => edit((projects) => appendRows(projects, [project])),
    updateVideoProject: (id, patch) => edit((projects) => patchRow(projects, id, patch)),
    deleteVideoProject: (id) => edit((projects) => dropRow(projects, id)),
    hydrateVideoProjects: async () => {
      const shown = get().videoProjects;
      const { loadVideoProjects } = await projectFile();
      const videoProjects = await loadVideoProjects();
      // An edit made during the reading is newer than what was read.
      if (get().videoProjects === shown) set({ videoProjects });
    },
    setExternalAnalysis: (externalAnalysis) => set({ externalAnalysis }),
    getVideoProjectById: (id) => get().videoProjects.find((project) => project.id === id),
  };
};
