/** What this device reads from the health store. Kept on the device only. */
export interface HealthSettings {
  health_enabled: boolean;
  /** When the permissions were given. */
  health_connected_at: string | null;
  sync_sleep: boolean;
  sync_weight: boolean;
  sync_vo2max: boolean;
  sync_resting_hr: boolean;
  sync_hrv: boolean;
  sync_activities: boolean;
  sync_bbt: boolean;
  sync_spo2: boolean;
  sync_respiratory_rate: boolean;
  sync_steps: boolean;
  sync_active_calories: boolean;
  sync_body_fat: boolean;
  last_sleep_sync: string | null;
  last_metrics_check: string | null;
  weight_unit: string;
  /** Part of the stored record, but without effect: what coaches see is kept with the athlete. */
  share_sleep: boolean;
  share_recovery: boolean;
  share_resting_hr: boolean;
  share_weight: boolean;
  share_vo2max: boolean;
  share_training_load: boolean;
}

export const DEFAULT_HEALTH_SETTINGS: HealthSettings = {
  health_enabled: false,
  health_connected_at: null,
  sync_sleep: true,
  sync_weight: true,
  sync_vo2max: true,
  sync_resting_hr: true,
  sync_hrv: true,
  sync_activities: true,
  sync_bbt: true,
  sync_spo2: true,
  sync_respiratory_rate: true,
  sync_steps: true,
  sync_active_calories: true,
  sync_body_fat: true,
  last_sleep_sync: null,
  last_metrics_check: null,
  weight_unit: 'kg',
  share_sleep: false,
  share_recovery: false,
  share_resting_hr: false,
  share_weight: false,
  share_vo2max: false,
  share_training_load: false,
};
