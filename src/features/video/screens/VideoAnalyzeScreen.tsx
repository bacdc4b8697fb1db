import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { haptics } from '@/ui/haptics';
import { VideoLibraryPicker } from '../library/VideoLibraryPicker';
import { resolvePickedSlot } from '../model/slotIdentity';
import { askToDeleteProject, askToReplaceClip } from './commands';
import { FilmAnalysis } from './FilmAnalysis';
import { NoClip } from './NoClip';
import { RenamePrompt } from './RenamePrompt';
import { useVideoProject } from './useVideoProject';

/** One clip, frame by frame. Every change is stored at once. */
export function VideoAnalyzeScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { projectId, draft } = useRoute<RouteProp<ScreenRoutes, 'VideoAnalyze'>>().params;
  const { project, isStored, change, changeSlot } = useVideoProject(projectId, draft);
  const [open, setOpen] = useState<'library' | 'rename' | null>(null);
  const close = () => setOpen(null);

  if (!project) {
    return (
      <ScreenFrame
        needsNoRecords
        title={t('videoAnalyzer.analyzeTitle')}
        onBack={navigation.goBack}
      >
        <EmptyState title={t('videoAnalyzer.analysisNotFound')} />
      </ScreenFrame>
    );
  }
  const [slot] = project.slots;
  const rename = () => {
    haptics.selection();
    setOpen('rename');
  };
  const remove = async () => {
    if (await askToDeleteProject(project)) navigation.goBack();
  };
  const choose = () => setOpen('library');
  return (
    <>
      {slot ? (
        <FilmAnalysis
          project={project}
          slot={slot}
          isStored={isStored}
          onChange={(edit) => changeSlot(0, edit)}
          onRename={rename}
          onDelete={remove}
          onChooseClip={choose}
          onExport={(frameIndex, speed) =>
            navigation.navigate('VideoExport', { projectId, slotIndex: 0, frameIndex, speed })
          }
        />
      ) : (
        <NoClip
          title={project.name}
          onRename={rename}
          onImport={choose}
          onRecord={() => navigation.navigate('VideoCapture', { projectId, slotIndex: 0, draft })}
        />
      )}
      <VideoLibraryPicker
        visible={open === 'library'}
        onClose={close}
        onSelect={async (video) => {
          if (!(await askToReplaceClip(slot, video))) return;
          change(({ slots }) => ({ slots: [resolvePickedSlot(slots[0], video)] }));
        }}
      />
      {open === 'rename' && (
        <RenamePrompt
          name={project.name}
          onSave={(name) => change(() => ({ name }))}
          onClose={close}
        />
      )}
    </>
  );
}
