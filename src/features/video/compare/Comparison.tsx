import { useNavigation } from '@react-navigation/native';
import IconDots from '@tabler/icons-react-native/IconDots';
import { type ReactElement, useState } from 'react';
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
import { retimeComparison, withAlignment } from '../model/slotIdentity';
import type { NormPoint, VideoProject, VideoSlot } from '../model/videoProject';
import { CompareOptionsModal } from '../options/CompareOptionsModal';
import { TextPrompt } from '../screens/TextPrompt';
import { DualViewerLayout } from '../viewer/DualViewerLayout';
import type { FrameViewerProps } from '../viewer/FrameViewer';
import { ClipGhost } from './ClipGhost';
import { ClipPanel } from './ClipPanel';
import { ClipViewer } from './ClipViewer';
import { CompareControls, type CompareLayout } from './CompareControls';
import { EditBar } from './EditBar';
import { FramePair } from './FramePair';
import { linkedController } from './linkedController';
import { useClip } from './useClip';
import { useComparisonExport } from './useComparisonExport';

interface Props {
  project: VideoProject;
  onChange: (edit: (project: VideoProject) => Partial<VideoProject>) => void;
  onChangeSlot: (index: number, edit: (slot: VideoSlot) => VideoSlot) => void;
  /** These three are for the slot with that index. */
  onImport: (index: number) => void;
  onChooseAnalysis: (index: number) => void;
  onRecord: (index: number) => void;
  onRename: () => void;
  onDelete: () => void;
}

const LEAST_HEIGHT = 380;
const alone = (frame: ReactElement) => frame;

export function Comparison({ project, onChange, onChangeSlot, ...on }: Props) {
  const { t } = useTranslation();
  const { isLandscape } = useResponsive();
  const { goBack } = useNavigation();
  const [slotA, slotB] = project.slots;
  const [layout, setLayout] = useState<CompareLayout>('split');
  const [isLinkedInSplit, setIsLinkedInSplit] = useState(true);
  const [blend, setBlend] = useState(0.5);
  const [guide, setGuide] = useState<GuideKind>('none');
  const [chosenEdit, setChosenEdit] = useState(0);
  const [labelPoint, setLabelPoint] = useState<NormPoint | null>(null);
  const [height, setHeight] = useState(0);
  const [areOptionsOpen, setAreOptionsOpen] = useState(false);

  /** There the films take all of the height, and what is chosen less often comes below them. */
  const isLow = height < LEAST_HEIGHT;
  const whole = [styles.whole, isLow && { minHeight: height - spacing.md }];

  const clips = [
    useClip(slotA, (edit) => onChangeSlot(0, edit)),
    useClip(slotB, (edit) => onChangeSlot(1, edit)),
  ] as const;
  const [clipA, clipB] = clips;
  const areBoth = slotA !== undefined && slotB !== undefined;
  const isOverlay = layout === 'overlay' && slotA !== undefined;
  const isLinked = isOverlay || isLinkedInSplit;
  const editIndex = !isOverlay && areBoth ? chosenEdit : 0;
  const edited = clips[editIndex]!;
  const { written, start } = useComparisonExport(project, clipA.isMissing || clipB.isMissing);

  const controllerA =
    isLinked && areBoth
      ? linkedController(clipA.controller, clipB.controller, slotA, slotB)
      : clipA.controller;
  // It stands on its first or last frame while clip A is where it has nothing beside it.
  const { index: frameB, range: rangeB } = clipB.controller;
  const isBPlaying = clipA.isPlaying && frameB > rangeB.start && frameB < rangeB.end;

  /** The frame that a clip shows is the moment by which both are aligned. */
  const mark = (index: number) => {
    haptics.rigid();
    const referenceFrame = clips[index]!.controller.index;
    onChange(({ slots }) =>
      withAlignment(slots.map((slot, at) => (at === index ? { ...slot, referenceFrame } : slot))),
    );
  };
  const panel = (index: 0 | 1, viewer: Partial<FrameViewerProps> = {}) => (
    <ClipPanel
      label={t(index === 0 ? 'videoAnalyzer.runnerA' : 'videoAnalyzer.runnerB')}
      slot={project.slots[index]}
      clip={clips[index]}
      guide={guide}
      isEdited={editIndex === index}
      onRequestText={setLabelPoint}
      onMark={() => mark(index)}
      onImport={() => on.onImport(index)}
      onChooseAnalysis={() => on.onChooseAnalysis(index)}
      onRecord={() => on.onRecord(index)}
      {...viewer}
    />
  );
  /** Both have the controls of the first one. */
  const pair = (a: VideoSlot, b: VideoSlot) =>
    panel(0, {
      controller: controllerA,
      arrangeFrame: (frame) => (
        <FramePair
          first={frame}
          second={panel(1, {
            showControls: false,
            livePlaybackOverride: isBPlaying,
            arrangeFrame: alone,
          })}
          sizes={[a.video, b.video]}
        />
      ),
    });
  const controls = areBoth && edited.editor.tool === 'none' && (
    <CompareControls
      layout={layout}
      onLayout={setLayout}
      isLinked={isLinkedInSplit}
      onLinked={setIsLinkedInSplit}
      blend={blend}
      onBlend={setBlend}
    />
  );
  const editBar = slotA && (
    <EditBar
      editor={edited.editor}
      time={edited.controller.time}
      clipIndex={areBoth && !isOverlay ? editIndex : undefined}
      onClipIndex={(index) => {
        if (index === editIndex) return;
        const { editor, controller } = edited;
        editor.commitDraft(controller.time);
        // The tool goes along: a clip that nobody draws on has none.
        clips[index]!.editor.setTool(editor.tool);
        editor.setTool('none');
        setChosenEdit(index);
      }}
    />
  );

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
              for (const { editor, controller } of clips) editor.commitDraft(controller.time);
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
          {isOverlay ? (
            <View style={whole}>
              <ClipViewer
                video={slotA.video}
                clip={clipA}
                controller={controllerA}
                arrangeFrame={alone}
                label={t('videoAnalyzer.overlayLabel')}
                guide={guide}
                isEdited
                onRequestText={setLabelPoint}
                ghostOpacity={blend}
                renderGhost={
                  slotB && !clipB.isMissing
                    ? (size) => (
                        <ClipGhost
                          video={slotB.video}
                          clip={clipB}
                          isPlaying={isBPlaying}
                          {...size}
                        />
                      )
                    : undefined
                }
              />
            </View>
          ) : areBoth && isLinked ? (
            <View style={whole}>{pair(slotA, slotB)}</View>
          ) : (
            <DualViewerLayout first={panel(0)} second={panel(1)} />
          )}
          {isLow && controls}
        </ScrollView>
        {editBar}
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
