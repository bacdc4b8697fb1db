import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { dropDialogs, useDialogs } from '@/shared/dialogs';
import { makeAthleteTeam, makeTeam, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { addMember, leaveTeam, removeMember } from './commands';

beforeEach(startAnew);
afterEach(dropDialogs);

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

describe('leaving a shared team', () => {
  const detach = 'DELETE /teams/team/detach';
  beforeEach(async () => {
    appStore.setState({ user: makeUser(), isAuthenticated: true });
    await storage.setTeams([makeTeam({ id: 'team', is_shared: true, shared_permission: 'edit' })]);
    await addMember('team', 'ida');
  });

  test('waits until all is sent', async () => {
    server.answers['POST /sync'] = () => new Refusal(422);
    expect(await leaveTeam('team')).toBe(false);
    expect(server.heard('detach')).toEqual([]);
    expect(await storage.getTeams()).toHaveLength(1);
    expect(useDialogs.getState()).toMatchObject([{ title: 'Error', message: 'Sync failed' }]);
  });

  test('leaves the team as it is when the server refuses', async () => {
    server.answers[detach] = () => new Refusal(403, { message: 'Not now' });
    expect(await leaveTeam('team')).toBe(false);
    expect(await storage.getAthleteTeams()).toHaveLength(1);
  });

  test('takes the team off the device, also one that is shared no longer, and deletes nothing', async () => {
    server.answers[detach] = () => new Refusal(404);
    expect(await leaveTeam('team')).toBe(true);
    expect(await storage.getTeams()).toEqual([]);
    expect(await storage.getAthleteTeams()).toEqual([]);
    expect(await storage.getPendingChanges()).toEqual([]);
  });
});
