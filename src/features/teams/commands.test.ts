import { storage } from '@/data/storage/storage';
import { startAnew } from '@/server/auth/fakeServer';
import { makeAthleteTeam, makeTeam } from '@/testing/factories';
import { addMember, removeMember } from './commands';

beforeEach(startAnew);

test('two quick taps make one member', async () => {
  await storage.setTeams([makeTeam({ id: 'team' })]);
  await Promise.all([addMember('team', 'ida'), addMember('team', 'ida'), addMember('team', 'jan')]);
  const members = await storage.getAthleteTeams();
  expect(members.map(({ athlete_id }) => athlete_id)).toEqual(['ida', 'jan']);
});

test('who was added on two devices leaves the team with one tap', async () => {
  const members = ['ida', 'ida', 'jan'].map((athlete_id, index) =>
    makeAthleteTeam({ id: `${index}`, athlete_id, team_id: 'team' }),
  );
  await storage.setAthleteTeams(members);
  await removeMember('team', 'ida');
  expect(await storage.getAthleteTeams()).toEqual([members[2]]);
});
