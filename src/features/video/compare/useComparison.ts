import { useState } from 'react';
import { haptics } from '@/ui/haptics';
import { withAlignment } from '../model/slotIdentity';
import type { VideoProject, VideoSlot } from '../model/videoProject';
import { useClip } from '../viewer/useClip';
import type { CompareLayout } from './CompareControls';
import { linkedController } from './linkedController';

export interface ComparisonEdits {
  onChange: (edit: (project: VideoProject) => Partial<VideoProject>) => void;
  onChangeSlot: (index: number, edit: (slot: VideoSlot) => VideoSlot) => void;
}

export type ComparisonState = ReturnType<typeof useComparison>;

/** Two clips: how they are shown, how they move together, and which of them is drawn on. */
export function useComparison(
  { slots: [slotA, slotB] }: VideoProject,
  { onChange, onChangeSlot }: ComparisonEdits,
) {
  const [layout, onLayout] = useState<CompareLayout>('split');
  const [isLinkedInSplit, onLinked] = useState(true);
  const [blend, onBlend] = useState(0.5);
  const [chosenEdit, setChosenEdit] = useState(0);

  const clips = [
    useClip(slotA, (edit) => onChangeSlot(0, edit)),
    useClip(slotB, (edit) => onChangeSlot(1, edit)),
  ] as const;
  const [clipA, clipB] = clips;
  const areBoth = slotA !== undefined && slotB !== undefined;
  const isOverlay = layout === 'overlay' && slotA !== undefined;
  const isLinked = isOverlay || isLinkedInSplit;
  const editIndex = !isOverlay && areBoth ? chosenEdit : 0;
  // It stands on its first or last frame while clip A is where it has nothing beside it.
  const { index: frameB, range: rangeB } = clipB.controller;

  return {
    clips,
    areBoth,
    isOverlay,
    isLinked,
    /** With clip B in tow while both are linked. */
    controllerA:
      isLinked && areBoth
        ? linkedController(clipA.controller, clipB.controller, slotA, slotB)
        : clipA.controller,
    isBPlaying: clipA.isPlaying && frameB > rangeB.start && frameB < rangeB.end,
    view: { layout, onLayout, isLinked: isLinkedInSplit, onLinked, blend, onBlend },

    editIndex,
    edited: clips[editIndex]!,
    editClip: (index: number) => {
      if (index === editIndex) return;
      const { editor, controller } = clips[editIndex]!;
      editor.commitDraft(controller.time);
      // The tool goes along: a clip that nobody draws on has none.
      clips[index]!.editor.setTool(editor.tool);
      editor.setTool('none');
      setChosenEdit(index);
    },
    commitDrafts: () => {
      for (const { editor, controller } of clips) editor.commitDraft(controller.time);
    },

    /** The frame that a clip shows is the moment by which both are aligned. */
    mark: (index: number) => {
      haptics.rigid();
      const referenceFrame = clips[index]!.controller.index;
      onChange(({ slots }) =>
        withAlignment(slots.map((slot, at) => (at === index ? { ...slot, referenceFrame } : slot))),
      );
    },
  };
}
