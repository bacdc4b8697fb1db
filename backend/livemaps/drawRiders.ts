import { escapeHtml } from '../http/htmlPage';
import type { Rider } from './readRiders';

/** By the riders' numbers, over and over; seen on light and dark ground. */
const colors = [
  '#1F77D0',
  '#E8590C',
  '#2B9348',
  '#C2255C',
  '#7048E8',
  '#0B9AA8',
  '#B8860B',
  '#8D5524',
];

export const colorOf = ({ number }: Rider) => colors[number % colors.length]!;

// In units of the drawing, of which a phone shows three to a pixel.
const WIDTH = 1000;
const HEIGHT = 680;
const MARGIN = 60;
const LINE = 46;
/** On phones, where letters are largest. */
const LETTER = 25;
const NAME_LENGTH = 17;

/** Whoever stands alone is not to fill the picture with the noise of their phone. */
const LEAST_METRES = 300;
/** A phone that has just woken up may be a kilometre off. */
const LARGEST_ERROR_M = 100;
const METRES_A_DEGREE = 111_320;

/** Of more than this, and much further off than most: to show such a rider in place would make dots of all others. */
const FAR_METRES = 5000;
const TIMES_AS_FAR = 5;

/** Of two minutes. */
const TAIL_POINTS = 12;

interface Spot {
  x: number;
  y: number;
}

interface Label {
  left: number;
  right: number;
  y: number;
}

/** An SVG of everybody's way and last place, all to one scale, with north at the top. Who is far off stands at the edge. */
export function drawRiders(riders: readonly Rider[], description: string): string {
  const drawn = riders
    .map((rider) => ({ rider, points: pointsToDraw(rider) }))
    .filter(({ points }) => points.length > 0);
  const distances = distancesOf(drawn.map(({ points }) => points.at(-1)!));
  const near = drawn.filter((_, index) => distances[index] === null);
  const { place, unitsAMetre } = fit(near.flatMap(({ points }) => points));
  const trails = near.map(({ rider, points }) => ({ rider, spots: points.map(place) }));
  // On a loop all ways lie above each other: only the ends tell the riders apart.
  const ways = trails.map(({ spots }) => `<path class="way" d="${pathOf(spots)}"/>`);
  const tails = trails.map(
    ({ rider, spots }) =>
      `<path class="tail" d="${pathOf(spots.slice(-TAIL_POINTS))}" stroke="${colorOf(rider)}"/>`,
  );
  const labels: Label[] = [];
  const last = trails.map(({ rider, spots }) => drawLast(rider, spots.at(-1)!, labels));
  const far = drawn.flatMap(({ rider, points }, index) => {
    const metres = distances[index];
    if (metres == null) return [];
    const distance = ` · ${Math.round(metres / 1000)} km`;
    const spot = atEdge(place(points.at(-1)!));
    return drawPointer(spot, colorOf(rider)) + drawLast(rider, spot, labels, distance);
  });
  return `<svg viewBox="0 0 ${WIDTH} ${HEIGHT}" role="img" aria-label="${escapeHtml(description)}">
    ${[...ways, ...tails, ...last, ...far].join('')}${drawScale(unitsAMetre)}</svg>`;
}

function pointsToDraw({ trail }: Rider): Rider['trail'] {
  const exact = trail.filter(({ accuracy_m }) => (accuracy_m ?? 0) <= LARGEST_ERROR_M);
  return exact.length > 0 ? exact : trail.slice(-1);
}

/** By place, the metres to where most are, or null for those who are there. Of two nobody is the far one. */
function distancesOf(places: Rider['trail']): (number | null)[] {
  const middle = {
    lat: median(places.map(({ lat }) => lat)),
    lng: median(places.map(({ lng }) => lng)),
  };
  const toEast = Math.cos((middle.lat * Math.PI) / 180);
  const metres = places.map(
    ({ lat, lng }) => METRES_A_DEGREE * Math.hypot(lat - middle.lat, (lng - middle.lng) * toEast),
  );
  const limit = Math.max(FAR_METRES, TIMES_AS_FAR * median(metres));
  return metres.map((each) => (places.length > 2 && each > limit ? each : null));
}

const median = (values: readonly number[]) =>
  [...values].sort((a, b) => a - b)[Math.floor(values.length / 2)] ?? 0;

