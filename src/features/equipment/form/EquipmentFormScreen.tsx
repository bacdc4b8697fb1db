/*
 * Shows the form for a new item or, when the route carries an id, for an existing one. The values
 * live in `useEquipmentForm`: the fields read them from there and report back through `change` or
 * the props from `text`, so the screen keeps none of its own. What is drawn follows the id and the
 * chosen type: the athlete is asked for only with a new item, the click value and service interval
 * only with a rifle.
 */
import type { NativeStackScreenProps } from '@react-navigation/native-stack';
import { useEffect, useEffectEvent } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { formatNumber } from '@/shared/formatNumber';
import type { AthletesRoutes } from '@/shared/routes';
import { FormField } from '@/ui/components/FormField';
import { FormScreen } from '@/ui/components/FormScreen';
import { FieldPair } from '@/ui/components/FormSection';
import { spacing } from '@/ui/theme/tokens';
import { withType } from '../model/equipmentFields';
import { AssigneeField } from './AssigneeField';
import { EquipmentTypeField } from './EquipmentTypeField';
import { FreeFields } from './FreeFields';
import { RetireButton } from './RetireButton';
import { ScannedField } from './ScannedField';
import { TemplateFields } from './TemplateFields';
import { useEquipmentForm } from './useEquipmentForm';

type Props = NativeStackScreenProps<AthletesRoutes, 'EquipmentForm'>;

export function EquipmentFormScreen({ route }: Props) {
  const { t } = useTranslation();
  // Opened without params, both are undefined, and the form starts as that of a new item with
  // nothing filled in.
  const { equipmentId: id, initialData } = route.params ?? {};
  // An item that isn't in the store gives undefined, and the retire button stays away. The button
  // needs the stored record, not the edited fields.
  const item = useStore((state) => rowsBy(state.equipment, 'id', id)[0]);
  const form = useEquipmentForm(id);
  // `change` takes just the fields that differ, such as `{ athleteId }`. A new type is the
  // exception: it goes through `withType` together with all the current fields, so don't shorten
  // that to `{ type }`.
  const { fields, change, text } = form;
  // Not among the first values: leaving without saving it asks.
  const begin = useEffectEvent(() => initialData && change(initialData));
  // Runs on mounting only, so later typing isn't overwritten by the initial data. The empty list
  // is enough because an effect event sees the current values by itself. `void` keeps the result
  // of `begin` from being returned, as React would take it for a cleanup function.
  useEffect(() => void begin(), []);
  return (
    <FormScreen
      title={t(id ? 'equipment.editEquipment' : 'equipment.addEquipment')}
      form={form}
      notFoundText={t('equipment.notFound')}
    >
      <View style={styles.column}>
        <FormField {...text('name')} label={t('equipment.name')} required autoFocus={!id} />
        <EquipmentTypeField
          type={fields.type}
          onChange={(type) => change(withType(fields, type))}
        />
        <FieldPair>
          <FormField {...text('brand')} label={t('equipment.brand')} />
          <FormField {...text('model')} label={t('equipment.model')} />
        </FieldPair>
        <ScannedField
          {...text('serial_number')}
          mode="serial"
          label={t('equipment.serialNumber')}
        />
        {!id && (
          <AssigneeField
            athleteId={fields.athleteId}
            onChange={(athleteId) => change({ athleteId })}
          />
        )}
        <ScannedField
          {...text('barcode')}
          mode="barcode"
          label={t('equipment.barcode')}
          placeholder={t('equipment.barcodePlaceholder')}
        />
        {fields.type === 'rifle' && (
          <FieldPair>
            <FormField
              {...text('clickValue')}
              label={t('equipment.correctionClickMm')}
              placeholder={formatNumber(4.5)}
              hint={t('equipment.correctionClickMmHint')}
              inputMode="decimal"
            />
            <FormField
              {...text('serviceInterval')}
              label={t('equipment.serviceIntervalRounds')}
              placeholder="2000"
              hint={t('equipment.serviceIntervalRoundsHint')}
              inputMode="numeric"
            />
          </FieldPair>
        )}
        <FormField {...text('description')} label={t('equipment.description')} multiline />
        <TemplateFields
          type={fields.type}
          values={fields.templateValues}
          onChange={(templateValues) => change({ templateValues })}
        />
        <FreeFields fields={fields} onChange={(extras) => change({ extras })} />
        {item && <RetireButton item={item} />}
      </View>
    </FormScreen>
  );
}

const styles = StyleSheet.create({
  column: { gap: spacing.md },
});
