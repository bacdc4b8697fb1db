import { athleteName } from '@/features/athletes/model/athleteName';

interface AffectedAthlete {
  id: string;
  firstname?: string | null;
  lastname?: string | null;
}

interface OtherUser {
  name?: string | null;
  email?: string | null;
}

/** What becomes of the user's athletes when the account is deleted. */
export interface DeletionPreview {
  /** They pass to another user by themselves. */
  auto_transfer: (AffectedAthlete & { new_owner: OtherUser })[];
  /** The user picks who receives them, or that they are deleted. */
  needs_selection: (AffectedAthlete & {
    shared_with?: (OtherUser & { user_id: string | number })[];
  })[];
  will_be_deleted: (AffectedAthlete & { is_guest: boolean })[];
  total_athletes: number;
}

export const EMPTY_DELETION_PREVIEW: DeletionPreview = {
  auto_transfer: [],
  needs_selection: [],
  will_be_deleted: [],
  total_athletes: 0,
};

/** An athlete who passes to another user when the account is deleted. */
export interface OwnershipTransfer {
  athlete_id: string;
  new_owner_id: string | number;
}

/** By athlete: the user who takes over. Without one the athlete is deleted. */
export type Decisions = Readonly<Record<string, string>>;

export function athleteDisplayName({ firstname, lastname }: Omit<AffectedAthlete, 'id'>): string {
  return athleteName({ firstname: firstname?.trim(), lastname: lastname?.trim() });
}

export function ownerDisplayName({ name, email }: OtherUser): string {
  return name?.trim() || email?.trim() || '';
}

/** A decision for somebody whom the preview no longer names counts as none. */
export function buildOwnershipTransfers(
  preview: DeletionPreview | null,
  decisions: Decisions,
): OwnershipTransfer[] {
  return (preview?.needs_selection ?? []).flatMap(({ id, shared_with = [] }) => {
    const heir = shared_with.find(({ user_id }) => String(user_id) === decisions[id]);
    return heir ? { athlete_id: id, new_owner_id: heir.user_id } : [];
  });
}

export function countAthletesToBeDeleted(
  preview: DeletionPreview | null,
  decisions: Decisions,
): number {
  if (!preview) return 0;
  const { will_be_deleted, needs_selection } = preview;
  const saved = buildOwnershipTransfers(preview, decisions).length;
  return will_be_deleted.length + needs_selection.length - saved;
}