/** Where the straight way there from the picture's middle leaves the picture. */
function atEdge({ x, y }: Spot): Spot {
  const [right, down] = [x - WIDTH / 2, y - HEIGHT / 2];
  const share = Math.min(
    (WIDTH - MARGIN) / 2 / Math.abs(right),
    // The scale stands in the lower left corner.
    (HEIGHT - (down > 0 && right < 0 ? 3 : 1) * MARGIN) / 2 / Math.abs(down),
  );
  return { x: Math.round(WIDTH / 2 + right * share), y: Math.round(HEIGHT / 2 + down * share) };
}

/** The dot's tip, away from the picture's middle: a dot alone would look as if its rider were on the track. */
function drawPointer({ x, y }: Spot, color: string): string {
  const [right, down] = [x - WIDTH / 2, y - HEIGHT / 2];
  const length = Math.hypot(right, down);
  const corners = [
    [0, 29],
    [13, 4],
    [-13, 4],
  ].map(([aside, outwards]) => [
    Math.round(x + (outwards! * right - aside! * down) / length),
    Math.round(y + (outwards! * down + aside! * right) / length),
  ]);
  return `<polygon points="${corners.join(' ')}" fill="${color}"/>`;
}

/** The largest scale that shows all points. */
function fit(points: Rider['trail']) {
  const middleOf = (values: number[]) => {
    const least = values.reduce((a, b) => Math.min(a, b));
    const most = values.reduce((a, b) => Math.max(a, b));
    return { middle: (least + most) / 2, extent: most - least };
  };
  const north = middleOf(points.map(({ lat }) => lat));
  const east = middleOf(points.map(({ lng }) => lng));
  // Meridians draw together towards the poles.
  const metresEast = METRES_A_DEGREE * Math.cos((north.middle * Math.PI) / 180);
  const unitsAMetre = Math.min(
    (WIDTH - 2 * MARGIN) / Math.max(LEAST_METRES, east.extent * metresEast),
    (HEIGHT - 2 * MARGIN) / Math.max(LEAST_METRES, north.extent * METRES_A_DEGREE),
  );
  const place = ({ lat, lng }: Rider['trail'][number]): Spot => ({
    x: Math.round(WIDTH / 2 + (lng - east.middle) * metresEast * unitsAMetre),
    y: Math.round(HEIGHT / 2 - (lat - north.middle) * METRES_A_DEGREE * unitsAMetre),
  });
  return { place, unitsAMetre };
}

const pathOf = (spots: readonly Spot[]) => `M${spots.map(({ x, y }) => `${x} ${y}`).join('L')}`;

/** The name stands beside the dot, or near it where others are in the way. */
function drawLast(rider: Rider, { x, y }: Spot, labels: Label[], distance = ''): string {
  const color = colorOf(rider);
  const dot = `<circle cx="${x}" cy="${y}" r="13" fill="${color}"/>`;
  const letters = [...rider.name];
  const short =
    letters.length > NAME_LENGTH ? `${letters.slice(0, NAME_LENGTH - 1).join('')}…` : rider.name;
  const name = short + distance;
  const isLeft = x > WIDTH / 2;
  const start = x + (isLeft ? -24 : 24);
  const width = [...name].length * LETTER;
  const [left, right] = isLeft ? [start - width, start] : [start, start + width];
  const isFree = (line: number) =>
    line >= LINE / 2 &&
    line <= HEIGHT - LINE &&
    labels.every(
      (other) =>
        Math.abs(other.y - line) >= LINE ||
        other.left > right + LETTER ||
        other.right < left - LETTER,
    );
  const lines = Array.from({ length: 24 }, (_, step) => {
    const distance = Math.ceil(step / 2) * LINE;
    return y + (step % 2 ? distance : -distance);
  });
  const line = lines.find(isFree);
  // The list below has all names.
  if (line === undefined) return dot;
  labels.push({ left, right, y: line });
  const lead =
    line === y ? '' : `<path class="lead" d="M${x} ${y}L${start} ${line}" stroke="${color}"/>`;
  const anchor = isLeft ? ' text-anchor="end"' : '';
  return `${lead}${dot}<text x="${start}" y="${line}"${anchor}>${escapeHtml(name)}</text>`;
}

/** A line of 1, 2 or 5 metres, or ten, a hundred … times as many. */
function drawScale(unitsAMetre: number): string {
  const longest = 220 / unitsAMetre;
  const power = 10 ** Math.floor(Math.log10(longest));
  const metres = power * ([5, 2].find((times) => times * power <= longest) ?? 1);
  const text = metres < 1000 ? `${metres} m` : `${metres / 1000} km`;
  const length = Math.round(metres * unitsAMetre);
  return `<path class="scale" d="M12 ${HEIGHT - 24}v12h${length}v-12"/><text class="scale" x="${length + 24}" y="${HEIGHT - 18}">${text}</text>`;
}
