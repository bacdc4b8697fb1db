import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatNumber } from '@/shared/formatNumber';
import { Pressable } from '@/ui/components/Pressable';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { askToDeleteService } from '../commands';
import { type EquipmentMaintenance, isMaintenanceOverdue } from '../model/equipmentMaintenance';
import { dayText } from './dayText';

interface Props {
  service: EquipmentMaintenance;
  isOfRifle: boolean;
  /** What it announced has been done. */
  isSettled: boolean;
  /** Left out for whoever may only look. */
  onPress?: () => void;
}

export function ServiceRow({ service, isOfRifle, isSettled, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const today = useToday();
  const { id, service_type, service_date, next_due_date, notes, cost } = service;
  const isOverdue = !isSettled && isMaintenanceOverdue(service, today);
  const price = cost == null ? Number.NaN : Number(cost);
  return (
    <Pressable
      role={onPress && 'button'}
      disabled={!onPress}
      onPress={onPress}
      onLongPress={() => void askToDeleteService(id)}
      style={styles.row}
    >
      <View style={styles.texts}>
        <Text style={styles.type}>{service_type}</Text>
        <Text style={styles.detail}>{dayText(service_date)}</Text>
        {isOfRifle && service.resets_rounds && (
          <Text style={[styles.detail, styles.resets]}>{t('equipment.resetsRounds')}</Text>
        )}
        {notes ? (
          <Text numberOfLines={2} style={styles.detail}>
            {notes}
          </Text>
        ) : null}
        {next_due_date ? (
          <Text style={[styles.detail, isOverdue && styles.overdue]}>
            {isOverdue
              ? `${t('equipment.overdue')} · ${dayText(next_due_date)}`
              : t('common.labelled', {
                  label: t('equipment.nextDue'),
                  value: dayText(next_due_date),
                })}
          </Text>
        ) : null}
      </View>
      {Number.isFinite(price) && (
        <Text style={styles.type}>{t('equipment.inEuros', { cost: formatNumber(price, 2) })}</Text>
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      gap: spacing.sm,
      minHeight: 48,
      padding: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
    },
    texts: { flex: 1, gap: 2 },
    type: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    resets: { color: colors.textAccent },
    overdue: { color: colors.textError },
  }),
);
