/** Where each stored value lies. Clearing the storage walks this whole table, and the one of record kinds. */
export const STORAGE_KEYS = {
  // Of synchronised records, which have keys after the names of their lists (`recordKey`).
  SHOTS: '@kestrova:shots',
  CYCLE_SETTINGS: '@kestrova:cycle_settings',

  // Lists that the server owns, and caches of its answers.
  USER: '@kestrova:user',
  ATHLETE_SHARES: '@kestrova:athlete_shares',
  EVENT_SHARES: '@kestrova:event_shares',
  TEAM_SHARES: '@kestrova:team_shares',
  EQUIPMENT_SHARES: '@kestrova:equipment_shares',
  ATHLETE_CONNECTIONS: '@kestrova:athlete_connections',
  DIARY_TEMPLATES: '@kestrova:diary_templates',
  DIARY_TEMPLATE_ASSIGNMENTS: '@kestrova:diary_template_assignments',
  SESSION_LIBRARY: '@kestrova:session_library',
  SESSION_LIBRARY_DELETES: '@kestrova:session_library_deletes',
  FITNESS_AGGREGATES: '@kestrova:fitness_aggregates',
  CONSENT_SETTINGS: '@kestrova:consent_settings',

  // Bookkeeping.
  LAST_SYNC: '@kestrova:last_sync',
  PENDING_CHANGES: '@kestrova:pending_changes',
  /** For a moment: whether the device has room for an edit that the server hears of first. */
  REHEARSED: '@kestrova:rehearsed',
  TRIMMED_CHANGES_BACKUP: '@kestrova:trimmed_changes_backup',
  /** The server's time of the last answer that was taken in. */
  LAST_ANSWER: '@kestrova:last_answer',
  /** The server's latest start by then. */
  LAST_START: '@kestrova:last_start',
  /** Changes that the server had and has lost, as far as the queue has no room for them. */
  LOST_BY_SERVER: '@kestrova:lost_by_server',
  /** See `SentCall`. */
  SENT_CALLS: '@kestrova:sent_calls',
  /** When the device heard of it. */
  LOSS_NOTICED_AT: '@kestrova:loss_noticed_at',
  /** Set until the server has told which records here its user no longer sees. */
  IS_SIGHT_IN_DOUBT: '@kestrova:is_sight_in_doubt',
  REJECTED_CHANGES_ARCHIVE: '@kestrova:rejected_changes_archive',
  SYNC_METRICS: '@kestrova:sync_metrics',
  DELETED_SHOTS: '@kestrova:deleted_shots',
  REFUSED_SHOOTINGS: '@kestrova:refused_shootings',
  REMOVED_ENTRIES: '@kestrova:removed_entries',
  RECENT_SHARE_EMAILS: '@kestrova:recent_share_emails',
  CONNECTION_ACTIONS: '@kestrova:connection_actions',
  /** By athlete, for users who don't have what it is worked out from. */
  SHARED_READINESS: '@kestrova:shared_readiness',
  PENDING_HEALTH_ITEMS: '@kestrova:pending_health_items',
  PENDING_WORKOUTS: '@kestrova:pending_workouts',
  /** In browsers, the records that stand for a phone's health store, and what may be read of them. */
  HEALTH_FILE: '@kestrova:health_file',
  HEALTH_FILE_GRANTS: '@kestrova:health_file_grants',
  /** Of which all has been read from the health store since the sign-in. */
  IMPORTED_HEALTH_KINDS: '@kestrova:imported_health_kinds',
  /** Written by the live map itself; it stands here so that clearing removes it. */
  LIVE_MAP_BUFFER: '@kestrova:live_map_buffer',
  /** Written by the recorder. */
  UNASSIGNED_TARGETS: '@kestrova:unassigned_targets',

  // Mirrors of the profile's preferences.
  LANGUAGE: '@kestrova:language',
  WEEK_START_DAY: '@kestrova:week_start_day',
  DIARY_STATS_SECTIONS: '@kestrova:diary_stats_sections',
  DIARY_DEFAULT_VISIBILITY: '@kestrova:diary_default_visibility',
  DIARY_SHOW_WEATHER_PROMPT: '@kestrova:diary_show_weather_prompt',
  DIARY_SHOW_KM_SEGMENTS: '@kestrova:diary_show_km_segments',
  DIARY_DEFAULT_FORM: '@kestrova:diary_default_form',
  DIARY_FORM_SECTIONS: '@kestrova:diary_form_sections',

  // Settings of the device, kept at an ordinary sign-out.
  HEALTH_SETTINGS: '@kestrova:health_settings',
  HEALTH_PERMISSIONS_ASKED: '@kestrova:health_permissions_asked',
  /** Values that the user deleted after the health store had brought them. */
  DELETED_IMPORTS: '@kestrova:deleted_health_imports',
  OFFLINE_ONLY_MODE: '@kestrova:offline_only_mode',
  SHOW_SQUAD_ATTENTION: '@kestrova:show_squad_attention',
  COLLAPSED_SECTIONS: '@kestrova:collapsed_sections',
  STORAGE_SCHEMA: '@kestrova:storage_schema',
  /** Whose settings these are. */
  LAST_USER_ID: '@kestrova:last_user_id',

  // Settings of the installation, never cleared.
  DEVICE_ID: '@kestrova:device_id',
  LED_PANEL_DEVICE_ID: '@kestrova:led_panel_device_id',
  LED_PANEL_BRIGHTNESS: '@kestrova:led_panel_brightness',
} as const;

export const DEVICE_LOCAL_USER_KEYS: readonly string[] = [
  STORAGE_KEYS.HEALTH_SETTINGS,
  STORAGE_KEYS.HEALTH_PERMISSIONS_ASKED,
  STORAGE_KEYS.DELETED_IMPORTS,
  STORAGE_KEYS.OFFLINE_ONLY_MODE,
  STORAGE_KEYS.SHOW_SQUAD_ATTENTION,
  STORAGE_KEYS.COLLAPSED_SECTIONS,
  STORAGE_KEYS.STORAGE_SCHEMA,
  STORAGE_KEYS.LAST_USER_ID,
];

export const INSTALL_SCOPED_KEYS: readonly string[] = [
  STORAGE_KEYS.DEVICE_ID,
  STORAGE_KEYS.LED_PANEL_DEVICE_ID,
  STORAGE_KEYS.LED_PANEL_BRIGHTNESS,
];

/** An athlete follows, and one of the forms: what was entered there and not saved. */
export const ENTRY_DRAFT_PREFIX = 'diary_quick_entry_draft_';
