import { makeVideoProject } from '@/testing/factories';
import { boxPointToVideoPoint, contentRectPx, migrateSlotAnnotationSpace } from './annotationSpace';

test.each([
  { size: [1920, 1080], box: [0.3, 0.2], video: [0.3, 0.2] },
  { size: [1080, 1920], box: [0.4, 0.3], video: [0.18395, 0.3] },
  { size: [1080, 1920], box: [0.2, 0.5], video: [0, 0.5] },
  { size: [2560, 1080], box: [0.3, 0.2], video: [0.3, 0.1] },
])('$box in the box around $size is $video in the picture', ({ size, box, video }) => {
  const point = boxPointToVideoPoint({ x: box[0]!, y: box[1]! }, size[0]!, size[1]!);
  expect([point.x, point.y]).toEqual(video.map((share) => expect.closeTo(share, 5)));
});

test.each([
  { video: [1080, 1920], box: [400, 300], rect: [115.625, 0, 168.75, 300] },
  { video: [1920, 1080], box: [400, 300], rect: [0, 37.5, 400, 225] },
  { video: [1080, 0], box: [400, 300], rect: [0, 0, 400, 300] },
  { video: [1080, 1920], box: [0, 300], rect: [0, 0, 0, 0] },
])('a video of $video in a box of $box', ({ video, box, rect }) => {
  const { left, top, width, height } = contentRectPx(video[0]!, video[1]!, box[0]!, box[1]!);
  expect([left, top, width, height]).toEqual(rect.map((pixels) => expect.closeTo(pixels, 9)));
});

test('a slot is moved to the picture once', () => {
  const [slot] = makeVideoProject().slots;
  const drawn = {
    ...slot!,
    video: { ...slot!.video, width: 2560, height: 1080 },
    annotationSpace: undefined,
    annotations: [
      {
        id: 'a',
        kind: 'text' as const,
        keyframes: [{ t: 1.5, points: [{ x: 0.5, y: 0.2 }] }],
        style: { color: '#E6F54A', strokeWidth: 3, label: 'Hip' },
      },
    ],
  };
  const moved = migrateSlotAnnotationSpace(drawn);
  expect(moved).toEqual({
    ...drawn,
    annotationSpace: 'video',
    annotations: [
      {
        ...drawn.annotations[0],
        keyframes: [{ t: 1.5, points: [{ x: 0.5, y: expect.closeTo(0.1, 9) }] }],
      },
    ],
  });
  expect(migrateSlotAnnotationSpace(moved)).toBe(moved);
});
