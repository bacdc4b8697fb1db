import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { SharedBy } from '@/features/sharing/components/SharedBy';
import { translateEquipmentType } from '@/shared/translate';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { useResponsive } from '@/ui/responsive';
import { CardName } from '@/ui/swipe/CardName';
import { SwipeableCard } from '@/ui/swipe/SwipeableCard';
import { createDeleteAction, createEditAction, createRemoveAction } from '@/ui/swipe/swipeActions';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { EquipmentPicture } from '../components/EquipmentPicture';
import { type Equipment, isEquipmentRetired } from '../model/equipment';

interface Props {
  equipment: Equipment;
  maintenanceOverdue?: boolean;
  /** Who has it. */
  athleteLabel?: string | null;
  onPress: (item: Equipment) => void;
  /** Shows what can be done. */
  onOffer: (item: Equipment) => void;
  /** Left out for whoever may only look at the item. */
  onEdit?: (item: Equipment) => void;
  onDelete: (item: Equipment) => void;
}

/** An item in a list. Takes the same functions for all rows, so that few are drawn anew. */
export const SwipeableEquipmentRow = memo(function SwipeableEquipmentRow(props: Props) {
  const { equipment: item, maintenanceOverdue, athleteLabel } = props;
  const { onPress, onOffer, onEdit, onDelete } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { name, type, brand, model, serial_number } = item;
  const labelled = (label: string) => [label, `${label} ${name}`] as const;
  const [edit, editName] = labelled(t('common.edit'));
  const [remove, removeName] = labelled(t(item.is_shared ? 'common.remove' : 'common.delete'));
  const createLast = item.is_shared ? createRemoveAction : createDeleteAction;
  const due = maintenanceOverdue && t('equipment.maintenanceOverdueShort');
  const facts = [
    translateEquipmentType(t, type),
    brand && [brand, model].filter(Boolean).join(' '),
    type === 'rifle' && serial_number && t('equipment.serialShort', { number: serial_number }),
  ].filter(Boolean);
  return (
    <SwipeableCard
      isUnsent={item.is_dirty}
      name={name}
      label={[name, due, isEquipmentRetired(item) && t('equipment.retired'), ...facts, athleteLabel]
        .filter(Boolean)
        .join(', ')}
      onPress={() => onPress(item)}
      onOffer={() => onOffer(item)}
      leftActions={onEdit && [createEditAction(colors, edit, () => onEdit(item), editName)]}
      rightActions={[createLast(colors, remove, () => onDelete(item), removeName)]}
    >
      <EquipmentPicture item={item} size={isTablet ? 60 : 50} />
      <View style={styles.texts}>
        <CardName name={name}>
          {due && <Text style={styles.overdue}>{due}</Text>}
          {isEquipmentRetired(item) && <QuietBadge text={t('equipment.retired')} />}
          {!onEdit && <QuietBadge text={t('common.readOnly')} />}
        </CardName>
        <Text numberOfLines={2} style={styles.detail}>
          {/* No line begins with a dot. */}
          {facts.join('\u00A0· ')}
        </Text>
        <SharedBy record={item} />
        {athleteLabel ? (
          <Text numberOfLines={1} style={[styles.detail, styles.carriers]}>
            {athleteLabel}
          </Text>
        ) : null}
      </View>
    </SwipeableCard>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    texts: { flex: 1, gap: 2 },
    overdue: {
      overflow: 'hidden',
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      ...typography.badge,
      color: colors.textError,
      backgroundColor: `${colors.error}15`,
    },
    detail: { fontSize: 13, color: colors.textSecondary },
    carriers: { color: colors.text },
  }),
);
