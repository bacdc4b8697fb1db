import type { DiaryVisibility } from '@/features/diary/model/diaryEntry';
import type { Language } from '@/i18n/languages';

export type SetupStep = 'create_athlete' | 'health_consent' | 'cycle_consent';

/** The signed-in user with the preferences that the server keeps. */
export interface User {
  id: string;
  name: string;
  email: string;
  /** The athlete who is the user. */
  my_athlete_id?: string | null;
  /** Of the profile that the user may yet make of themselves: devices that know nothing of one another make the same one. */
  next_profile_id?: string;
  language?: Language;
  week_start_day?: 'monday' | 'sunday' | 'saturday';
  diary_default_visibility?: DiaryVisibility;
  diary_show_weather_prompt?: boolean;
  diary_show_km_segments?: boolean;
  diary_default_form?: 'quick' | 'full';
  /** By kind of mail; a kind that is missing is on. */
  email_preferences?: Record<string, boolean>;
  setup_skipped_steps?: SetupStep[];
  birth_date?: string | null;
  email_verified?: boolean;
  /** Told until the address is verified: who sends the mail for it. */
  verification_sender?: string;
  /** Told until then, too: the mail did not leave, or its link has expired. */
  is_verification_missing?: boolean;
  needs_setup?: boolean | null;
  created_at?: string;
}

/** Of a new diary entry, unless its writer says otherwise. */
export const usualVisibility = (user: User | null): DiaryVisibility =>
  user?.diary_default_visibility || 'coach';
