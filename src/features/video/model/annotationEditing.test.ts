import {
  handleHitTest,
  hitTestAnnotation,
  setControlPoint,
  toggleKeyframeAt,
  translatePoints,
} from './annotationEditing';
import type { Annotation, AnnotationKind } from './videoProject';

const drawn = (id: string, kind: AnnotationKind, ...points: [number, number][]): Annotation => ({
  id,
  kind,
  keyframes: [{ t: 0, points: points.map(([x, y]) => ({ x, y })) }],
  style: { color: '#ffffff', strokeWidth: 3 },
});
const line = drawn('line', 'polyline', [0, 0.5], [1, 0.5]);

test('a touch hits what is drawn on top, as far as 32 pixels from it', () => {
  const later = drawn('later', 'text', [0.5, 0.5]);
  const hit = (y: number, annotations = [line]) =>
    hitTestAnnotation(annotations, 0, 100, 100, 50, y, 32);
  expect([hit(82), hit(83), hit(50, [line, later]), hit(50, [later, line])]).toEqual([
    'line',
    null,
    'later',
    'line',
  ]);
  expect(hitTestAnnotation([later], 0, 100, 100, 50, 30, 32)).toBe('later');
});

test('a label is hit where its words are, also beside a point at the edge', () => {
  const label = drawn('label', 'text', [0.98, 0.5]);
  label.style.label = 'Schulter zu weit vorn';
  const hit = (x: number) => hitTestAnnotation([label], 0, 400, 200, x, 100, 32);
  expect([hit(100), hit(200), hit(390)]).toEqual([null, 'label', 'label']);
});

test('of two handles as near the later one is taken, and strokes have none', () => {
  const short = drawn('a', 'polyline', [0.4, 0.5], [0.6, 0.5]);
  expect(handleHitTest(short, 0, 100, 100, 50, 50, 18)).toBe(1);
  expect(handleHitTest(short, 0, 100, 100, 50, 80, 18)).toBeNull();
  expect(handleHitTest({ ...short, kind: 'freehand' }, 0, 100, 100, 40, 50, 18)).toBeNull();
});

test('shapes stay on the picture', () => {
  const points = [
    { x: 0.9, y: 0.5 },
    { x: 0.5, y: 0.5 },
  ];
  expect(translatePoints(points, 0.2, 0).map(({ x }) => x)).toEqual([1, 0.7]);
  expect(setControlPoint(points, 1, { x: 1.4, y: -1 })[1]).toEqual({ x: 1, y: 0 });
});

test('a keyframe belongs to its frame, and the last one stays', () => {
  const moving = { ...line, keyframes: [0, 1].map((t) => ({ ...line.keyframes[0]!, t })) };
  const times = (t: number, annotation = moving) =>
    toggleKeyframeAt(annotation, t, 30).keyframes.map((keyframe) => keyframe.t);
  expect([times(1.01), times(0.5), times(0.01, line)]).toEqual([[0], [0, 0.5, 1], [0]]);
});
