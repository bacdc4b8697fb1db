import type { TFunction } from 'i18next';
import type { SyncConflict } from '@/app/shared/syncConflict';
import {
  translateEquipmentType,
  translateEventType,
  translateGender,
  translateSessionType,
} from '@/app/shared/translate';
import type { Shot, Stance } from '@/features/shooting/model/shot';
import { countHits } from '@/features/shooting/model/targetGeometry';
import { comparableText, differingFields, readField } from '@/server/recordDifferences';
import { fieldLabels, mainFields, tellingFields } from './conflictLabels';

export interface ConflictRow {
  field: string;
  label: string;
  local: string;
  server: string;
  isDifferent: boolean;
}

type Version = Record<string, unknown>;
/** Names of athletes, events, equipment and teams by their ids. */
type Names = ReadonlyMap<unknown, string>;

const NOTHING = '—';

/** Both versions field by field: the main ones, and whatever else they differ in. */
export function conflictRows(conflict: SyncConflict, names: Names, t: TFunction): ConflictRow[] {
  const { type, local = {}, server = {} } = conflict;
  const main = mainFields[type];
  const differing = differingFields(type, local, server);
  const fields = new Set([
    ...Object.keys(main ?? {}),
    ...tellingFields,
    // A deleted record differs in everything.
    ...(differing.includes('deleted') ? ['deleted'] : differing),
    ...(main ? [] : ['id']),
  ]);

  function textOf(version: Version, field: string): string {
    const value = readField(version, field);
    const translate = wordings[`${type}.${field}`];
    if (translate && typeof value === 'string') return translate(t, value) || NOTHING;
    if (field === 'shots') return hitsOf(version);
    if (field === 'weeks') return String((value as unknown[]).length);
    if (value == null || value === '') return NOTHING;
    if (typeof value === 'boolean') return t(value ? 'common.yes' : 'common.no');
    if (Array.isArray(value) && value.every((id) => names.has(id))) {
      return value.map((id) => names.get(id)).join(', ') || NOTHING;
    }
    return names.get(value) ?? (typeof value === 'object' ? JSON.stringify(value) : String(value));
  }

  return [...fields]
    .map((field) => {
      const label = main?.[field] ?? fieldLabels[field];
      const [mine, theirs] = [local, server].map((side) => comparableText(readField(side, field)));
      return {
        field,
        label: label ? t(label) : plainName(field),
        local: textOf(local, field),
        server: textOf(server, field),
        isDifferent: mine !== theirs || differing.includes(field),
      };
    })
    .filter((row) => row.local !== NOTHING || row.server !== NOTHING);
}

/** "sleep_hours" as "Sleep hours" */
const plainName = (field: string) =>
  field.charAt(0).toUpperCase() + field.slice(1).replaceAll('_', ' ');

const wordings: Partial<Record<string, (t: TFunction, value: string) => string>> = {
  'athlete.gender': translateGender,
  'shooting_session.type': translateSessionType,
  'event.event_type': translateEventType,
  'equipment.type': translateEquipmentType,
};

/** "8/10" */
function hitsOf({ shots, stance }: Version): string {
  const present = (shots as Shot[]).filter((shot) => !shot.deleted);
  return `${countHits(present, stance as Stance | null)}/${present.length}`;
}
