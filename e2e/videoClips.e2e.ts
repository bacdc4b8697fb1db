import assert from 'node:assert/strict';
import { giveBrowser } from './browsers';
import type { Device } from './device';
import { makeFilm } from './films';
import { journey } from './journey';

// Nobody is asked about this camera. It films 60 pictures a second.
giveBrowser('--use-fake-ui-for-media-stream', '--use-fake-device-for-media-stream=fps=60');
// A browser without windows wants it allowed as well.
const permissions = ['camera', 'microphone'];

/** Two seconds. */
const plan = { width: 640, height: 360, times: Array.from({ length: 121 }, (_, at) => at / 60) };

const openAnalyzer = async (device: Device) => {
  await device.openTab('home');
  await device.press('Tools');
  await device.press('Video Analyzer');
};

/** The latest one; its name is that of the button for another. */
const openAnalysis = (device: Device) => device.page.getByText('Single video').last().click();

async function pickFile(device: Device, name: string, buffer: Buffer): Promise<void> {
  const choosing = device.page.waitForEvent('filechooser');
  await device.press('Browse files…');
  await (await choosing).setFiles({ name, mimeType: 'video/mp4', buffer });
}

type Kept = 'clips' | 'recordings';

/** How many clips the browser keeps for the app, or parts of what it films, and a way to lose them. */
const clips = ({ page }: Device, change: 'count' | 'lose' = 'count', kept: Kept = 'clips') =>
  page.evaluate(
    ([change, kept]) =>
      new Promise<number>((resolve) => {
        const opening = indexedDB.open('kestrova-files');
        opening.onsuccess = () => {
          const files = opening.result.transaction('files', 'readwrite').objectStore('files');
          const range = IDBKeyRange.bound(`videoAnalyzer/${kept}/`, `videoAnalyzer/${kept}0`);
          const counting = files.count(range);
          if (change === 'lose') files.delete(range);
          files.transaction.oncomplete = () => resolve(counting.result);
        };
      }),
    [change, kept] as const,
  );

journey(
  'a clip is imported, found again without a network, and chosen again when it is lost',
  async (kestrova) => {
    const device = await kestrova.openDevice();
    const film = await makeFilm(kestrova, plan);
    const jana = await kestrova.createUser('Jana');
    await device.signIn(jana);

    await openAnalyzer(device);
    await device.press('New analysis');
    await device.press('Import video');
    device.expectOnConsole(/SAF import failed/);
    const halfCopied = film.subarray(0, film.length / 2);
    for (const broken of [Buffer.from('no film'), halfCopied]) {
      await pickFile(device, 'broken.mp4', broken);
      await device.see('The video could not be decoded.');
      await device.pressInDialog('OK');
    }
    // By the name that many phones give it this film is one that the browser can't read.
    const renamed = film.toString('latin1').replaceAll('avc1', 'hvc1');
    await pickFile(device, 'phone.mp4', Buffer.from(renamed, 'latin1'));
    await device.see('This browser can’t read HEVC videos.');
    await device.pressInDialog('OK');
    device.expectOnConsole(/Unsupported video codec/);
    const older = film.toString('latin1').replaceAll('avc1', 'mp4v');
    await pickFile(device, 'older.mp4', Buffer.from(older, 'latin1'));
    await device.see('MPEG-4 Visual videos can’t be read here.');
    await device.pressInDialog('OK');
    await pickFile(device, 'old.avi', Buffer.from('RIFF\0\0\0\0AVI LIST'));
    await device.see('AVI videos can’t be read here.');
    await device.pressInDialog('OK');
    await device.fillDisk();
    await pickFile(device, 'clip.mp4', film);
    await device.see('There is no room for this video.');
    await device.emptyDisk();
    await device.pressInDialog('OK');
    assert.equal(await clips(device), 0);

    await pickFile(device, 'clip.mp4', film);
    await device.press('60 frames per second');
    await device.press('Step forward one frame');
    await device.press('Text');
    const { x, y, width, height } = (await device.page.locator('main canvas').boundingBox())!;
    const middle = [x + width / 2, y + height / 2] as const;
    await device.page.waitForFunction(
      ([x, y]) => document.elementFromPoint(x, y)?.tagName === 'svg',
      middle,
    );
    await device.page.mouse.click(...middle);
    await device.page.getByLabel('Enter label').fill('hip');
    await device.page.keyboard.press('Enter');
    const label = device.page.locator('svg').getByText('hip').last();
    await label.waitFor();

    await device.loseNetwork();
    await device.page.reload();
    await openAnalyzer(device);
    await openAnalysis(device);
    await device.page.getByRole('button', { name: 'Play', exact: true }).waitFor();
    await device.findNetwork();

    await clips(device, 'lose');
    await device.page.reload();
    await openAnalyzer(device);
    await openAnalysis(device);
    await device.press('Choose the video again');
    await device.see('No videos found in your library.');
    const times = plan.times.slice(0, 60);
    await pickFile(device, 'other.mp4', await makeFilm(kestrova, { ...plan, times }));
    await device.press('60 frames per second');
    await device.see('Use another video?');
    await device.pressInDialog('Cancel');
    await device.press('Choose the video again');
    const sent = await makeFilm(kestrova, { ...plan, width: 320, height: 176 });
    await pickFile(device, 'sent.mp4', sent);
    await device.press('60 frames per second');
    await device.seeNoMore('Source video no longer available');
    await label.waitFor();
    assert.equal(await clips(device), 1);
  },
);

