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
import { putSlot, resolvePickedSlot } from '../model/slotIdentity';
import { askToDeleteProject, askToReplaceClip } from '../screens/commands';
import { RenamePrompt } from '../screens/RenamePrompt';
import { useVideoProject } from '../screens/useVideoProject';
import { AnalysisChooser } from './AnalysisChooser';
import { Comparison } from './Comparison';

/** Two clips, side by side or one over the other. Every change is stored at once. */
export function VideoCompareScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { projectId, draft } = useRoute<RouteProp<ScreenRoutes, 'VideoCompare'>>().params;
  const { project, change, changeSlot } = useVideoProject(projectId, draft);
  /** What is open, and the slot that it is for. */
  const [open, setOpen] = useState<'rename' | 'library' | 'analyses' | null>(null);
  const [slotIndex, setSlotIndex] = useState(0);
  const close = () => setOpen(null);

  if (!project) {
    return (
      <ScreenFrame
        needsNoRecords
        title={t('videoAnalyzer.compareTitle')}
        onBack={navigation.goBack}
      >
        <EmptyState title={t('videoAnalyzer.analysisNotFound')} />
      </ScreenFrame>
    );
  }
  const fill = (from: 'library' | 'analyses') => (index: number) => {
    setSlotIndex(index);
    setOpen(from);
  };
  return (
    <>
      <Comparison
        project={project}
        onChange={change}
        onChangeSlot={changeSlot}
        onImport={fill('library')}
        onChooseAnalysis={fill('analyses')}
        onRecord={(index) =>
          navigation.navigate('VideoCapture', { projectId, slotIndex: index, draft })
        }
        onRename={() => {
          haptics.selection();
          setOpen('rename');
        }}
        onDelete={async () => {
          if (await askToDeleteProject(project)) navigation.goBack();
        }}
      />
      <VideoLibraryPicker
        visible={open === 'library'}
        onClose={close}
        onSelect={async (video) => {
          if (!(await askToReplaceClip(project.slots[slotIndex], video))) return;
          change(({ slots }) =>
            putSlot(slots, slotIndex, resolvePickedSlot(slots[slotIndex], video)),
          );
        }}
      />
      {open === 'analyses' && (
        <AnalysisChooser
          onChoose={(slot) => change(({ slots }) => putSlot(slots, slotIndex, slot))}
          onClose={close}
        />
      )}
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
