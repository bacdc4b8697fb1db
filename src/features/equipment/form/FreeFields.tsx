/*
 * Edits a list of names and values that the user makes up. The rows belong to the form's `extras`:
 * adding, writing and removing each build a new array and hand it over whole, and nothing is
 * changed in place. A row has no id and is known by its position alone.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, TextInput, View } from 'react-native';
import { tellFailure } from '@/shared/dialogs';
import { AddButton } from '@/ui/components/AddButton';
import { FormSection } from '@/ui/components/FormSection';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { RemoveButton } from '@/ui/components/RemoveButton';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { CUSTOM_FIELDS_MAX, type CustomFieldRow } from '../model/customFields';
import { type EquipmentFields, hasRoomForField } from '../model/equipmentFields';

interface Props {
  fields: EquipmentFields;
  onChange: (extras: CustomFieldRow[]) => void;
}

/** What the user wants to note besides, under names of their own. */
export function FreeFields({ fields, onChange }: Props) {
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const { extras } = fields;
  const add = () => {
    // With room left, an empty row is added at the end. At the limit the rows stay as they are and
    // the user is told the maximum.
    if (hasRoomForField(fields)) return onChange([...extras, { key: '', value: '' }]);
    const message = t('equipment.customFieldsLimit', { max: CUSTOM_FIELDS_MAX });
    tellFailure(message);
  };
  // Copies only the row at `place`: with two rows, `write(1, { value: 'x' })` gives the second a
  // new value, keeps its name and passes the first on as it is.
  const write = (place: number, changes: Partial<CustomFieldRow>) =>
    onChange(extras.map((row, index) => (index === place ? { ...row, ...changes } : row)));
  return (
    <FormSection
      title={t('equipment.detailsSection')}
      action={<AddButton label={t('equipment.addCustomField')} onPress={add} />}
    >
      {extras.map((row, index) => {
        // `part` picks both the text of the row and the style, so `styles` needs an entry for each
        // part. The spoken label counts from 1, so the inputs of different rows can be told apart.
        const input = (part: keyof CustomFieldRow, name: string) => ({
          value: row[part],
          onChangeText: (text: string) => write(index, { [part]: text }),
          'aria-label': `${name} ${index + 1}`,
          placeholder: name,
          placeholderTextColor: colors.textSecondary,
          style: [fieldStyles.input, styles[part]],
        });
        // The position serves as key. The typed name wouldn't do: it changes with each letter, and
        // the input would be mounted anew and lose the focus. After a removal the texts still fit,
        // because the inputs take them from the rows.
        return (
          <View key={index} style={styles.row}>
            <TextInput {...input('key', t('equipment.customFieldName'))} />
            <TextInput {...input('value', t('equipment.customFieldValue'))} />
            <RemoveButton onPress={() => onChange(extras.filter((_, other) => other !== index))} />
          </View>
        );
      })}
    </FormSection>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  // A browser's text field doesn't become narrower by itself.
  key: { flex: 1, minWidth: 0 },
  value: { flex: 1, minWidth: 0 },
});
