import type { ShootingSessionType } from '@/features/shooting/model/shootingSession';

/** In the order in which they are shown. */
export const SESSION_TYPE_ORDER = ['race', 'training', 'zeroing'] as const;

export type SessionTypeSelection = Readonly<Record<ShootingSessionType, boolean>>;

export const DEFAULT_SESSION_TYPES: SessionTypeSelection = {
  race: true,
  training: false,
  zeroing: false,
};

export function activeSessionTypes(selection: SessionTypeSelection): ShootingSessionType[] {
  return SESSION_TYPE_ORDER.filter((type) => selection[type]);
}

/** The last one stays selected. */
export function toggleSessionType(
  selection: SessionTypeSelection,
  type: ShootingSessionType,
): SessionTypeSelection {
  const toggled = { ...selection, [type]: !selection[type] };
  return activeSessionTypes(toggled).length > 0 ? toggled : selection;
}