journey(
  'a clip is filmed, serves another analysis, and is nobody else’s on the device',
  async (kestrova) => {
    const device = await kestrova.openDevice({ permissions });
    const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
    await device.signIn(jana);
    await openAnalyzer(device);
    await device.press('Record');
    await device.press('Frame rate: 60');
    await device.press('Start recording');
    await device.press('Done');
    await device.page.getByRole('button', { name: 'Play', exact: true }).waitFor();
    assert.equal(await clips(device), 1);

    await openAnalyzer(device);
    await device.press('New analysis');
    await device.press('Import video');
    await device.page.getByRole('button', { name: 'Video', exact: true }).click();
    await device.press('60 frames per second');
    await device.page.getByRole('button', { name: 'Play', exact: true }).waitFor();
    assert.equal(await clips(device), 1);

    await device.signOut();
    await device.signIn(petr);
    await openAnalyzer(device);
    await device.see('No analyses yet');
    await device.signOut();
    await device.signIn(jana);
    await openAnalyzer(device);
    await openAnalysis(device);
    await device.page.getByRole('button', { name: 'Play', exact: true }).waitFor();
  },
);

journey('what was filmed until a reload is there afterwards', async (kestrova) => {
  const device = await kestrova.openDevice({ permissions });
  await device.signIn(await kestrova.createUser('Jana'));
  await openAnalyzer(device);
  await device.press('New analysis');
  await device.press('Rename analysis');
  await device.page.getByLabel('Analysis name').fill('Sprint');
  await device.page.keyboard.press('Enter');
  await device.press('Record');
  await device.press('Start recording');
  // The note, what all films begin with, and two seconds.
  while ((await clips(device, 'count', 'recordings')) < 4) await device.page.waitForTimeout(100);

  await device.page.reload();
  await openAnalyzer(device);
  await device.press('Sprint');
  await device.page.getByRole('button', { name: 'Play', exact: true }).waitFor();
  assert.equal(await clips(device), 1);
  await device.press('Options');
  await device.press('Delete analysis');
  await device.pressInDialog('Delete');
  while ((await clips(device, 'count', 'recordings')) > 0) await device.page.waitForTimeout(100);
  assert.equal(await clips(device), 0);
});

journey('what a phone films after it was turned is seen unstretched', async (kestrova) => {
  const device = await kestrova.openDevice({ permissions });
  const { page } = device;
  await device.signIn(await kestrova.createUser('Jana'));
  // A white wall, upright at first.
  await page.evaluate(() => {
    const camera = Object.assign(document.createElement('canvas'), { width: 360, height: 640 });
    const context = camera.getContext('2d')!;
    setInterval(() => {
      context.fillStyle = '#ffffff';
      context.fillRect(0, 0, camera.width, camera.height);
    }, 30);
    navigator.mediaDevices.getUserMedia = async () => camera.captureStream(30);
    Object.assign(window, { camera });
  });
  await openAnalyzer(device);
  await device.press('Record');
  await device.press('Start recording');
  const filmParts = async (count: number) => {
    while ((await clips(device, 'count', 'recordings')) < count) await page.waitForTimeout(100);
  };
  await filmParts(3);
  await page.evaluate('void Object.assign(camera, { width: 640, height: 360 })');
  await filmParts(7);
  await device.press('Done');

  const seeWall = (isAtTop: boolean) =>
    page.waitForFunction((isAtTop) => {
      const picture = document.querySelector<HTMLCanvasElement>('canvas');
      const copy = new OffscreenCanvas(1, 8).getContext('2d', { willReadFrequently: true })!;
      if (picture) copy.drawImage(picture, 0, 0, 1, 8);
      const { data } = copy.getImageData(0, 0, 1, 8);
      return data[4 * 4]! > 200 && data[0]! > 200 === isAtTop;
    }, isAtTop);
  await seeWall(true);
  const timeline = (await page.getByRole('slider').boundingBox())!;
  await page.mouse.click(timeline.x + timeline.width * 0.9, timeline.y + timeline.height / 2);
  await seeWall(false);
});

journey('a full disk ends a recording, and what was filmed is kept', async (kestrova) => {
  const device = await kestrova.openDevice({ permissions });
  await device.signIn(await kestrova.createUser('Jana'));
  device.expectOnConsole(/A part was not kept/, /save recording failed/);
  const film = async () => {
    await openAnalyzer(device);
    await device.press('Record');
    const before = await clips(device, 'count', 'recordings');
    await device.press('Start recording');
    while ((await clips(device, 'count', 'recordings')) < before + 4) {
      await device.page.waitForTimeout(100);
    }
  };
  const playButton = device.page.getByRole('button', { name: 'Play', exact: true });
  await film();
  await device.fillDisk();
  await device.see('There is no room for this video.');
  await device.emptyDisk();
  await openAnalyzer(device);
  await openAnalysis(device);
  await playButton.waitFor();

  await film();
  await device.fillDisk(10_000);
  await device.see('The storage is full, so recording has stopped.');
  await device.pressInDialog('OK');
  await playButton.waitFor();
  assert.equal(await clips(device), 2);
});
