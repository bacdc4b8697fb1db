/*
 * Fits equipment to the general record form: it says how a record becomes fields and back, what is
 * wrong with them, who may edit and how to save. Saving writes the item and, if an athlete was
 * chosen, the link to them within one storage change.
 */
import { useTranslation } from 'react-i18next';
import { writeEdit } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { recordAccess } from '@/shared/recordAccess';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { attachEquipmentIn } from '../handOver';
import { CUSTOM_FIELDS_MAX } from '../model/customFields';
import {
  detailsOf,
  type EquipmentFields,
  fieldsOf,
  hasTooManyFields,
} from '../model/equipmentFields';
import {
  CORRECTION_CLICK_MAX,
  parseCorrectionClickInput,
  parseServiceIntervalInput,
  SERVICE_INTERVAL_MAX,
} from '../model/equipmentNumbers';

/** Without an id it adds an item, and hands it out in the same step. A form in a dialog has an `onClose`. */
export function useEquipmentForm(id: string | undefined, onClose?: () => void) {
  const { t } = useTranslation();
  // Gives the first problem only: with both numbers wrong, the message is about the click value.
  // Null means that both can be read and lie in range.
  const problemInRifle = ({ clickValue, serviceInterval }: EquipmentFields) => {
    const click = parseCorrectionClickInput(clickValue);
    if (!click.ok) {
      return click.reason === 'out_of_range'
        ? t('equipment.correctionClickMmRange', { max: CORRECTION_CLICK_MAX })
        : t('equipment.correctionClickMmInvalid');
    }
    const interval = parseServiceIntervalInput(serviceInterval);
    if (interval.ok) return null;
    return interval.reason === 'out_of_range'
      ? t('equipment.serviceIntervalRoundsRange', { max: SERVICE_INTERVAL_MAX })
      : t('equipment.serviceIntervalRoundsInvalid');
  };
  return useRecordForm({
    collection: 'equipment',
    id,
    fieldsOf,
    valuesOf: detailsOf,
    // One message at a time: the name, then the rifle's numbers, then the count of fields. A name
    // of spaces counts as missing. Other types skip the numbers, whose inputs the form shows for
    // rifles only.
    problemIn: (fields) => {
      if (!fields.name.trim()) return t('equipment.nameRequired');
      const problem = fields.type === 'rifle' && problemInRifle(fields);
      if (problem) return problem;
      return (
        hasTooManyFields(fields) && t('equipment.customFieldsLimit', { max: CUSTOM_FIELDS_MAX })
      );
    },
    // Without an item there is nothing to protect, so adding is open. The user is read at the
    // moment of asking, not when the form was opened.
    canEdit: (item) => !item || recordAccess(item, useStore.getState().user?.id).canEdit,
    save: (edit, { athleteId }) =>
      storage.change(async (draft) => {
        await writeEdit(draft, 'equipment', edit, {
          user_id: edit.userId,
          purchase_date: null,
          purchase_price: null,
          photo_url: null,
          retired_at: null,
        });
        // Works on the draft at hand. `attachEquipmentToAthlete` would start a storage change of
        // its own inside this one.
        if (athleteId) await attachEquipmentIn(draft, edit.id, athleteId);
      }),
    goneText: t('equipment.notFound'),
    onClose,
  });
}
