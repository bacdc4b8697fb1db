import assert from 'node:assert/strict';
import { createRequire } from 'node:module';
import type { Device } from './device';
import { journey } from './journey';

interface Place {
  x: number;
  y: number;
}

interface Photo {
  file: Buffer;
  /** The middle of each shot, in pixels. */
  shots: Place[];
}

const SIDE = 1200;
const circle = (x: number, y: number, radius: number, look: string) =>
  `<circle cx="${x}" cy="${y}" r="${radius}" ${look} />`;
const shot = (x: number, y: number, radius: number, color: string) =>
  circle(x, y, radius, `fill="${color}" class="shot"`);

const paperHoles = [
  [600, 600],
  [470, 520],
  [760, 690],
  [640, 330],
  [330, 760],
] as const;
const targets = {
  paper: `<rect width="1200" height="1200" fill="#f4f1e8" />
    ${circle(600, 600, 420, 'fill="none" stroke="#111" stroke-width="14"')}
    ${paperHoles.map(([x, y]) => shot(x, y, 17, '#1c1a18')).join('')}`,
  // White flaps cover what was hit.
  board: `<rect width="1200" height="1200" fill="#2c2f33" />
    ${[0, 1, 2, 3, 4]
      .map((slot) =>
        slot % 2 === 0
          ? shot(200 + 200 * slot, 600, 62, '#f2f2f2')
          : circle(200 + 200 * slot, 600, 62, 'fill="#050505"'),
      )
      .join('')}`,
};

/** As a phone takes it by hand: from the side, out of focus, with grain and somebody's shadow. */
const asPhoto = `
  svg { transform: perspective(2600px) rotateY(14deg) rotateX(-9deg) rotate(4deg) scale(0.92); filter: blur(1.4px); }
  body { background: #6d6a60; }
  body::before, body::after { content: ''; position: fixed; inset: 0; z-index: 1; }
  body::before { background: linear-gradient(115deg, #0000 35%, #0008 60%); }
  body::after { opacity: 0.3; background: url("data:image/svg+xml,<svg xmlns='http://www.w3.org/2000/svg'><filter id='n'><feTurbulence baseFrequency='0.8' numOctaves='2'/></filter><rect width='1200' height='1200' filter='url(%23n)'/></svg>"); }`;

async function draw({ context }: Device, target: string, look: string): Promise<Photo> {
  const page = await context.newPage();
  await page.setViewportSize({ width: SIDE, height: SIDE });
  await page.setContent(
    `<style>body { margin: 0; overflow: hidden } svg { display: block } ${look}</style>
    <svg width="${SIDE}" height="${SIDE}">${target}</svg>`,
  );
  const file = await page.screenshot({ type: 'jpeg', quality: 85 });
  const shots = await page.locator('.shot').evaluateAll((circles) =>
    circles.map((each) => {
      const { x, y, width, height } = each.getBoundingClientRect();
      return { x: x + width / 2, y: y + height / 2 };
    }),
  );
  await page.close();
  return { file, shots };
}

async function detect({ page }: Device, button: string, file: Buffer): Promise<Place[]> {
  const chooser = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: button }).click();
  await (await chooser).setFiles({ name: 'target.jpg', mimeType: 'image/jpeg', buffer: file });
  await page.getByRole('button', { name: button, disabled: true }).waitFor();
  await page.getByRole('button', { name: button, disabled: false }).waitFor();
  const box = (await page.getByTestId('detection-photo').boundingBox())!;
  const marks = await page.getByTestId('detected-shot').all();
  const places = await Promise.all(marks.map((mark) => mark.boundingBox()));
  return places.map((mark) => ({
    x: ((mark!.x + mark!.width / 2 - box.x) / box.width) * SIDE,
    y: ((mark!.y + mark!.height / 2 - box.y) / box.height) * SIDE,
  }));
}

function compare(shots: Place[], marks: Place[]) {
  const isNear = (one: Place) => (other: Place) =>
    Math.hypot(one.x - other.x, one.y - other.y) < 12;
  const found = shots.filter((shot) => marks.some(isNear(shot))).length;
  const invented = marks.filter((mark) => !shots.some(isNear(mark))).length;
  return { found, missed: shots.length - found, invented };
}

journey('shots are found on drawn and on photographed targets, offline too', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const device = await kestrova.openDevice();
  await device.signIn(user);
  const { page } = device;
  await device.hasAllFiles();
  await page.goto('/shot-detection');
  await device.press('1 · Run OpenCV self-test');
  await device.see('OpenCV loaded ✓ — probe found 1 contour on a 5×5 image');

  const outcomes: Record<string, ReturnType<typeof compare>> = {};
  for (const [name, look] of Object.entries({ drawn: '', photographed: asPhoto })) {
    for (const [kind, button] of [
      ['paper', '2 · Paper target photo'],
      ['board', '2 · Biathlon board photo'],
    ] as const) {
      const { file, shots } = await draw(device, targets[kind], look);
      outcomes[`${kind}, ${name}`] = compare(shots, await detect(device, button, file));
    }
  }
  assert.deepEqual(outcomes, {
    'paper, drawn': { found: 5, missed: 0, invented: 0 },
    'board, drawn': { found: 3, missed: 0, invented: 0 },
    'paper, photographed': { found: 5, missed: 0, invented: 0 },
    'board, photographed': { found: 3, missed: 0, invented: 0 },
  });

  await device.loseNetwork();
  await page.goto('/shot-detection');
  await device.press('1 · Run OpenCV self-test');
  await device.see('OpenCV loaded ✓');
});

journey('only the file of its worker may make functions from text', async ({ server }) => {
  const policyOf = async (path: string) =>
    (await fetch(server.url + path)).headers.get('Content-Security-Policy');
  const { version } = createRequire(import.meta.url)('@techstark/opencv-js/package.json');
  assert.match((await policyOf('/openCvWorker.js'))!, /'unsafe-eval'/);
  for (const path of ['/', '/sw.js', `/opencv-${version}/opencv.js`]) {
    assert.doesNotMatch((await policyOf(path))!, /'unsafe-eval'/);
  }
});
