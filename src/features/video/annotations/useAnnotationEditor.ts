import { useEffect, useRef, useState } from 'react';
import { generateId } from '@/shared/ids';
import { useReloadGuard } from '@/ui/hooks/useReloadGuard';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { applyPointsAtTime, toggleKeyframeAt } from '../model/annotationEditing';
import { upsertKeyframe } from '../model/annotationTime';
import type { Annotation, AnnotationKind, NormPoint } from '../model/videoProject';

export type AnnotationTool = 'none' | 'select' | AnnotationKind;

interface Options {
  annotations: readonly Annotation[];
  /** Gets the whole new list after each edit. */
  onChange: (annotations: Annotation[]) => void;
  defaultColor?: string;
  defaultStrokeWidth?: number;
}

export type AnnotationEditor = ReturnType<typeof useAnnotationEditor>;

const POINTS_OF_AN_ANGLE = 3;

/** Drawing on one clip. Times are seconds of the clip. It holds no annotations, only what isn't committed yet. */
export function useAnnotationEditor({
  annotations: stored,
  onChange,
  defaultColor = '#E6F54A',
  defaultStrokeWidth = 3,
}: Options) {
  const [tool, setToolState] = useState<AnnotationTool>('none');
  const [color, setColorState] = useState(defaultColor);
  const [strokeWidth, setStrokeWidthState] = useState(defaultStrokeWidth);
  const [keyframeMode, setKeyframeMode] = useState(false);
  const [draft, setDraft] = useState<NormPoint[]>([]);
  const [selectedId, setSelectedId] = useState<string | null>(null);
  const [preview, setPreview] = useState<Annotation[] | null>(null);
  // Two touches can come before the screen has drawn the first one's effect.
  const now = useRef({
    stored,
    annotations: stored,
    draft,
    /** Of its last point. */
    draftTime: 0,
    selectedId,
    preview,
    lastCreatedId: null as string | null,
    /** What was there before each change of this visit. */
    past: [] as (readonly Annotation[])[],
  }).current;
  if (now.stored !== stored) {
    // Another clip, or another window has changed them.
    if (now.annotations !== stored) now.past = [];
    now.stored = stored;
    now.annotations = stored;
  }

  const show = (annotations: Annotation[]) => {
    now.annotations = annotations;
    onChange(annotations);
  };
  const change = (annotations: Annotation[]) => {
    // "Undo" would take back nothing.
    if (JSON.stringify(annotations) === JSON.stringify(now.annotations)) return;
    now.past.push(now.annotations);
    show(annotations);
  };
  const keepDraft = (points: NormPoint[]) => {
    now.draft = points;
    setDraft(points);
  };
  const keepPreview = (annotations: Annotation[] | null) => {
    now.preview = annotations;
    setPreview(annotations);
  };
  const select = (id: string | null) => {
    now.selectedId = id;
    setSelectedId(id);
  };
  const withSelected = (edit: (annotation: Annotation) => Annotation) =>
    now.annotations.map((each) => (each.id === now.selectedId ? edit(each) : each));
  const editSelected = (edit: (annotation: Annotation) => Annotation) => {
    if (now.selectedId === null) return;
    keepPreview(null);
    change(withSelected(edit));
  };

  const commit = (kind: AnnotationKind, points: NormPoint[], t: number, label?: string) => {
    if (points.length === 0) return;
    const last = now.annotations.find(({ id }) => id === now.lastCreatedId);
    if (keyframeMode && last?.kind === kind) {
      const keyframes = upsertKeyframe(last.keyframes, { t, points });
      change(now.annotations.map((each) => (each === last ? { ...last, keyframes } : each)));
      return;
    }
    const style = { color, strokeWidth, ...(label && { label }) };
    const created: Annotation = { id: generateId(), kind, keyframes: [{ t, points }], style };
    now.lastCreatedId = created.id;
    change([...now.annotations, created]);
  };

  const restyle = (style: Partial<Annotation['style']>) =>
    editSelected((annotation) => ({ ...annotation, style: { ...annotation.style, ...style } }));

  const operations = {
    setTool: (next: AnnotationTool) => {
      setToolState(next);
      keepDraft([]);
      if (next !== 'select') select(null);
    },
    setColor: (next: string) => {
      setColorState(next);
      restyle({ color: next });
    },
    setStrokeWidth: (next: number) => {
      setStrokeWidthState(next);
      restyle({ strokeWidth: next });
    },
    setKeyframeMode,
    addPoint: (point: NormPoint, t: number) => {
      if (tool !== 'angle' && tool !== 'polyline') return;
      now.draftTime = t;
      const points = [...now.draft, point];
      const isWhole = tool === 'angle' && points.length === POINTS_OF_AN_ANGLE;
      if (isWhole) commit('angle', points, t);
      keepDraft(isWhole ? [] : points);
    },
    commitFreehand: (points: NormPoint[], t: number) => commit('freehand', points, t),
    commitText: (point: NormPoint, t: number, text: string) => {
      if (text.trim()) commit('text', [point], t, text.trim());
    },
    commitDraft: (t: number) => {
      if (tool === 'polyline' && now.draft.length >= 2) commit('polyline', now.draft, t);
      keepDraft([]);
    },
    undo: () => {
      // A point set amiss must not cost the drawing before it.
      if (now.draft.length > 0) return keepDraft(now.draft.slice(0, -1));
      const before = now.past.pop();
      if (!before) return;
      keepPreview(null);
      if (!before.some(({ id }) => id === now.selectedId)) select(null);
      show([...before]);
    },
    clearAll: () => {
      keepDraft([]);
      select(null);
      change([]);
    },
    select,
    previewSelectedPoints: (points: NormPoint[], t: number) => {
      if (now.selectedId === null) return;
      keepPreview(withSelected((annotation) => applyPointsAtTime(annotation, points, t)));
    },
    commitSelectedEdit: () => {
      const edited = now.preview;
      keepPreview(null);
      if (edited) change(edited);
    },
    toggleSelectedKeyframe: (t: number, fps: number) =>
      editSelected((annotation) => toggleKeyframeAt(annotation, t, fps)),
    deleteSelected: () => {
      if (now.selectedId === null) return;
      keepPreview(null);
      change(now.annotations.filter(({ id }) => id !== now.selectedId));
      select(null);
    },
  };

  // A line looks whole before "Done" was pressed: leaving the screen keeps it.
  const keepLine = useSteadyHandler(() => operations.commitDraft(now.draftTime));
  useEffect(() => keepLine, [keepLine]);
  // A reload doesn't.
  useReloadGuard(draft.length > 1);

  const visibleAnnotations = preview ?? stored;
  const selected = visibleAnnotations.find(({ id }) => id === selectedId) ?? null;
  return {
    tool,
    color,
    strokeWidth,
    keyframeMode,
    draft,
    canUndo: now.draft.length + now.past.length > 0,
    selectedId,
    selected,
    visibleAnnotations,
    ...operations,
  };
}
