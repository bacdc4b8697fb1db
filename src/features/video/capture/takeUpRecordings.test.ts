import { appStore } from '@/data/store/appStore';
import { files } from '@/platform/files';
import { findCutRecordings } from '@/platform/video/cutRecordings';
import { videoEngine } from '@/platform/video/videoEngine';
import { makeUser } from '@/testing/factories';
import { takeUpRecordings } from './takeUpRecordings';

jest.mock('@/platform/video/cutRecordings', () => ({ findCutRecordings: jest.fn() }));
jest.mock('@/platform/video/videoEngine', () => ({ videoEngine: { probe: jest.fn() } }));

const HOUR_MS = 60 * 60 * 1000;

test.each([
  { owner: 'jana', ageHours: 100, becomes: ['film'], discarded: 0 },
  { owner: 'petr', ageHours: 2, becomes: [], discarded: 0 },
  { owner: 'petr', ageHours: 25, becomes: [], discarded: 1 },
])('Jana finds what $owner filmed $ageHours hours ago: $becomes', async (sample) => {
  const { owner, ageHours, becomes, discarded } = sample;
  appStore.setState({ user: makeUser({ id: 'jana' }), videoProjects: [] });
  await files.writeText('videoAnalyzer/clips/film', 'film');
  const size = { width: 1280, height: 720 };
  jest.mocked(videoEngine.probe).mockResolvedValue({ ...size, rotation: 0, durationSec: 3 });
  const discard = jest.fn();
  const plan = {
    userId: owner,
    asked: { ...size, fps: 60 },
    target: { projectId: 'gone', slotIndex: 0 },
  };
  jest.mocked(findCutRecordings).mockResolvedValue([
    {
      note: JSON.stringify(plan),
      startedAt: new Date(Date.now() - ageHours * HOUR_MS),
      keep: async () => 'content://kestrova/film',
      discard,
    },
  ]);
  await takeUpRecordings();
  const clips = appStore.getState().videoProjects.map(({ slots }) => slots[0]!.video.videoId);
  expect(clips).toEqual(becomes.map((name) => `content://kestrova/${name}`));
  expect(discard).toHaveBeenCalledTimes(discarded);
});
