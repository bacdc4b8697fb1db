import { useState } from 'react';
import { useAnnotationEditor } from '../annotations/useAnnotationEditor';
import { useVideoAnalyzerNative } from '../engine/registry';
import { useFrameSource } from '../engine/useFrameSource';
import { useSlotAvailability } from '../library/useSlotAvailability';
import type { Annotation, VideoSlot } from '../model/videoProject';

const noAnnotations: Annotation[] = [];

export type ClipState = ReturnType<typeof useClip>;

/** A clip on the screen: where it stands, and what is drawn on it. */
export function useClip(
  slot: VideoSlot | undefined,
  onChange: (edit: (slot: VideoSlot) => VideoSlot) => void,
  { scrubOutsideTrim = false } = {},
) {
  const { realVideo } = useVideoAnalyzerNative();
  const isMissing = useSlotAvailability(slot) === 'unavailable';
  const hasLivePicture = realVideo && !isMissing;
  const trim = { start: slot?.trimStartFrame, end: slot?.trimEndFrame };
  const controller = useFrameSource(slot?.video, trim, { scrubOutsideTrim, hasLivePicture });
  const editor = useAnnotationEditor({
    annotations: slot?.annotations ?? noAnnotations,
    onChange: (annotations) => onChange((current) => ({ ...current, annotations })),
  });
  const [isPlaying, setIsPlaying] = useState(false);
  return {
    isMissing,
    hasLivePicture,
    controller,
    editor,
    annotations: isMissing ? noAnnotations : editor.visibleAnnotations,
    /** At normal speed, by itself. */
    isPlaying,
    setIsPlaying,
  };
}
