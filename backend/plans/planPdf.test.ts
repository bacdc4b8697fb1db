/** @jest-environment node */
import type { Server } from '../createServer';
import { freshDatabase } from '../testing/freshDatabase';
import { newRow } from '../testing/newRow';
import { readPdf } from '../testing/readPdf';
import { connectAthlete } from '../testing/sharing';
import { signInTwo } from '../testing/signIn';

const database = freshDatabase('SQLite');
let server: Server;
beforeAll(async () => {
  server = await database.startServer();
});

/** Two weeks that are over, the first with a session that was done late and one that was missed. */
async function trainTwoWeeks() {
  const users = await signInTwo(server);
  const athlete = newRow({ firstname: 'Paweł', lastname: 'Żółć' });
  const run = newRow({
    session_type: 'endurance_lsd',
    day_of_week: 2,
    title: 'Dlouhý běh přes kopečky',
    planned_time: '09:30',
    distance_km: 12.5,
    intensity: 4,
    shooting_targets: { prone_count: 2, standing_count: 2 },
    coach_notes: 'Spokojnie, bez pośpiechu',
  });
  const strength = newRow({ session_type: 'strength_core', day_of_week: 1, duration_minutes: 45 });
  const weeks = [
    newRow({ week_number: 2, name: 'Ostrá příprava', planned_sessions: [] }),
    newRow({
      week_number: 1,
      intensity: 'high',
      targets: { shooting_sessions: 3 },
      planned_sessions: [run, strength],
    }),
  ];
  const plan = newRow({
    athlete_id: athlete.id,
    name: 'Zimní příprava',
    status: 'active',
    type: 'build',
    start_date: '2026-01-05',
    end_date: '2026-01-18',
    created_at: '2026-01-02T09:00:00Z',
    goals: ['Trafić więcej niż w zeszłym roku'],
    weeks,
  });
  const done = { status: 'completed', completed_date: '2026-01-08' };
  await users.phone.sync({
    athletes: [athlete],
    training_plans: [plan],
    plan_completions: [newRow({ planned_session_id: run.id, ...done })],
  });
  const get = async (
    { token }: { token: string },
    language: string,
    { id }: { id: string } = plan,
  ) => {
    const headers = { Authorization: `Bearer ${token}`, 'Accept-Language': language };
    const address = `${server.url}/api/training-plans/${id}/export-pdf`;
    const answer = await fetch(address, { headers });
    return { status: answer.status, content: new Uint8Array(await answer.arrayBuffer()) };
  };
  return { ...users, athlete, get };
}

test.each([
  {
    language: 'cs',
    texts: [
      '50 %',
      'Aktivní',
      'Hotovo: 1',
      'Týden 1',
      'Vysoká',
      '3× střelba',
      'Středně',
      'o 2 dny později',
      'Po',
    ],
  },
  {
    language: 'pl',
    texts: ['50%', 'Aktywny', 'Tydzień 1', 'Wysoka', 'Średnio'],
  },
])(
  'the plan in the reader’s language, with all letters: $language',
  async ({ language, texts }) => {
    const { phone, get } = await trainTwoWeeks();
    const { status, content } = await get(phone, language);
    expect(status).toBe(200);
    const text = readPdf(content).join(' ');
    const written = [
      'Zimní příprava',
      'Paweł Żółć',
      'Trafić więcej niż w zeszłym roku',
      '1/2',
      'Dlouhý běh přes kopečky',
      'Spokojnie, bez pośpiechu',
      '12,5 km',
      'Ostrá příprava',
    ];
    for (const part of [...written, ...texts]) expect(text).toContain(part);
  },
);

test('says nothing of how far the athlete is who withholds the logs', async () => {
  const { phone, laptop, other, athlete, get } = await trainTwoWeeks();
  await connectAthlete(server, athlete.id, other);
  const told = async () => {
    const text = readPdf((await get(phone, 'en')).content).join(' ');
    return ['50%', '1/2', 'Missed', '0%', '0/2'].filter((part) => text.includes(part));
  };
  expect(await told()).toEqual(['50%', '1/2', 'Missed', '0%']);
  await laptop.call('POST /consent/restriction', { purposes: ['coach_access'] });
  expect(await told()).toEqual([]);
});

test('calls no template a draft', async () => {
  const { phone, get } = await trainTwoWeeks();
  const template = newRow({ name: 'Winter', type: 'build', status: 'draft', is_template: true });
  await phone.sync({ training_plans: [template] });
  const text = readPdf((await get(phone, 'en', template)).content).join(' ');
  expect(text).toContain('Build');
  expect(text).not.toContain('Draft');
});

test('nobody else gets it', async () => {
  const { laptop, get } = await trainTwoWeeks();
  expect((await get(laptop, 'en')).status).toBe(404);
});
