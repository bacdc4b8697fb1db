import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { haptics } from '@/ui/haptics';
import { useResponsive } from '@/ui/responsive';
import { AnnotationCanvas } from '../annotations/AnnotationCanvas';
import { AnnotationEditorLayer } from '../annotations/AnnotationEditorLayer';
import { AnnotationToolbar } from '../annotations/AnnotationToolbar';
import { askToClear } from '../annotations/askToClear';
import { GuideOverlay } from '../capture/GuideOverlay';
import type { GuideKind } from '../capture/guideSegments';
import { useExternalAnalysisSpike } from '../external/useExternalAnalysisSpike';
import { retimeSlot } from '../model/slotIdentity';
import type { NormPoint, VideoProject, VideoSlot } from '../model/videoProject';
import { ClipOptionsModal } from '../options/ClipOptionsModal';
import { FrameViewer } from '../viewer/FrameViewer';
import { LiveFrameView } from '../viewer/LiveFrameView';
import { useClip } from '../viewer/useClip';
import { DeleteMark } from './DeleteMark';
import { FilmHeader } from './FilmHeader';
import { KeyframeButton } from './KeyframeButton';
import { MissingClip } from './MissingClip';
import { TextPrompt } from './TextPrompt';

interface Props {
  project: VideoProject;
  slot: VideoSlot;
  /** A draft reaches no other display. */
  isStored: boolean;
  onChange: (edit: (slot: VideoSlot) => VideoSlot) => void;
  onRename: () => void;
  onDelete: () => void;
  onChooseClip: () => void;
  onExport: (frameIndex: number, speed: number) => void;
}

/** Large windows would show the usual picture blurred. */
const LARGE_EDGE = 1280;

/** The clip fills the screen; all that is done with it lies on it. */
export function FilmAnalysis({ project, slot, isStored, onChange, ...on }: Props) {
  const { t } = useTranslation();
  const { isLandscape, isTablet } = useResponsive();
  const { goBack } = useNavigation();
  const { video, trimStartFrame, trimEndFrame } = slot;
  const [isTrimming, setIsTrimming] = useState(false);
  const clip = useClip(slot, onChange, { scrubOutsideTrim: isTrimming });
  const { isMissing, controller, editor } = clip;
  const { index, time, fps } = controller;
  const [guide, setGuide] = useState<GuideKind>('none');
  const [speed, setSpeed] = useState(1);
  const [isChromeShown, setIsChromeShown] = useState(true);
  const [areOptionsOpen, setAreOptionsOpen] = useState(false);
  const [labelPoint, setLabelPoint] = useState<NormPoint | null>(null);
  useExternalAnalysisSpike(
    isStored && !isMissing
      ? { projectId: project.id, slotIndex: 0, frameIndex: index, playing: clip.isPlaying }
      : null,
  );
  const { selected } = editor;
  const keyframeMarks = selected?.keyframes.map(({ t }) => Math.round(t * fps)) ?? [];
  const undo = editor.canUndo
    ? () => {
        haptics.light();
        editor.undo();
      }
    : undefined;
  const trim = () => {
    haptics.selection();
    if (!isTrimming) {
      editor.commitDraft(time);
      editor.setTool('none');
    }
    setIsTrimming(!isTrimming);
  };

  return (
    <View style={styles.screen}>
      <FrameViewer
        fill
        controller={controller}
        videoWidth={video.width}
        videoHeight={video.height}
        backdrop={
          clip.hasLivePicture ? (
            <LiveFrameView
              video={video}
              index={index}
              maxEdge={isTablet ? LARGE_EDGE : undefined}
            />
          ) : undefined
        }
        renderOverlay={(size) => (
          <>
            <GuideOverlay kind={guide} {...size} />
            <AnnotationCanvas annotations={clip.annotations} time={time} {...size} />
            {!isTrimming && (
              <AnnotationEditorLayer
                editor={editor}
                time={time}
                onRequestText={setLabelPoint}
                {...size}
              />
            )}
            {!isTrimming && editor.tool === 'select' && selected && (
              <DeleteMark onPress={editor.deleteSelected} />
            )}
          </>
        )}
        drawingActive={editor.tool !== 'none'}
        onUndo={undo}
        trimStart={trimStartFrame}
        trimEnd={trimEndFrame}
        onTrimChange={({ start, end }) =>
          onChange((current) => ({ ...current, trimStartFrame: start, trimEndFrame: end }))
        }
        trimming={isTrimming}
        keyframeMarks={keyframeMarks}
        leftControl={
          isTrimming ? undefined : (
            <KeyframeButton
              isThere={keyframeMarks.includes(index)}
              disabled={!selected}
              onPress={() => editor.toggleSelectedKeyframe(time, fps)}
            />
          )
        }
        bottomAccessory={
          isTrimming ? undefined : (
            <AnnotationToolbar
              compact
              vertical={isLandscape}
              editor={editor}
              onDone={() => editor.commitDraft(time)}
            />
          )
        }
        onChromeVisibilityChange={setIsChromeShown}
        onLivePlaybackChange={clip.setIsPlaying}
        onSpeedChange={setSpeed}
      />
      <FilmHeader
        title={project.name}
        isShown={isChromeShown}
        isTrimming={isTrimming}
        onBack={goBack}
        onRename={on.onRename}
        onTrim={trim}
        onUndo={undo}
        onOptions={() => {
          haptics.selection();
          // Or an export would lack the line.
          editor.commitDraft(time);
          setAreOptionsOpen(true);
        }}
      >
        {isMissing && <MissingClip onChooseClip={on.onChooseClip} />}
      </FilmHeader>
      {labelPoint && (
        <TextPrompt
          title={t('videoAnalyzer.textPromptTitle')}
          placeholder={t('videoAnalyzer.textPromptPlaceholder')}
          saveLabel={t('videoAnalyzer.add')}
          onSave={(text) => editor.commitText(labelPoint, time, text)}
          onClose={() => setLabelPoint(null)}
        />
      )}
      <ClipOptionsModal
        visible={areOptionsOpen}
        onClose={() => setAreOptionsOpen(false)}
        video={video}
        guide={guide}
        onRename={on.onRename}
        onFrameRate={(rate) => rate !== fps && onChange((current) => retimeSlot(current, rate))}
        onGuideChange={setGuide}
        onClearAll={() => askToClear(editor)}
        onExport={() => on.onExport(index, speed)}
        onDelete={on.onDelete}
      />
    </View>
  );
}

// Films stand on black in both palettes.
const styles = StyleSheet.create({ screen: { flex: 1, backgroundColor: '#000000' } });
