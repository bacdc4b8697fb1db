interface AffectedAthlete {
  id: string;
  firstname: string;
  lastname: string;
}

/** What becomes of the user's athletes when the account is deleted. */
export interface DeletionPreview {
  /** They pass to another user by themselves. */
  auto_transfer: (AffectedAthlete & { new_owner: { name: string; email: string } })[];
  /** The user picks who receives them, or that they are deleted. */
  needs_selection: (AffectedAthlete & {
    shared_with: { user_id: string; name: string; email: string }[];
  })[];
  will_be_deleted: (AffectedAthlete & { is_guest: boolean })[];
  total_athletes: number;
}
