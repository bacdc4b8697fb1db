import { type ComponentRef, useRef, useState } from 'react';
import { type NativeTouchEvent, StyleSheet, View } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import {
  clampPoint,
  controlHandles,
  handleHitTest,
  hitTestAnnotation,
  selectionBounds,
  setControlPoint,
  translatePoints,
} from '../model/annotationEditing';
import { denormalize, pointRadius, toFreehandPath } from '../model/annotationPixels';
import { pointsAtTime } from '../model/annotationTime';
import type { NormPoint } from '../model/videoProject';
import type { AnnotationEditor, AnnotationTool } from './useAnnotationEditor';
import { type DrawingFinger, useDrawingTouches } from './useDrawingTouches';

const HIT_THRESHOLD = 32;
const HANDLE_RADIUS = 18;
const SELECTION_MARGIN = 12;
/** So far a finger goes before it drags. */
const DRAG_START = 6;
/** So far a glove slips that only wanted to set a point. */
const SLIP = 20;

const SELECTION_COLOR = '#E6F54A';
const SELECTION_FILL = 'rgba(230,245,74,0.08)';
const HANDLE_FILL = 'rgba(230,245,74,0.25)';

interface Props {
  editor: AnnotationEditor;
  width: number;
  height: number;
  /** Seconds of the clip. */
  time: number;
  /** The screen asks for the text that belongs there. */
  onRequestText: (point: NormPoint) => void;
  /** While another film is drawn on: a touch takes its tool over to this one. */
  takeOver?: { tool: AnnotationTool; onBegin: () => void };
}

interface Touch extends DrawingFinger {
  x: number;
  y: number;
  /** Where the finger is now. */
  at: { x: number; y: number };
  isDrag: boolean;
  /** The point that is dragged; null moves the whole shape. */
  handle: number | null;
}

const distance = (from: { x: number; y: number }, to: { x: number; y: number }) =>
  Math.hypot(to.x - from.x, to.y - from.y);

