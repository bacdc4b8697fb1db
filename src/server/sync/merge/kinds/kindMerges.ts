import type { RecordCollection } from '@/data/storage/collections';
import type { ServerMerge } from '../serverMerge';
import { mergeAthletes } from './athletes';
import { mergeActivities } from './diaryActivities';
import { mergeEntries } from './diaryEntries';
import { mergeEventAthletes } from './eventAthletes';
import { mergeEvents } from './events';
import { mergeImported } from './importedValues';
import { mergeCompletions } from './planCompletions';
import { mergeSessions } from './shootingSessions';
import { mergePlans } from './trainingPlans';

/** Brings in what the server sent of one kind, and gives the ids of the records that are gone. */
type KindMerge = (merging: ServerMerge) => Promise<Set<string>>;

/** Of the kinds that need more than laying the server's rows over the stored ones. */
export const kindMerges: { [Name in RecordCollection]?: KindMerge } = {
  events: mergeEvents,
  eventAthletes: mergeEventAthletes,
  athletes: mergeAthletes,
  shootingSessions: mergeSessions,
  diaryEntries: mergeEntries,
  diaryActivities: mergeActivities,
  trainingPlans: mergePlans,
  planCompletions: mergeCompletions,
  dailySleeps: mergeImported('dailySleeps'),
  fitnessMetrics: mergeImported('fitnessMetrics'),
  femaleCycleBbt: mergeImported('femaleCycleBbt'),
};
