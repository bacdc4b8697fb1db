import {
  type DiaryWizardActivity,
  wizardActivitiesToDiaryActivities,
  wizardShootingSessionIds,
} from './wizardResult';

const shot = (id: string, shootingSessionIds: string[] | null, heartRateAvg?: number) =>
  ({ id, activityType: 'shooting', shootingSessionIds, heartRateAvg }) as DiaryWizardActivity;

test('activities of the wizard become records with the same ids, in order', () => {
  const activities = [shot('a', ['A'], 300), shot('b', null), shot('c', ['A', 'B'])];
  const records = wizardActivitiesToDiaryActivities(activities, 'entry');
  expect(records).toMatchObject([
    { id: 'a', diary_entry_id: 'entry', heart_rate_avg: 250, sort_order: 0 },
    { id: 'b', diary_entry_id: 'entry', heart_rate_avg: null, sort_order: 1 },
    { id: 'c', diary_entry_id: 'entry', heart_rate_avg: null, sort_order: 2 },
  ]);
  expect(wizardShootingSessionIds(activities)).toEqual(['A', 'A', 'B']);
});
