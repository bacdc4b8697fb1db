import { act, renderHook } from '@testing-library/react-native';
import { useState } from 'react';
import type { Annotation, NormPoint } from '../model/videoProject';
import { useAnnotationEditor } from './useAnnotationEditor';

const point = (x: number): NormPoint => ({ x, y: 0.5 });

async function openEditor(onEdit = (_: Annotation[]) => {}, earlier: Annotation[] = []) {
  const { result, unmount } = await renderHook(() => {
    const [annotations, setAnnotations] = useState(earlier);
    const onChange = (next: Annotation[]) => {
      setAnnotations(next);
      onEdit(next);
    };
    return { annotations, editor: useAnnotationEditor({ annotations, onChange }) };
  });
  return {
    /** Each step with the editor as the screen has it then; all of one call before it is drawn anew. */
    edit: (use: (editor: typeof result.current.editor) => void) =>
      act(async () => use(result.current.editor)),
    kinds: () => result.current.annotations.map(({ kind }) => kind),
    annotations: () => result.current.annotations,
    editor: () => result.current.editor,
    unmount,
  };
}

test('three quick taps are one angle, and the next one begins another', async () => {
  const { edit, kinds, editor } = await openEditor();
  await edit(({ setTool }) => setTool('angle'));
  await edit(({ addPoint }) => {
    for (const x of [0.1, 0.2, 0.3, 0.4]) addPoint(point(x), 0);
  });
  expect([kinds(), editor().draft]).toEqual([['angle'], [point(0.4)]]);
});

test('a line needs two points, and a text a word', async () => {
  const { edit, annotations } = await openEditor();
  await edit(({ setTool }) => setTool('polyline'));
  await edit(({ addPoint, commitDraft }) => {
    addPoint(point(0.1), 0);
    commitDraft(0);
    addPoint(point(0.1), 0);
    addPoint(point(0.2), 0);
    commitDraft(0);
  });
  await edit(({ commitText }) => {
    commitText(point(0.5), 0, '  ');
    commitText(point(0.5), 0, ' hip ');
  });
  expect(annotations().map(({ kind, style }) => [kind, style.label])).toEqual([
    ['polyline', undefined],
    ['text', 'hip'],
  ]);
});

test('undo takes back the points of a line before the drawings, and who leaves keeps the line', async () => {
  const edits: Annotation[][] = [];
  const { edit, kinds, editor, unmount } = await openEditor((next) => edits.push(next));
  await edit(({ commitText }) => commitText(point(0.5), 0, 'hip'));
  await edit(({ setTool }) => setTool('polyline'));
  await edit(({ addPoint, undo }) => {
    addPoint(point(0.1), 1);
    addPoint(point(0.9), 1);
    undo();
    addPoint(point(0.2), 1);
  });
  expect([kinds(), editor().draft]).toEqual([['text'], [point(0.1), point(0.2)]]);
  await unmount();
  expect(edits.at(-1)![1]!.keyframes).toEqual([{ t: 1, points: [point(0.1), point(0.2)] }]);
});

test('undo takes back a deletion, a move and a new colour, and nothing of an earlier visit', async () => {
  const style = { color: '#E6F54A', strokeWidth: 3 };
  const earlier = ['hip', 'knee'].map((id, index): Annotation => {
    return { id, kind: 'text', keyframes: [{ t: 0, points: [point(index / 2)] }], style };
  });
  const { edit, annotations } = await openEditor(undefined, earlier);
  await edit(({ setTool, select }) => {
    setTool('select');
    select('hip');
  });
  await edit(({ previewSelectedPoints, commitSelectedEdit, setColor, ...editor }) => {
    previewSelectedPoints([point(0.6)], 0);
    commitSelectedEdit();
    setColor('#FF0000');
    // None of these changes anything.
    setColor('#FF0000');
    editor.toggleSelectedKeyframe(0, 30);
    previewSelectedPoints([point(0.6)], 0);
    commitSelectedEdit();
    editor.deleteSelected();
  });
  expect(annotations().map(({ id }) => id)).toEqual(['knee']);
  await edit(({ undo }) => undo());
  expect(annotations()[0]).toMatchObject({ id: 'hip', style: { color: '#FF0000' } });
  await edit(({ undo }) => undo());
  expect(annotations()[0]).toMatchObject({ style, keyframes: [{ points: [point(0.6)] }] });
  for (let press = 0; press < 3; press += 1) await edit(({ undo }) => undo());
  expect(annotations()).toEqual(earlier);
});

test('in keyframe mode a drawing of the same kind moves the last one', async () => {
  const { edit, annotations, kinds } = await openEditor();
  await edit(({ setKeyframeMode }) => setKeyframeMode(true));
  await edit(({ commitFreehand }) => {
    commitFreehand([point(0.1)], 1);
    commitFreehand([point(0.3)], 2);
    commitFreehand([point(0.4)], 2);
  });
  expect(annotations().map(({ keyframes }) => keyframes.map(({ t }) => t))).toEqual([[1, 2]]);
  await edit(({ undo, commitFreehand }) => {
    for (let press = 0; press < 3; press += 1) undo();
    commitFreehand([point(0.1)], 1);
  });
  expect(kinds()).toEqual(['freehand']);
});

test('a drag that selects moves what it has just selected, and is kept when it ends', async () => {
  const { edit, annotations, editor } = await openEditor();
  await edit(({ commitText }) => commitText(point(0.1), 0, 'hip'));
  await edit(({ setTool }) => setTool('select'));
  await edit(({ select, previewSelectedPoints }) => {
    select(annotations()[0]!.id);
    previewSelectedPoints([point(0.6)], 2);
  });
  expect(annotations()[0]!.keyframes).toHaveLength(1);
  expect(editor().selected!.keyframes).toHaveLength(2);
  await edit(({ commitSelectedEdit }) => commitSelectedEdit());
  expect(annotations()[0]!.keyframes[1]).toEqual({ t: 2, points: [point(0.6)] });
  await edit(({ deleteSelected }) => deleteSelected());
  expect(annotations()).toEqual([]);
});

test('a reload asks before it costs a line that isn’t done', async () => {
  const { edit } = await openEditor();
  const asks = () => !window.dispatchEvent(new Event('beforeunload', { cancelable: true }));
  await edit(({ setTool }) => setTool('polyline'));
  await edit(({ addPoint }) => {
    for (const x of [0.1, 0.2]) addPoint(point(x), 0);
  });
  expect(asks()).toBe(true);
  await edit(({ commitDraft }) => commitDraft(0));
  expect(asks()).toBe(false);
});
