import type { DiaryTemplate } from '@/features/diary/model/diaryTemplate';
import type { FitnessAggregate } from '@/features/health/model/fitnessMetric';
import type { AthleteConnection } from '@/features/sharing/model/athleteConnection';
import type {
  AthleteShare,
  EquipmentShare,
  EventShare,
  TeamShare,
} from '@/features/sharing/model/shares';
import type { Shot } from '@/features/shooting/model/shot';
import { type RecordKind, type RecordRows, recordKinds } from '@/shared/recordKinds';
import { STORAGE_KEYS } from './keys';
import type { YearlyKind } from './yearlyLists';

/** The lists that can be written together, by the names that the store gives them too. */
export interface Collections extends RecordRows {
  /** They travel with their sessions. */
  shots: Shot;
  // The server's own.
  athleteShares: AthleteShare;
  eventShares: EventShare;
  teamShares: TeamShare;
  equipmentShares: EquipmentShare;
  athleteConnections: AthleteConnection;
  diaryTemplates: DiaryTemplate;
  fitnessAggregates: FitnessAggregate;
}

export type CollectionName = keyof Collections;
export type CollectionRow<Name extends CollectionName> = Collections[Name];
export type RecordCollection = keyof RecordRows;
export type RecordOf<Name extends RecordCollection> = CollectionRow<Name>;

/** Parents first. Cycle settings are no list, but an object by athlete. */
export const recordCollections = Object.keys(recordKinds).filter(
  (name) => name !== 'cycleSettings',
) as RecordCollection[];

export const collectionOfType: ReadonlyMap<string, RecordCollection> = new Map(
  recordCollections.map((name) => [recordKinds[name].type, name]),
);

export const recordKey = ({ list }: RecordKind) => `@kestrova:${list}`;

export const collectionKeys: Record<CollectionName, string> = {
  ...(Object.fromEntries(
    recordCollections.map((name) => [name, recordKey(recordKinds[name])]),
  ) as Record<RecordCollection, string>),
  shots: STORAGE_KEYS.SHOTS,
  athleteShares: STORAGE_KEYS.ATHLETE_SHARES,
  eventShares: STORAGE_KEYS.EVENT_SHARES,
  teamShares: STORAGE_KEYS.TEAM_SHARES,
  equipmentShares: STORAGE_KEYS.EQUIPMENT_SHARES,
  athleteConnections: STORAGE_KEYS.ATHLETE_CONNECTIONS,
  diaryTemplates: STORAGE_KEYS.DIARY_TEMPLATES,
  fitnessAggregates: STORAGE_KEYS.FITNESS_AGGREGATES,
};

export const collectionNames = Object.keys(collectionKeys) as CollectionName[];

/** Whether it grows with the years: the app stands before such lists are read. */
export function isLongCollection(name: CollectionName): boolean {
  if (name === 'shots' || name === 'fitnessAggregates') return true;
  return name in recordKinds && 'isLong' in recordKinds[name as RecordCollection];
}

/** Lists whose plain writes keep rows with equal ids; everywhere else an id stands once. */
export const collectionsWithRepeatedIds: ReadonlySet<CollectionName> = new Set([
  'trainingPlans',
  'planCompletions',
  'athleteAvailabilities',
  'dailySleeps',
  'fitnessMetrics',
  'fitnessAggregates',
]);

const childrenOf = (type: string) =>
  recordCollections.flatMap((name) => {
    const { day, parents }: RecordKind = recordKinds[name];
    const isChild = !day && parents[0]?.type === type;
    return isChild ? [[collectionKeys[name], parents[0]!.field] as const] : [];
  });

/** The lists that lie by athlete and year; what belongs to a record lies with it. */
export const yearlyKinds: readonly YearlyKind[] = [
  ...recordCollections.flatMap((name) => {
    const { day, type }: RecordKind = recordKinds[name];
    const shots =
      name === 'shootingSessions' ? [[collectionKeys.shots, 'shooting_session_id']] : [];
    const lists = [[collectionKeys[name], 'id'], ...childrenOf(type), ...shots];
    return day ? { day, lists: lists as unknown as YearlyKind['lists'] } : [];
  }),
  // Few, but a single one is as long as a list.
  { day: 'start_date', lists: [[collectionKeys.trainingPlans, 'id']] },
  { day: 'date', lists: [[collectionKeys.fitnessAggregates, 'id']] },
];
