import type { HealthSharingFlags } from '@/features/health/model/healthSharing';
import type { TargetOrder } from '@/features/shooting/model/targetOrder';
import type { HrZoneSettings } from '@/features/trainingload/model/hrZoneSettings';
import type { SyncedRecord } from '@/shared/records';

export type Gender = 'male' | 'female' | 'other';

export const SOCIAL_PLATFORMS = [
  'instagram',
  'facebook',
  'twitter',
  'tiktok',
  'youtube',
  'strava',
  'linkedin',
  'website',
] as const;

export type SocialPlatform = (typeof SOCIAL_PLATFORMS)[number];

export interface AthleteLink {
  url: string;
  platform: SocialPlatform | null;
  label?: string;
}

export interface Athlete extends SyncedRecord {
  /** The owner. */
  user_id: string;
  firstname: string;
  /** Empty for a guest of an event. */
  lastname: string;
  gender?: Gender | null;
  birth_date?: string | null;
  /** Kilograms. */
  weight?: number | null;
  /** Centimetres. */
  height?: number | null;
  tshirt_size?: string | null;
  trousers_size?: string | null;
  email?: string | null;
  phone?: string | null;
  links?: AthleteLink[] | null;
  photo_url?: string | null;
  /** Category and name in the icon catalogue: "sports:target". */
  icon_id?: string | null;
  target_order?: TargetOrder | null;
  /** Carried along; who is in a team is told by the membership records. */
  team_ids?: string[];
  /** Made for one event, and in no list besides it. */
  is_guest?: boolean;
  guest_event_id?: string | null;
  is_owner?: boolean;
  /** Somebody else has an account and is this athlete: connected with the profile, or its owner. */
  has_account?: boolean;
  /** Missing on rows that the server hasn't told about. */
  has_full_access?: boolean;
  /** The athlete keeps diary and logs from the user for now: nobody can tell what was done. */
  is_withheld?: boolean;
  /** The athlete lets nobody else work out readiness or load for now. */
  is_limited?: boolean;
  /** The signed-in user's own profile; at most one athlete has it. */
  is_me?: boolean;
  archived_at?: string | null;
  hr_zone_settings?: HrZoneSettings | null;
  /** As stored; older athletes have other keys. */
  health_sharing_settings?: Partial<HealthSharingFlags> | null;
  notes?: string | null;
  /** Only on rows from the server: the user has lost access, and the athlete leaves the device. */
  share_revoked?: boolean;
}
