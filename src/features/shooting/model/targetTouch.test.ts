import { makeShot } from '@/testing/factories';
import {
  fingerLifted,
  fingersDown,
  fingersMoved,
  type TargetTouch,
  type TouchAction,
  type TouchGround,
  untouched,
} from './targetTouch';
import { notZoomed, type Zoom } from './targetView';

// One unit is three pixels; the shot lies at (150, 150).
const ground: TouchGround = {
  shots: [makeShot({ id: 'shot', position_x: 50, position_y: 50 })],
  frame: { width: 300, height: 300 },
  markerScale: 1,
  editable: true,
  canRemove: true,
  zoomEnabled: true,
};

type Step = ['down' | 'move' | 'up', number, number, number, number?];

/** Each step is a finger's: what it does, when, where, and which one it is. */
function play(steps: Step[], on = ground, zoom: Zoom = notZoomed): TouchAction[] {
  let touch: TargetTouch = untouched;
  let fingers: { id: number; x: number; y: number }[] = [];
  return steps.flatMap(([kind, now, x, y, id = 0]) => {
    const finger = { id, x, y };
    const others = fingers.filter((other) => other.id !== id);
    fingers =
      kind === 'move'
        ? fingers.map((other) => (other.id === id ? finger : other))
        : [...others, ...(kind === 'down' ? [finger] : [])];
    const answer =
      kind === 'down'
        ? fingersDown(touch, fingers, on, zoom, now)
        : kind === 'move'
          ? fingersMoved(touch, fingers, on, zoom, now)
          : fingerLifted(touch, finger, fingers.length, on, zoom, now);
    touch = answer.touch;
    return answer.action ? [answer.action] : [];
  });
}

const tap = (x: number, y: number) => ({ kind: 'tap', x, y });
const hold = { kind: 'hold', shotId: 'shot' };

