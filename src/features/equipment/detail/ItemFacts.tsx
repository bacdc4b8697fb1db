import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { translateEquipmentType } from '@/shared/translate';
import { Card } from '@/ui/components/Card';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { EquipmentTypeIcon } from '../components/equipmentTypeIcons';
import { type Equipment, isEquipmentRetired } from '../model/equipment';

/** By what one knows the item when it lies on the table. */
export function ItemFacts({ item }: { item: Equipment }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { type, brand, model, serial_number, barcode, description } = item;
  const size = isTablet ? 88 : 72;
  const labelled = (label: string, value: string) => t('common.labelled', { label, value });
  const facts = [
    item.is_shared && item.owner_name && t('events.sharedBy', { name: item.owner_name }),
    brand && [brand, model].filter(Boolean).join(' '),
    serial_number && labelled('S/N', serial_number),
    barcode && labelled(t('equipment.barcode'), barcode),
    description,
  ];
  return (
    <Card>
      <View style={styles.line}>
        <View style={[styles.picture, { width: size, height: size }]}>
          <EquipmentTypeIcon type={type} size={isTablet ? 44 : 36} color={colors.text} />
        </View>
        <View style={styles.texts}>
          <View style={styles.typeLine}>
            <Text style={styles.type}>{translateEquipmentType(t, type)}</Text>
            {isEquipmentRetired(item) && <QuietBadge text={t('equipment.retired')} />}
          </View>
          {facts.map(
            (fact) =>
              fact && (
                <Text key={fact} style={styles.fact}>
                  {fact}
                </Text>
              ),
          )}
        </View>
      </View>
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { flexDirection: 'row', gap: spacing.md },
    picture: {
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surfaceLight,
    },
    texts: { flex: 1, justifyContent: 'center', gap: 2 },
    typeLine: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
    type: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    fact: { ...typography.caption, color: colors.textSecondary },
  }),
);
