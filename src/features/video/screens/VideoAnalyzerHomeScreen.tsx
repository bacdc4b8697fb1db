import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { ScreenRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { FLOATING_BUTTON_CLEARANCE, FloatingButton } from '@/ui/components/FloatingButton';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useReloadGuard } from '@/ui/hooks/useReloadGuard';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { CameraIcon } from '@/ui/icons/deviceIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { takeUpRecordings } from '../capture/takeUpRecordings';
import { initVideoAnalyzerNative } from '../engine/bootstrap';
import type { AnalyzerMode, VideoProject } from '../model/videoProject';
import { askToDeleteProject, draftProject } from './commands';
import { RenamePrompt } from './RenamePrompt';
import { SwipeableVideoRow } from './SwipeableVideoRow';

const screenOf = { single: 'VideoAnalyze', compare: 'VideoCompare' } as const;

/** The analyses on this device, and the ways to new ones. */
export function VideoAnalyzerHomeScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const projects = useStore((state) => state.videoProjects);
  const isLoaded = useStore((state) => state.areVideoProjectsLoaded);
  const [renamed, setRenamed] = useState<VideoProject | null>(null);
  useLoadedProjects();
  // Also for the analyses that open above this screen.
  useReloadGuard(useStore((state) => state.videoSave === 'failed'));

  const open = useSteadyHandler(({ id, mode }: VideoProject) =>
    navigation.navigate(screenOf[mode], { projectId: id }),
  );
  const remove = useSteadyHandler((project: VideoProject) => void askToDeleteProject(project));
  const begin = (mode: AnalyzerMode) => () => {
    const draft = draftProject(mode);
    navigation.navigate(screenOf[mode], { projectId: draft.id, draft });
  };
  const record = () => {
    const draft = draftProject('single');
    navigation.navigate('VideoCapture', {
      origin: 'home',
      projectId: draft.id,
      slotIndex: 0,
      draft,
    });
  };

  return (
    <ScreenFrame
      needsNoRecords
      title={t('videoAnalyzer.title')}
      subtitle={t('videoAnalyzer.subtitle')}
      onBack={navigation.goBack}
    >
      <RefreshableList
        data={inSections(projects)}
        keyExtractor={(item) => (typeof item === 'string' ? item : item.id)}
        renderItem={({ item }) =>
          typeof item === 'string' ? (
            <Text role="heading" aria-level={2} style={styles.section}>
              {t(`videoAnalyzer.${item}`)}
            </Text>
          ) : (
            <SwipeableVideoRow
              project={item}
              onOpen={open}
              onRename={setRenamed}
              onDelete={remove}
            />
          )
        }
        ListHeaderComponent={
          <ButtonRow>
            <ActionButton
              label={t('videoAnalyzer.newSingle')}
              disabled={!isLoaded}
              onPress={begin('single')}
            />
            <ActionButton
              look="choice"
              label={t('videoAnalyzer.newComparison')}
              disabled={!isLoaded}
              onPress={begin('compare')}
            />
          </ButtonRow>
        }
        ListEmptyComponent={
          isLoaded ? (
            <Text style={styles.empty}>
              {`${t('videoAnalyzer.empty')}\n\n${t('videoAnalyzer.staysOnDevice')}`}
            </Text>
          ) : undefined
        }
        contentContainerStyle={styles.list}
      />
      {isLoaded && (
        <FloatingButton
          isLabelShown
          Icon={CameraIcon}
          label={t('videoAnalyzer.record')}
          onPress={record}
        />
      )}
      {renamed && (
        <RenamePrompt
          name={renamed.name}
          onSave={(name) => useStore.getState().updateVideoProject(renamed.id, { name })}
          onClose={() => setRenamed(null)}
        />
      )}
    </ScreenFrame>
  );
}

const isEmpty = (project?: VideoProject) => project?.slots.length === 0;

/** Reads the file, and drops the analyses that never got a clip. */
function useLoadedProjects(): void {
  useEffect(() => {
    initVideoAnalyzerNative();
    let isGone = false;
    const load = async () => {
      const { hydrateVideoProjects, getVideoProjectById, deleteVideoProject } = useStore.getState();
      await hydrateVideoProjects();
      const withoutClip = useStore.getState().videoProjects.filter(isEmpty);
      // Such a recording may be what one of them still waits for.
      await takeUpRecordings();
      if (isGone) return;
      for (const { id } of withoutClip) {
        if (isEmpty(getVideoProjectById(id))) deleteVideoProject(id);
      }
    };
    void load();
    return () => {
      isGone = true;
    };
  }, []);
}

type Section = 'sectionAnalyses' | 'sectionComparisons';

function inSections(projects: VideoProject[]): (Section | VideoProject)[] {
  const comparisons = projects.filter(({ mode }) => mode === 'compare');
  const analyses = projects.filter(({ mode }) => mode !== 'compare');
  return [
    ...(analyses.length > 0 ? ['sectionAnalyses' as const, ...analyses] : []),
    ...(comparisons.length > 0 ? ['sectionComparisons' as const, ...comparisons] : []),
  ];
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    list: { paddingBottom: FLOATING_BUTTON_CLEARANCE },
    empty: {
      padding: spacing.xl,
      ...typography.body,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    section: {
      ...typography.label,
      marginTop: spacing.lg,
      marginBottom: spacing.sm,
      color: colors.textSecondary,
    },
  }),
);
