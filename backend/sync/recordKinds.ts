import type { ConsentType } from '@/features/account/model/consents';
import { kindOfType, recordKinds as kinds, type RecordKind } from '@/shared/recordKinds';

export { kindOfType, type Parent, type RecordKind } from '@/shared/recordKinds';

/** What a pushed item holds; only the fields that a rule reads are named. */
export type Item = {
  id: string;
  deleted?: boolean;
  revision?: number;
  /** See `joinFields`. */
  former?: Record<string, unknown[]>;
  /** The server had this state and has lost it; `former` tells what was edited since. */
  is_sent_again?: boolean;
} & Record<string, unknown>;

/** Owned, shared and seen by themselves; all other records go with one of them. */
export type RootType = 'athlete' | 'event' | 'equipment' | 'team';
export const rootTypes: ReadonlySet<string> = new Set<RootType>([
  'athlete',
  'event',
  'equipment',
  'team',
]);
export const isRootType = (type: string): type is RootType => rootTypes.has(type);

/** In the order of applying them: parents first. */
export const recordKinds: readonly RecordKind[] = Object.values(kinds);

/** Of these somebody may have hundreds of thousands. */
export const longTypes = recordKinds.filter(({ isLong }) => isLong).map(({ type }) => type);
/** Planned sessions travel inside their plan and so have no kind. */
export const shortTypes = [
  ...recordKinds.filter(({ isLong }) => !isLong).map(({ type }) => type),
  'planned_session',
];

/** The records that may only be kept with this consent; without one, all that need any. */
export const typesUnder = (consent?: ConsentType): string[] =>
  recordKinds
    .filter((kind) => (consent ? kind.consent === consent : kind.consent))
    .map(({ type }) => type);
export const healthTypes = typesUnder();

/** The type of root that such records go with, unless it is an athlete, whose records have rules of their own. */
export function rootOfParent({ parents: [first] }: RecordKind): RootType | null {
  return first && first.type !== 'athlete' && isRootType(first.type) ? first.type : null;
}

export const parentTypes = (type: string): string[] =>
  kindOfType.get(type)?.parents.map((parent) => parent.type) ?? ['training_plan'];
