import type { SharePermission } from '@/shared/records';

/** Another account's access to a record. Only the server makes and changes grants. */
interface Share {
  id: string;
  shared_with_user_id: string;
  permission: SharePermission;
}

export interface AthleteShare extends Share {
  athlete_id: string;
}

export interface EventShare extends Share {
  event_id: string;
}

export interface TeamShare extends Share {
  team_id: string;
}

export interface EquipmentShare extends Share {
  equipment_id: string;
}

/** An address that the user shared with lately. */
export interface RecentShareEmail {
  /** In lower case. */
  email: string;
  name?: string;
  lastUsed: string;
}

export type ShareableType = 'athlete' | 'event' | 'team' | 'equipment';

/** What the user shares, or says who else sees it. */
export interface ItemToShare {
  type: ShareableType;
  itemId: string;
  /** As people read it. */
  itemName: string;
}

/** One who has access to an item; the two texts are empty when the server doesn't tell. */
export interface SharedUser {
  /** The grant's id. */
  id: string;
  user_id: string;
  email: string;
  name: string;
  permission: SharePermission;
}

/** One who sees an athlete because of a team. */
export interface TeamReader {
  user_id: string;
  name: string;
  team_name: string;
  permission: SharePermission;
}

/** An invitation to an address that has no account yet. */
export interface PendingShare {
  id: string;
  email: string;
  permission: SharePermission;
  expires_at?: string | null;
}

/** So long a code to scan can be used. */
export const SHARE_CODE_MINUTES = 15;

/** A short-lived code that gives access to whoever redeems it. */
export interface ShareToken {
  token: string;
  expires_at: string;
}

export interface ShareRedemption {
  type: ShareableType;
  item_id: string;
  item_name: string;
  permission: SharePermission;
}
