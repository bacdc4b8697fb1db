import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { now, patchRecord } from '@/data/storage/recordChanges';
import { changedFields, type RecordEdit, RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { athletePermissionsIn } from '@/features/athletes/athletePermissions';
import type { Athlete } from '@/features/athletes/model/athlete';
import {
  DEFAULT_HR_ZONE_SETTINGS,
  getEffectiveMaxHR,
  getPersonalizedDefaultSettings,
  zoneFieldsFor,
} from '@/features/trainingload/model/heartRateLimits';
import type { HrZoneSettings } from '@/features/trainingload/model/hrZoneSettings';
import { stampZoneChange } from '@/features/trainingload/model/thresholdHeartRate';
import { confirm, tellFailure } from '@/shared/dialogs';
import { haptics } from '@/ui/haptics';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import {
  BPM_SLIDER_MAX,
  BPM_SLIDER_MIN,
  LIMITED_ZONES,
  type LimitedZone,
  limitOf,
  type MoveLimit,
  stopLimit,
} from './zoneLimits';

/** Nobody's maximum is lower: such a number is half typed, and its zones would be worthless. */
const LEAST_MAX_HR = 100;
const MOST_MAX_HR = 250;

interface Fields {
  settings: HrZoneSettings;
  /** As typed. */
  manualMax: string;
  /** Limits that are being typed. */
  typed: Partial<Record<LimitedZone, string>>;
}

const fieldsFrom = (settings: HrZoneSettings): Fields => ({
  settings,
  manualMax: String(settings.manual_max_hr ?? ''),
  typed: {},
});

export type ZoneForm = ReturnType<typeof useZoneForm>;

/** An athlete's zones while they are edited, and all that can be done to them. */
export function useZoneForm(options: {
  athleteId: string;
  /** What buttons and typed limits do to the neighbours; dragged ones always stop. */
  moveLimit: MoveLimit;
  onClose?: () => void;
}) {
  const { athleteId, moveLimit, onClose } = options;
  const { t } = useTranslation();
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const defaults = getPersonalizedDefaultSettings(athlete?.birth_date);

  /** A press doesn't end the typing everywhere, so whatever follows takes over first what stands there. */
  const settled = (fields: Fields): Fields => {
    let { settings } = fields;
    for (const zone of LIMITED_ZONES) {
      const bpm = Number.parseInt(fields.typed[zone] ?? '', 10);
      const isOnBar = bpm >= BPM_SLIDER_MIN && bpm <= BPM_SLIDER_MAX;
      if (isOnBar) settings = { ...settings, ...moveLimit(settings, zone, bpm) };
    }
    return { ...fields, settings, typed: {} };
  };

  const form = useRecordForm({
    collection: 'athletes',
    id: athleteId,
    fieldsOf: (shown) =>
      // What is stored may lack a limit.
      fieldsFrom({
        ...getPersonalizedDefaultSettings(shown?.birth_date),
        ...shown?.hr_zone_settings,
      }),
    valuesOf: (fields) => ({ hr_zone_settings: settled(fields).settings }),
    canEdit: (shown) => athletePermissionsIn(useStore.getState(), shown?.id).canEdit,
    save: (edit, fields) => saveZones(edit, settled(fields).settings),
    onClose,
  });
  const { fields, change } = form;

  const edit = (changesOf: (settings: HrZoneSettings) => Partial<HrZoneSettings>) =>
    change((held) => {
      const { settings, ...rest } = settled(held);
      return { ...rest, settings: { ...settings, ...changesOf(settings) } };
    });

  return {
    ...form,
    athlete,
    maxHR: getEffectiveMaxHR(athlete?.birth_date, fields.settings),
    /** Those who never saved zones can keep the ones that their age gives. */
    isChanged: differ(
      settled(fields).settings,
      athlete?.hr_zone_settings ?? DEFAULT_HR_ZONE_SETTINGS,
    ),
    chooseSource: (max_hr_source: HrZoneSettings['max_hr_source']) => {
      haptics.light();
      edit(() => ({ max_hr_source }));
    },
    typeManualMax: (text: string) => {
      const bpm = Number.parseInt(text, 10);
      const isPossible = bpm >= 1 && bpm <= MOST_MAX_HR;
      change(({ settings }) => ({
        manualMax: text,
        settings:
          isPossible || !text ? { ...settings, manual_max_hr: isPossible ? bpm : null } : settings,
      }));
    },
    typeLimit: (zone: LimitedZone, text: string) =>
      change(({ typed }) => ({ typed: { ...typed, [zone]: text } })),
    endTyping: () => change(settled),
    stepLimit: (zone: LimitedZone, by: number) =>
      edit((settings) => moveLimit(settings, zone, limitOf(settings, zone) + by)),
    dragLimit: (zone: LimitedZone, bpm: number) =>
      edit((settings) => stopLimit(settings, zone, bpm)),
    recalculate: () => {
      haptics.medium();
      const maxHR = getEffectiveMaxHR(athlete?.birth_date, fields.settings);
      if (maxHR < LEAST_MAX_HR) return tellFailure(t('health.workouts.maxHRRange'));
      edit(() => zoneFieldsFor(maxHR));
    },
    reset: async () => {
      haptics.medium();
      const isSure = await confirm({
        title: t('hrZones.resetTitle'),
        message: t('hrZones.resetMessage'),
        confirmText: t('common.reset'),
        isDestructive: true,
      });
      if (isSure) change(fieldsFrom(defaults));
    },
    /** A measured maximum with its zones. */
    take: (settings: HrZoneSettings) => {
      haptics.medium();
      change(fieldsFrom(settings));
    },
  };
}

const differ = (one: HrZoneSettings, other: HrZoneSettings) =>
  [changedFields(one, other), changedFields(other, one)].some(
    (changes) => Object.keys(changes).length > 0,
  );

/** Days that were trained by the former zones go on counting by them. */
function saveZones({ id, shown }: RecordEdit<Athlete, object>, settings: HrZoneSettings) {
  return storage.change(async (draft) => {
    const stored = (await draft.rows('athletes')).find((athlete) => athlete.id === id);
    if (!stored) throw new RecordGone();
    const patch = { hr_zone_settings: stampZoneChange(stored, settings), updated_at: now() };
    await patchRecord(draft, 'athletes', id, patch, { shown });
  });
}