test.each<{ what: string; steps: Step[]; does: object[]; on?: Partial<TouchGround> }>([
  {
    what: 'a slow press beside the markers',
    steps: [
      ['down', 0, 30, 60],
      ['up', 1900, 30, 60],
    ],
    does: [tap(10, 20)],
  },
  {
    what: 'a hand that lies alone beside the markers',
    steps: [
      ['down', 0, 30, 60],
      ['up', 2000, 30, 60],
    ],
    does: [],
  },
  {
    what: 'a hand that lies alone on a marker',
    steps: [
      ['down', 0, 150, 150],
      ['up', 2000, 150, 150],
    ],
    does: [hold, { kind: 'release' }],
  },
  {
    what: 'a hand that lay on a marker and slides away, and a tap beside it',
    steps: [
      ['down', 0, 150, 150],
      ['move', 2500, 190, 150],
      ['down', 3000, 30, 60, 1],
      ['up', 3100, 30, 60, 1],
      ['up', 4000, 190, 150],
    ],
    does: [hold, { kind: 'release' }, tap(10, 20)],
  },
  {
    what: "two shots in one place, between which the phone's clock was set back",
    steps: [
      ['down', 600_000, 30, 60],
      ['up', 600_080, 30, 60],
      ['down', 3000, 33, 60],
      ['up', 3080, 33, 60],
    ],
    does: [tap(10, 20), tap(11, 20)],
  },
  {
    what: 'a tap on a marker',
    steps: [
      ['down', 0, 150, 150],
      ['up', 80, 150, 150],
    ],
    does: [hold, tap(50, 50)],
  },
  {
    what: 'a tap of a glove that slips',
    steps: [
      ['down', 0, 30, 60],
      ['move', 50, 55, 60],
      ['up', 80, 55, 60],
    ],
    does: [tap(10, 20)],
  },
  {
    what: 'a quick tap on a marker that slips',
    steps: [
      ['down', 0, 150, 150],
      ['move', 60, 168, 150],
      ['up', 120, 168, 150],
    ],
    does: [hold, tap(50, 50)],
  },
  {
    what: 'a slower one, though its last move came early',
    steps: [
      ['down', 0, 150, 150],
      ['move', 60, 168, 150],
      ['up', 300, 168, 150],
    ],
    does: [hold, { kind: 'drop', shotId: 'shot', x: 6, y: 0 }],
  },
  {
    what: 'taps beside a hand that rests on a marker',
    steps: [
      ['down', 0, 150, 150, 1],
      ['down', 900, 30, 60],
      ['move', 950, 50, 60],
      ['up', 1000, 50, 60],
      ['down', 1600, 270, 270],
      ['up', 1700, 270, 270],
      ['up', 3000, 150, 150, 1],
    ],
    does: [hold, { kind: 'release' }, tap(10, 20), tap(90, 90)],
  },
  {
    what: 'a tap beside a hand that touches at two places',
    steps: [
      ['down', 0, 290, 200, 1],
      ['down', 30, 290, 290, 2],
      ['down', 400, 30, 60],
      ['up', 500, 30, 60],
      ['up', 900, 290, 200, 1],
      ['up', 910, 290, 290, 2],
    ],
    does: [tap(10, 20)],
  },
  {
    what: 'a hand that comes down bit by bit, and stays on a marker',
    steps: [
      ['down', 0, 290, 290, 1],
      ['down', 300, 150, 150, 2],
      ['up', 1500, 150, 150, 2],
      ['up', 1600, 290, 290, 1],
    ],
    does: [],
  },
  {
    what: 'a stroke beside the markers',
    steps: [
      ['down', 0, 30, 60],
      ['move', 50, 90, 60],
      ['up', 80, 30, 60],
    ],
    does: [],
  },
  {
    what: 'a glove that bounces, and the next hole of a tight group',
    steps: [
      ['down', 0, 30, 60],
      ['up', 50, 30, 60],
      ['down', 200, 60, 60],
      ['up', 250, 60, 60],
      ['down', 290, 33, 60],
      ['up', 350, 33, 60],
    ],
    does: [tap(10, 20), tap(11, 20)],
  },
  {
    what: 'a quick tap elsewhere',
    steps: [
      ['down', 0, 30, 60],
      ['up', 50, 30, 60],
      ['down', 90, 30, 105],
      ['up', 120, 30, 105],
    ],
    does: [tap(10, 20), tap(10, 35)],
  },
  {
    what: 'a hold with a trembling hand',
    steps: [
      ['down', 0, 150, 150],
      ['move', 400, 160, 160],
      ['up', 800, 150, 160],
    ],
    does: [hold, { kind: 'delete', shotId: 'shot' }],
  },
  {
    what: 'a hold given up early',
    steps: [
      ['down', 0, 150, 150],
      ['up', 700, 150, 150],
    ],
    does: [hold, { kind: 'release' }],
  },
  {
    what: 'a long press on a marker that nobody may delete',
    steps: [
      ['down', 0, 150, 150],
      ['up', 900, 150, 150],
    ],
    does: [hold, tap(50, 50)],
    on: { canRemove: false },
  },
  {
    what: 'a drag, even after a long hold, and back to where it began',
    steps: [
      ['down', 0, 150, 150],
      ['move', 900, 180, 150],
      ['up', 950, 150, 150],
    ],
    does: [hold, { kind: 'lift', shotId: 'shot' }, { kind: 'drop', shotId: 'shot', x: 0, y: 0 }],
  },
  {
    what: 'a drag while another finger comes and goes',
    steps: [
      ['down', 0, 150, 150],
      ['move', 250, 180, 150],
      ['down', 260, 10, 10, 1],
      ['up', 290, 10, 10, 1],
      ['up', 300, 180, 120],
    ],
    does: [hold, { kind: 'lift', shotId: 'shot' }, { kind: 'drop', shotId: 'shot', x: 10, y: -10 }],
  },
  {
    what: 'two fingers, the first on a marker',
    steps: [
      ['down', 0, 150, 150],
      ['down', 50, 30, 60, 1],
      ['up', 90, 150, 150],
      ['up', 100, 30, 60, 1],
    ],
    does: [hold, { kind: 'release' }],
  },
  {
    what: 'a tap with a resting hand, where two fingers mean nothing',
    steps: [
      ['down', 0, 30, 60],
      ['down', 50, 290, 290, 1],
      ['up', 90, 30, 60],
      ['up', 99, 290, 290, 1],
    ],
    does: [tap(10, 20)],
    on: { zoomEnabled: false },
  },
  {
    what: 'a tap without the right to edit',
    steps: [
      ['down', 0, 150, 150],
      ['up', 900, 150, 150],
    ],
    does: [],
    on: { editable: false },
  },
])('$what', ({ steps, does, on }) => {
  expect(play(steps, { ...ground, ...on })).toEqual(does);
});

test('two fingers zoom, even when one of them was there long before', () => {
  const [first, second] = [
    { id: 0, x: 100, y: 150 },
    { id: 1, x: 200, y: 150 },
  ] as const;
  let { touch } = fingersDown(untouched, [first], ground, notZoomed, 0);
  ({ touch } = fingersDown(touch, [first, second], ground, notZoomed, 600));
  const spread = [first, { ...second, x: 240 }];
  ({ touch } = fingersMoved(touch, spread, ground, notZoomed, 650));
  expect(touch.press).toMatchObject({ kind: 'pinch', start: spread });
});

test('on the zoomed target taps and drags are measured in its own units', () => {
  const zoom = { scale: 2, x: 0, y: 0 };
  expect(
    play(
      [
        ['down', 0, 30, 60],
        ['up', 50, 30, 60],
      ],
      ground,
      zoom,
    ),
  ).toEqual([tap(30, 35)]);
  const drag: Step[] = [
    ['down', 0, 150, 150],
    ['move', 250, 180, 150],
    ['up', 290, 180, 150],
  ];
  expect(play(drag, ground, zoom).at(-1)).toEqual({ kind: 'drop', shotId: 'shot', x: 5, y: 0 });
});

test('beside the square a finger adds nothing', () => {
  const wide = { ...ground, frame: { width: 500, height: 300 } };
  expect(
    play(
      [
        ['down', 0, 60, 60],
        ['up', 50, 60, 60],
      ],
      wide,
    ),
  ).toEqual([]);
});
