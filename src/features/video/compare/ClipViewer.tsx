import type { ComponentProps } from 'react';
import { AnnotationCanvas } from '../annotations/AnnotationCanvas';
import { AnnotationEditorLayer } from '../annotations/AnnotationEditorLayer';
import { GuideOverlay } from '../capture/GuideOverlay';
import type { GuideKind } from '../capture/guideSegments';
import type { NormPoint, VideoRef } from '../model/videoProject';
import { FrameViewer, type FrameViewerProps } from '../viewer/FrameViewer';
import { LiveFrameView } from '../viewer/LiveFrameView';
import type { ClipState } from '../viewer/useClip';

interface Props extends Partial<FrameViewerProps> {
  video: VideoRef;
  clip: ClipState;
  guide: GuideKind;
  /** Touches draw on this one. */
  isEdited: boolean;
  onRequestText: (point: NormPoint) => void;
  takeOver?: ComponentProps<typeof AnnotationEditorLayer>['takeOver'];
}

/** Pixels: two clips are decoded at once. */
export const PICTURE_EDGE = 480;

export function ClipViewer(props: Props) {
  const { video, clip, guide, isEdited, onRequestText, takeOver, ...viewer } = props;
  const { controller, editor } = clip;
  return (
    <FrameViewer
      controller={controller}
      videoWidth={video.width}
      videoHeight={video.height}
      drawingActive={isEdited && editor.tool !== 'none'}
      onLivePlaybackChange={clip.setIsPlaying}
      backdrop={
        clip.hasLivePicture ? (
          <LiveFrameView video={video} index={controller.index} maxEdge={PICTURE_EDGE} />
        ) : undefined
      }
      renderOverlay={(size) => (
        <>
          <GuideOverlay kind={guide} {...size} />
          <AnnotationCanvas annotations={clip.annotations} time={controller.time} {...size} />
          {(isEdited || takeOver) && (
            <AnnotationEditorLayer
              editor={editor}
              time={controller.time}
              onRequestText={onRequestText}
              takeOver={takeOver}
              {...size}
            />
          )}
        </>
      )}
      {...viewer}
    />
  );
}
