/*
 * Draws the fields that the templates name for a type: a row of choices for the kind `choice`, a
 * text field for the others. The values are texts in one record, by the key of the field, and
 * belong to the parent. A write passes up a copy of that record, so the parent never gets a single
 * value.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ChoiceRow } from '@/ui/components/ChoiceRow';
import { FormField } from '@/ui/components/FormField';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { EquipmentType } from '../model/equipment';
import { type EquipmentTemplateField, templateFieldsForType } from '../model/equipmentTemplates';
import { templateValueText } from '../templateValueText';

interface Props {
  type: EquipmentType;
  values: Record<string, string>;
  onChange: (values: Record<string, string>) => void;
}

/** What is noted of the items of a type alone. */
export function TemplateFields({ type, values, onChange }: Props) {
  const { t } = useTranslation();
  return templateFieldsForType(type).map((field) => {
    const { key, labelKey, hintKey, kind, numericKeyboard } = field;
    // A field that was never filled in has no key yet; the empty text keeps its input controlled
    // from the first render.
    const value = values[key] ?? '';
    // Without the spread, writing one field would drop the values of the others.
    const write = (next: string) => onChange({ ...values, [key]: next });
    return kind === 'choice' ? (
      <ChoiceField key={key} field={field} value={value} onChange={write} />
    ) : (
      <FormField
        key={key}
        label={t(labelKey)}
        hint={hintKey && t(hintKey)}
        value={value}
        onChangeText={write}
        keyboardType={numericKeyboard ? 'numbers-and-punctuation' : undefined}
      />
    );
  });
}

interface ChoiceProps {
  field: EquipmentTemplateField;
  value: string;
  onChange: (value: string) => void;
}

function ChoiceField({ field, value, onChange }: ChoiceProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  // A copy, because the next step may add to it: pushing onto `field.options` would change the
  // template for later renders too.
  const options: string[] = [...(field.options ?? [])];
  // What another version or a free field has written stays in sight.
  if (value && !options.includes(value)) options.push(value);
  // Pressing the chosen option again clears it: with 'a' chosen, 'a' writes an empty text and 'b'
  // writes 'b'. A value that was added above as an extra option goes from the row once another is
  // chosen.
  return (
    <View>
      <Text style={styles.label}>{t(field.labelKey)}</Text>
      <ChoiceRow
        about={t(field.labelKey)}
        options={options.map((key) => ({ key, label: templateValueText(t, field, key) }))}
        selectedKey={value}
        onSelect={(key) => onChange(key === value ? '' : key)}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    label: { ...typography.caption, marginBottom: spacing.xs, color: colors.textSecondary },
  }),
);
