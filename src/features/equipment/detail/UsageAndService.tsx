import IconTool from '@tabler/icons-react-native/IconTool';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { formatDateShort } from '@/shared/dateFormat';
import { formatNumber } from '@/shared/formatNumber';
import { Figures } from '@/ui/components/Figures';
import { RecordSection } from '@/ui/components/RecordSection';
import { useToday } from '@/ui/hooks/useToday';
import { ChartIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { type Equipment, isEquipmentRetired } from '../model/equipment';
import {
  daysUntilDue,
  type EquipmentMaintenance,
  isMaintenanceOverdue,
  isSettled,
  nextDueRecord,
} from '../model/equipmentMaintenance';
import { isServiceDue } from '../model/equipmentUsage';
import { dayText } from './dayText';
import { ServiceForm } from './ServiceForm';
import { ServiceRow } from './ServiceRow';
import { useEquipmentUsage } from './useEquipmentUsage';

interface Props {
  item: Equipment;
  canEdit: boolean;
}

/** How much the item has been through, and what was done about it. */
export function UsageAndService({ item, canEdit }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const today = useToday();
  const { usage, rounds, remembered } = useEquipmentUsage(item);
  const stored = useStore((state) => rowsBy(state.equipmentMaintenance, 'equipment_id', item.id));
  const services = useMemo(
    () => [...stored].sort((one, other) => other.service_date.localeCompare(one.service_date)),
    [stored],
  );
  /** Without an id the form makes a new service. */
  const [form, setForm] = useState<{ id?: string } | null>(null);
  return (
    <>
      {item.type === 'rifle' && (
        <RecordSection Icon={ChartIcon} title={t('equipment.usage')}>
          <Figures
            figures={[
              {
                value: formatNumber(usage.sessions),
                label: t('equipment.usageSessions', { count: usage.sessions }),
              },
              {
                value: formatNumber(usage.shots),
                label: t('equipment.usageShots', { count: usage.shots }),
              },
              { value: dayText(usage.last_used), label: t('equipment.usageLastUsed') },
            ]}
          />
          {usage.local && <Text style={styles.quiet}>{t('equipment.usageLocalHint')}</Text>}
        </RecordSection>
      )}
      <RecordSection
        Icon={IconTool}
        title={t('equipment.maintenance')}
        add={
          canEdit ? { label: t('equipment.addMaintenance'), onPress: () => setForm({}) } : undefined
        }
      >
        {rounds !== null && (
          <View style={styles.line}>
            <Text style={styles.rounds}>
              {t('equipment.roundsSinceService', { count: rounds })}
            </Text>
            {isServiceDue(item, rounds) && (
              <Text style={styles.badge}>{t('equipment.serviceDueBadge')}</Text>
            )}
          </View>
        )}
        {rounds === null && remembered && (
          <Text style={[styles.quiet, styles.old]}>
            {t('equipment.roundsSinceServiceAsOf', {
              count: remembered.rounds,
              date: formatDateShort(remembered.fetchedAt),
            })}
          </Text>
        )}
        {!isEquipmentRetired(item) && <NextService services={services} />}
        {services.map((service) => (
          <ServiceRow
            key={service.id}
            service={service}
            isOfRifle={item.type === 'rifle'}
            isSettled={isSettled(service, services, today)}
            onPress={canEdit ? () => setForm({ id: service.id }) : undefined}
          />
        ))}
        {services.length === 0 && <Text style={styles.quiet}>{t('equipment.noMaintenance')}</Text>}
      </RecordSection>
      {form && <ServiceForm item={item} serviceId={form.id} onClose={() => setForm(null)} />}
    </>
  );
}

function NextService({ services }: { services: readonly EquipmentMaintenance[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const today = useToday();
  const next = nextDueRecord(services, today);
  if (!next) return null;
  const date = dayText(next.next_due_date);
  const isOverdue = isMaintenanceOverdue(next, today);
  return (
    <Text style={[styles.banner, isOverdue && styles.overdue]}>
      {isOverdue
        ? t('equipment.maintenanceOverdue', { date })
        : t('equipment.maintenanceDueIn', { count: daysUntilDue(next, today) ?? 0, date })}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    quiet: { ...typography.caption, color: colors.textSecondary },
    old: { fontStyle: 'italic' },
    line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: spacing.sm },
    rounds: { flexShrink: 1, ...typography.caption, color: colors.text },
    badge: {
      overflow: 'hidden',
      paddingHorizontal: spacing.sm,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      ...typography.badge,
      color: colors.text,
      backgroundColor: `${colors.warning}40`,
    },
    banner: {
      overflow: 'hidden',
      padding: 12,
      borderRadius: borderRadius.md,
      ...typography.caption,
      color: colors.text,
      backgroundColor: `${colors.warning}20`,
    },
    overdue: { color: colors.textError, backgroundColor: `${colors.error}10` },
  }),
);
