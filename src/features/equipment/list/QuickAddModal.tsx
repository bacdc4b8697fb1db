import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { EquipmentIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { EquipmentTypeField } from '../form/EquipmentTypeField';
import { useEquipmentForm } from '../form/useEquipmentForm';

/** A new item with what one knows at once; there only while it is open. */
export function QuickAddModal({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  const { fields, change, text, ...form } = useEquipmentForm(undefined, onClose);
  return (
    <FormModal
      visible
      title={t('equipment.addEquipment')}
      icon={<EquipmentIcon color={colors.textAccent} />}
      {...form.modal}
    >
      <View style={styles.column}>
        <FormField {...text('name')} required autoFocus label={t('equipment.name')} />
        <EquipmentTypeField type={fields.type} onChange={(type) => change({ type })} />
        <FormField {...text('brand')} label={t('equipment.brand')} />
        <FormField {...text('model')} label={t('equipment.model')} />
        <FormField
          {...text('serial_number')}
          label={t('equipment.serialNumber')}
          autoCapitalize="none"
          autoCorrect={false}
        />
        <FormField {...text('description')} multiline label={t('equipment.description')} />
      </View>
    </FormModal>
  );
}

const styles = StyleSheet.create({
  column: { gap: spacing.md },
});
