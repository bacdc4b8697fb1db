import { useNavigation } from '@react-navigation/native';
import IconDots from '@tabler/icons-react-native/IconDots';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, View } from 'react-native';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { haptics } from '@/ui/haptics';
import { EditIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';
import type { GuideKind } from '../capture/guideSegments';
import { FilmActions } from '../export/FilmCard';
import { FilmProgress } from '../export/FilmProgress';
import { retimeComparison } from '../model/slotIdentity';
import type { NormPoint, VideoProject, VideoSlot } from '../model/videoProject';
import { CompareOptionsModal } from '../options/CompareOptionsModal';
import { TextPrompt } from '../screens/TextPrompt';
import { DualViewerLayout } from '../viewer/DualViewerLayout';
import type { FrameViewerProps } from '../viewer/FrameViewer';
import { ClipPanel } from './ClipPanel';
import { CompareControls } from './CompareControls';
import { EditBar } from './EditBar';
import { FramePair } from './FramePair';
import { OverlaidClips } from './OverlaidClips';
import { type ComparisonEdits, useComparison } from './useComparison';
import { useComparisonExport } from './useComparisonExport';

interface Props extends ComparisonEdits {
  project: VideoProject;
  /** These three are for the slot with that index. */
  onImport: (index: number) => void;
  onChooseAnalysis: (index: number) => void;
  onRecord: (index: number) => void;
  onRename: () => void;
  onDelete: () => void;
}

const LEAST_HEIGHT = 380;

export function Comparison({ project, onChange, onChangeSlot, ...on }: Props) {
  const { t } = useTranslation();
  const { isLandscape } = useResponsive();
  const { goBack } = useNavigation();
  const [slotA, slotB] = project.slots;
  const comparison = useComparison(project, { onChange, onChangeSlot });
  const { clips, areBoth, isOverlay, edited, editIndex } = comparison;
  const [guide, setGuide] = useState<GuideKind>('none');
  const [labelPoint, setLabelPoint] = useState<NormPoint | null>(null);
  const [height, setHeight] = useState(0);
  const [areOptionsOpen, setAreOptionsOpen] = useState(false);
  const { written, start } = useComparisonExport(
    project,
    clips.some(({ isMissing }) => isMissing),
  );

  /** There the films take all of the height, and what is chosen less often comes below them. */
  const isLow = height < LEAST_HEIGHT;
  const whole = [styles.whole, isLow && { minHeight: height - spacing.md }];

  const { tool } = edited.editor;
  const isOtherDrawnOn = (index: number) => areBoth && editIndex !== index && tool !== 'none';
  const panel = (index: 0 | 1, viewer: Partial<FrameViewerProps> = {}) => (
    <ClipPanel
      label={t(index === 0 ? 'videoAnalyzer.runnerA' : 'videoAnalyzer.runnerB')}
      slot={project.slots[index]}
      clip={clips[index]}
      guide={guide}
      isEdited={editIndex === index}
      onRequestText={setLabelPoint}
      takeOver={
        isOtherDrawnOn(index) ? { tool, onBegin: () => comparison.editClip(index) } : undefined
      }
      onMark={() => comparison.mark(index)}
      onImport={() => on.onImport(index)}
      onChooseAnalysis={() => on.onChooseAnalysis(index)}
      onRecord={() => on.onRecord(index)}
      {...viewer}
    />
  );
  /** Both have the controls of the first one. */
  const pair = (a: VideoSlot, b: VideoSlot) =>
    panel(0, {
      controller: comparison.controllerA,
      arrangeFrame: (frame) => (
        <FramePair
          first={frame}
          second={panel(1, {
            showControls: false,
            livePlaybackOverride: comparison.isBPlaying,
            arrangeFrame: (alone) => alone,
          })}
          sizes={[a.video, b.video]}
        />
      ),
    });
  const controls = areBoth && tool === 'none' && <CompareControls {...comparison.view} />;

  return (
    <ScreenFrame
      needsNoRecords
      title={project.name}
      onBack={goBack}
      actions={
        <>
          <HeaderButton Icon={EditIcon} label={t('videoAnalyzer.rename')} onPress={on.onRename} />
          <HeaderButton
            Icon={IconDots}
            label={t('videoAnalyzer.clipOptions')}
            onPress={() => {
              haptics.selection();
              // Or an export would lack the line.
              comparison.commitDrafts();
              setAreOptionsOpen(true);
            }}
          />
        </>
      }
    >
      <View style={[styles.screen, isLandscape && styles.sideways]}>
        <ScrollView
          style={styles.films}
          contentContainerStyle={styles.column}
          onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
        >
          <FilmProgress written={written} />
          {written.film && !written.making && <FilmActions film={written.film} written={written} />}
          {!isLow && controls}
          {slotA && isOverlay ? (
            <View style={whole}>
              <OverlaidClips
                comparison={comparison}
                slotA={slotA}
                slotB={slotB}
                guide={guide}
                onRequestText={setLabelPoint}
              />
            </View>
          ) : slotA && slotB && comparison.isLinked ? (
            <View style={whole}>{pair(slotA, slotB)}</View>
          ) : (
            <DualViewerLayout first={panel(0)} second={panel(1)} />
          )}
          {isLow && controls}
        </ScrollView>
        {slotA && (
          <EditBar
            editor={edited.editor}
            time={edited.controller.time}
            clipIndex={areBoth && !isOverlay ? editIndex : undefined}
            onClipIndex={comparison.editClip}
          />
        )}
      </View>
      {labelPoint && (
        <TextPrompt
          title={t('videoAnalyzer.textPromptTitle')}
          placeholder={t('videoAnalyzer.textPromptPlaceholder')}
          saveLabel={t('videoAnalyzer.add')}
          onSave={(text) => edited.editor.commitText(labelPoint, edited.controller.time, text)}
          onClose={() => setLabelPoint(null)}
        />
      )}
      <CompareOptionsModal
        visible={areOptionsOpen}
        onClose={() => setAreOptionsOpen(false)}
        guide={guide}
        onGuideChange={setGuide}
        canExport={areBoth}
        onExport={() => void start()}
        onRename={on.onRename}
        onDelete={on.onDelete}
        videoA={slotA?.video}
        videoB={slotB?.video}
        onFrameRate={(index, fps) =>
          fps !== project.slots[index]?.video.fps &&
          onChange(({ slots }) => retimeComparison(slots, index, fps))
        }
      />
    </ScreenFrame>
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  sideways: { flexDirection: 'row' },
  films: { flex: 1 },
  column: { flexGrow: 1, gap: spacing.sm, padding: spacing.md, paddingTop: 0 },
  whole: { flexGrow: 1 },
});
