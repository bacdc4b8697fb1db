import IconTool from '@tabler/icons-react-native/IconTool';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { writeEdit } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { toDateString } from '@/shared/days';
import { numberForField } from '@/shared/formatNumber';
import { recordAccess } from '@/shared/recordAccess';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { ToggleSetting } from '@/ui/components/Setting';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { askToDeleteService } from '../commands';
import type { Equipment } from '../model/equipment';
import type { EquipmentMaintenance } from '../model/equipmentMaintenance';
import { parseCostInput } from '../model/equipmentNumbers';
import { dateForField, isUnreadableDate, normaliseDateInput } from '../model/typedDate';

interface Props {
  item: Equipment;
  /** Without one it adds a service. */
  serviceId?: string;
  onClose: () => void;
}

/** There only while it is open. */
export function ServiceForm({ item, serviceId, onClose }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { fields, change, text, ...form } = useRecordForm({
    collection: 'equipmentMaintenance',
    id: serviceId,
    fieldsOf,
    valuesOf,
    problemIn: ({ date, type, cost, nextDue }) => {
      if (!date.trim()) return t('equipment.serviceDateRequired');
      if (!type.trim()) return t('equipment.serviceTypeRequired');
      const isUnclear = isUnreadableDate(date) || isUnreadableDate(nextDue);
      if (isUnclear) return t('equipment.dateNotUnderstood');
      const next = normaliseDateInput(nextDue);
      if (next && next < normaliseDateInput(date)!) return t('equipment.nextDueTooEarly');
      return cost.trim() !== '' && parseCostInput(cost) === null && t('common.invalidNumber');
    },
    canEdit: () => mayEdit(item.id),
    save: (edit) =>
      storage.change((draft) =>
        writeEdit(draft, 'equipmentMaintenance', edit, { equipment_id: item.id }),
      ),
    onClose,
  });
  const remove = async (id: string) => {
    if (await askToDeleteService(id)) onClose();
  };
  return (
    <FormModal
      visible
      narrow
      title={t(serviceId ? 'equipment.editMaintenance' : 'equipment.addMaintenance')}
      icon={<IconTool color={colors.textAccent} />}
      {...form.modal}
      onDelete={serviceId ? () => void remove(serviceId) : undefined}
    >
      <View style={styles.column}>
        <FormField
          {...text('date')}
          required
          label={t('equipment.serviceDate')}
          placeholder={dateExample()}
        />
        <FormField
          {...text('type')}
          required
          label={t('equipment.serviceType')}
          placeholder={t('equipment.serviceTypePlaceholder')}
        />
        <FormField
          {...text('notes')}
          multiline
          label={t('equipment.notes')}
          placeholder={t('equipment.maintenanceNotesPlaceholder')}
        />
        <FormField
          {...text('cost')}
          label={t('equipment.cost')}
          placeholder={t('equipment.costPlaceholder')}
          inputMode="decimal"
        />
        <FormField
          {...text('nextDue')}
          label={t('equipment.nextDue')}
          placeholder={dateExample()}
        />
      </View>
      {item.type === 'rifle' && (
        <ToggleSetting
          title={t('equipment.resetsRounds')}
          description={t('equipment.resetsRoundsHint')}
          value={fields.resetsRounds}
          onToggle={() => change({ resetsRounds: !fields.resetsRounds })}
        />
      )}
    </FormModal>
  );
}

function mayEdit(itemId: string): boolean {
  const { equipment, user } = useStore.getState();
  const item = rowsBy(equipment, 'id', itemId)[0];
  return Boolean(item && recordAccess(item, user?.id).canEdit);
}

const dateExample = () =>
  i18n.language === 'en' ? 'YYYY-MM-DD' : dateForField(toDateString(new Date()));

const fieldsOf = (service: EquipmentMaintenance | undefined) => ({
  date: dateForField(service?.service_date ?? toDateString(new Date())),
  type: service?.service_type ?? '',
  notes: service?.notes ?? '',
  cost: numberForField(service?.cost),
  nextDue: service?.next_due_date ? dateForField(service.next_due_date) : '',
  resetsRounds: service?.resets_rounds ?? false,
});

const valuesOf = (fields: ReturnType<typeof fieldsOf>) => ({
  service_date: normaliseDateInput(fields.date) ?? '',
  service_type: fields.type.trim(),
  notes: fields.notes.trim() || null,
  cost: parseCostInput(fields.cost),
  next_due_date: normaliseDateInput(fields.nextDue),
  resets_rounds: fields.resetsRounds,
});

const styles = StyleSheet.create({
  column: { gap: spacing.md },
});