/** Turns taps and drags over the picture into drawings. */
export function AnnotationEditorLayer(props: Props) {
  const { editor, width, height, time, onRequestText, takeOver } = props;
  const tool = takeOver?.tool ?? editor.tool;
  const [stroke, setStroke] = useState<NormPoint[]>([]);
  const touch = useRef<Touch | null>(null);
  const drawn = useRef<NormPoint[]>([]);
  const view = useRef<ComponentRef<typeof View>>(null);

  const pointAt = (x: number, y: number) => clampPoint({ x: x / width, y: y / height });
  const draw = (points: NormPoint[]) => {
    drawn.current = points;
    setStroke(points);
  };

  const placeOf = ({ pageX, pageY }: NativeTouchEvent) => {
    const { left = Number.NaN, top = 0 } = view.current?.getBoundingClientRect() ?? {};
    return { x: pageX - left, y: pageY - top };
  };

  const begin = (event: NativeTouchEvent) => {
    const at = placeOf(event);
    if (!(at.x >= 0 && at.y >= 0 && at.x <= width && at.y <= height)) return false;
    takeOver?.onBegin();
    const start = { finger: event.identifier, ...at, at };
    touch.current = { ...start, isDrag: false, isDrawing: false, points: null, handle: null };
    if (tool === 'freehand') draw([pointAt(at.x, at.y)]);
    return true;
  };

  /** The first movement decides what is dragged. */
  const grab = (held: Touch) => {
    held.isDrag = true;
    if (tool !== 'select') return;
    const { selected, visibleAnnotations } = editor;
    const { x, y } = held;
    held.handle = selected && handleHitTest(selected, time, width, height, x, y, HANDLE_RADIUS);
    const id =
      held.handle === null
        ? hitTestAnnotation(visibleAnnotations, time, width, height, x, y, HIT_THRESHOLD)
        : selected!.id;
    const hit = visibleAnnotations.find((annotation) => annotation.id === id);
    if (!hit) return;
    editor.select(hit.id);
    held.points = pointsAtTime(hit, time);
  };

  const move = (event: NativeTouchEvent) => {
    const held = touch.current;
    if (!held) return;
    held.at = placeOf(event);
    const { x, y } = held.at;
    held.isDrawing ||= distance(held, held.at) >= SLIP;
    if (tool === 'freehand') return draw([...drawn.current, pointAt(x, y)]);
    if (!held.isDrag && distance(held, held.at) < DRAG_START) return;
    if (!held.isDrag) grab(held);
    const { points, handle } = held;
    if (!points) return;
    editor.previewSelectedPoints(
      handle === null
        ? translatePoints(points, (x - held.x) / width, (y - held.y) / height)
        : setControlPoint(points, handle, pointAt(x, y)),
      time,
    );
  };

  const end = () => {
    const held = touch.current;
    touch.current = null;
    if (!held) return;
    if (tool === 'freehand') {
      // A tap would leave a drawing that nobody sees.
      if (drawn.current.length > 1) editor.commitFreehand(drawn.current, time);
      draw([]);
    } else if (held.points) {
      editor.commitSelectedEdit();
    } else if (!held.isDrag || (tool !== 'select' && distance(held, held.at) < SLIP)) {
      tap(held);
    } else if (tool === 'polyline') {
      drawLine(held);
    }
  };

  /** Two fingers tap, or the system has taken the touch: what is no drawing yet becomes none. */
  const cancel = () => {
    if (touch.current?.points || touch.current?.isDrawing) end();
    if (tool === 'freehand') draw([]);
    touch.current = null;
  };

  /** From where the finger came down to where it left; whole, unless points were set before. */
  const drawLine = (held: Touch) => {
    const isWhole = editor.draft.length === 0;
    for (const { x, y } of [held, held.at]) editor.addPoint(pointAt(x, y), time);
    if (isWhole) editor.commitDraft(time);
  };

  const tap = ({ x, y }: Touch) => {
    if (tool === 'select') {
      const { visibleAnnotations } = editor;
      editor.select(
        hitTestAnnotation(visibleAnnotations, time, width, height, x, y, HIT_THRESHOLD),
      );
    } else if (tool === 'text') onRequestText(pointAt(x, y));
    else editor.addPoint(pointAt(x, y), time);
  };

  const touches = useDrawingTouches({ touch, begin, move, end, cancel });
  if (tool === 'none' || !(width > 0 && height > 0)) return null;
  return (
    <View ref={view} style={[StyleSheet.absoluteFill, held]} {...touches}>
      <Svg width={width} height={height}>
        <Selection editor={editor} width={width} height={height} time={time} />
        <Unfinished
          points={tool === 'freehand' ? stroke : editor.draft}
          hasDots={tool !== 'freehand'}
          editor={editor}
          width={width}
          height={height}
        />
      </Svg>
    </View>
  );
}

/** The whole layer is touched, not the shapes in it; and a finger that draws doesn't scroll. */
const held = { pointerEvents: 'box-only', touchAction: 'none' } as const;

type Drawn = Pick<Props, 'editor' | 'width' | 'height'>;

function Selection({ editor: { selected }, width, height, time }: Drawn & { time: number }) {
  const bounds = selected && selectionBounds(selected, time);
  if (!bounds) return null;
  return (
    <>
      <Rect
        x={bounds.minX * width - SELECTION_MARGIN}
        y={bounds.minY * height - SELECTION_MARGIN}
        width={(bounds.maxX - bounds.minX) * width + 2 * SELECTION_MARGIN}
        height={(bounds.maxY - bounds.minY) * height + 2 * SELECTION_MARGIN}
        rx={8}
        fill={SELECTION_FILL}
        stroke={SELECTION_COLOR}
        strokeWidth={1.5}
        strokeDasharray="6 4"
      />
      {controlHandles(selected, time).map(({ index, point }) => {
        const { x, y } = denormalize(point, width, height);
        return (
          <Circle
            key={index}
            cx={x}
            cy={y}
            r={11}
            fill={HANDLE_FILL}
            stroke={SELECTION_COLOR}
            strokeWidth={2}
          />
        );
      })}
    </>
  );
}

function Unfinished(props: Drawn & { points: NormPoint[]; hasDots: boolean }) {
  const { points, hasDots, editor, width, height } = props;
  const { color, strokeWidth } = editor;
  return (
    <>
      <Path
        d={toFreehandPath(points, width, height)}
        stroke={color}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
        fill="none"
      />
      {(hasDots ? points : []).map((point, index) => {
        const { x, y } = denormalize(point, width, height);
        return <Circle key={index} cx={x} cy={y} r={pointRadius(strokeWidth)} fill={color} />;
      })}
    </>
  );
}
