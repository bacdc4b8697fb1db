import type { Transaction } from 'kysely';
import type { SyncReason } from '@/shared/syncConflict';
import type { Session } from '../../accounts/sessions';
import type { Tables } from '../../database/tables';
import type { Access } from '../access';
import type { ChangeSet, Unstamped } from '../changeSet';
import type { Clock } from '../clock';
import type { KeptRecords } from '../keptRecords';
import type { Item, RecordKind } from '../recordKinds';
import type { StoredRecord } from '../records';

/** The push that a rule is a part of. */
export interface PushContext {
  readonly transaction: Transaction<Tables>;
  readonly session: Session;
  readonly clock: Clock;
  readonly access: Access;
  readonly records: ChangeSet;
  readonly kept: KeptRecords;
  /** Whose the record is once this push has written it. */
  ownerOf(kind: RecordKind, stored: StoredRecord | undefined): string;
}

type Data = StoredRecord['data'];
type FormerRows = Record<'shots' | 'weeks', readonly unknown[]>;

/**
 * What differs for one kind of record when devices send it, in the order in which a push asks. Who may
 * write it stands in `rights.ts`, and where it lies in `placement.ts`.
 */
export interface KindRules {
  /** Reads what the other rules need, once for all items of a request. */
  prepare?(push: PushContext, items: readonly Item[]): Promise<void>;
  /** The item takes away the right to change what belongs to it, and the request may do both. */
  comesLast?(push: PushContext, item: Item): boolean;
  /** Puts fields back that an edit can't change, or not everybody's. */
  restoreFields?(push: PushContext, item: Item, stored: StoredRecord | undefined): void;
  /** The record goes on without a parent whose share has ended, if that is one that it outlives. */
  outlivesShares?: boolean;
  /** Whether the item gives way, without a question, to what was edited or deleted meanwhile. */
  yields?(item: Item, stored: Data): boolean;
  /**
   * For a new record: lets it take in the one that is there already, and gives that one under the new id. Then the
   * device's values are joined with it by field.
   */
  takeTwinIn?(
    push: PushContext,
    item: Item,
    former?: Item['former'],
  ): Promise<StoredRecord | undefined>;
  /** Besides missing rights. */
  refusal?(parents: readonly (StoredRecord | undefined)[]): SyncReason | null;
  /** Completes what is about to be stored. */
  fillData?(push: PushContext, data: Data, item: Item, stored: StoredRecord | undefined): void;
  /**
   * Lays what the device has done to rows inside the record over the stored ones; `former` names these
   * rows as `joinRows` reads them. Gives the fields that the user has to decide about: they stay as stored.
   */
  joinRows?(
    joined: Item,
    item: Item,
    stored: Data,
    former: FormerRows,
    isNews: () => boolean,
  ): string[];
  /** For apps that don't name what they changed: brings another device's edit into the data; false when the user has to decide. */
  joinEdits?(data: Data, item: Item, stored: StoredRecord): boolean;
  /**
   * Whether two records of one athlete with the same `lookup` tell the same thing. One of them stays: the
   * later one, and one that was entered by hand before an import. Kinds with `isOneADay` need no such rule.
   */
  isSameThing?(one: Unstamped, other: Unstamped): boolean;
  /** With `isOneOnly`: whether the new record stays instead of the first one. */
  replacesFirst?(push: PushContext, record: Unstamped, first: StoredRecord): Promise<boolean>;
  /** With `isOneOnly`: what the record that stays learns from the other one; else its empty fields are filled. */
  joinTwins?(kept: Data, other: Data): Data;
  /** With `isOneOnly`: whoever deletes one by mistake makes a new one, and edits of the old one count there. */
  comesBack?: boolean;
  /** Whether the item makes a deleted record anew under its id. If not, it is an edit that came too late. */
  beginsAnew?(item: Item): boolean;
  /** An edit of a deleted record as one of another record, if there is something to save. */
  goOnElsewhere?(push: PushContext, item: Item, deleted: StoredRecord): Promise<Item | null>;
  /** What follows from a record that has just been written. */
  follow?(push: PushContext, saved: StoredRecord, before: StoredRecord | undefined): Promise<void>;
  /** Lets go of a record that others keep; false when it has to be deleted. */
  leave?(push: PushContext, stored: StoredRecord): Promise<boolean>;
  /**
   * For a record that a device wanted to delete and that stays. Gives what else it has dropped with it: it
   * doesn't tell, since the server would do the same.
   */
  giveBack?(push: PushContext, stored: StoredRecord): Promise<StoredRecord[]>;
}
