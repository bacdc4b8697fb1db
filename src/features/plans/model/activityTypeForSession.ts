import type { ActivityType } from '@/features/diary/model/diaryActivity';
import type { PlannedSessionType } from './plannedSessionType';

/** Their names don't say it. */
const activityTypes: { [type in PlannedSessionType]?: ActivityType } = {
  endurance_lsd: 'running',
  endurance_tempo: 'running',
  endurance_interval: 'running',
  endurance_hill: 'running',
};

/** The first one that a type's name holds decides. */
const words: [word: string, type: ActivityType][] = [
  ['strength', 'strength'],
  ['rest', 'rest'],
  ['roller', 'roller_skiing'],
  ['ski', 'skiing'],
  ['shoot', 'shooting'],
  ['run', 'running'],
  ['cycl', 'cycling'],
  ['bike', 'cycling'],
  ['swim', 'swimming'],
  ['walk', 'walking'],
];

/** What a planned session is in the diary. The server may send types that this app doesn't know. */
export function getActivityTypeForSession(type: PlannedSessionType): ActivityType {
  const name = type.toLowerCase();
  return activityTypes[type] ?? words.find(([word]) => name.includes(word))?.[1] ?? 'other';
}
