import { makeAthlete, makeTrainingPlan, makeUser } from '@/testing/factories';
import { planRightsIn } from './planRights';

const foreign = { user_id: 'somebody else' };
const editor = { ...foreign, is_shared: true, shared_permission: 'edit' } as const;

test.each([
  { who: 'the owner', athlete: {}, plan: {}, may: { canLog: true, canEdit: true } },
  { who: 'an editor', athlete: editor, plan: foreign, may: { canLog: true, canEdit: false } },
  {
    who: 'the owner who lost the athlete',
    athlete: foreign,
    plan: {},
    may: { canLog: false, canEdit: false },
  },
  {
    who: 'the owner of a template',
    athlete: {},
    plan: { athlete_id: null },
    may: { canLog: true, canEdit: true },
  },
  {
    who: 'the reader of a template',
    athlete: {},
    plan: { ...foreign, athlete_id: null },
    may: { canLog: false, canEdit: false },
  },
])('$who may: $may', ({ athlete, plan, may }) => {
  const records = {
    user: makeUser(),
    athletes: [makeAthlete(athlete)],
    athleteConnections: [],
    teams: [],
    athleteTeams: [],
  };
  expect(planRightsIn(records, makeTrainingPlan(plan))).toEqual(may);
});
