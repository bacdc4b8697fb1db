import IconListDetails from '@tabler/icons-react-native/IconListDetails';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { RecordSection } from '@/ui/components/RecordSection';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { splitCustomFields } from '../model/customFields';
import type { Equipment } from '../model/equipment';
import { templateFieldsForType } from '../model/equipmentTemplates';
import { templateValueText } from '../templateValueText';

/** The fields of the type's template that are filled in, then the user's own. */
export function ItemDetails({ item }: { item: Equipment }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { templateValues, extras } = splitCustomFields(item.type, item.custom_fields);
  const rows = templateFieldsForType(item.type).flatMap((field) => {
    const value = templateValues[field.key] ?? '';
    if (!value.trim()) return [];
    return [
      { key: field.key, label: t(field.labelKey), value: templateValueText(t, field, value) },
    ];
  });
  rows.push(...extras.map(({ key, value }) => ({ key, label: key, value })));
  if (rows.length === 0) return null;
  return (
    <RecordSection Icon={IconListDetails} title={t('equipment.detailsSection')}>
      {rows.map(({ key, label, value }) => (
        <View key={key} style={styles.row}>
          <Text style={styles.label}>{label}</Text>
          <Text style={styles.value}>{value}</Text>
        </View>
      ))}
    </RecordSection>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', gap: spacing.md },
    label: { flex: 1, ...typography.caption, color: colors.textSecondary },
    value: { flex: 1, ...typography.caption, textAlign: 'right', color: colors.text },
  }),
);
