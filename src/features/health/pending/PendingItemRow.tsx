import IconBolt from '@tabler/icons-react-native/IconBolt';
import IconChartBar from '@tabler/icons-react-native/IconChartBar';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import IconScale from '@tabler/icons-react-native/IconScale';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { formatClock, formatDateShort } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { CheckIcon, CloseIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { confirmPendingItem, dismissPendingItem } from '../import/pendingItems';
import { METRIC_LABEL_KEYS } from '../model/metricTypes';
import { formatMetricValue } from '../model/metricValue';
import type { PendingHealthItem } from '../model/pendingHealth';

const icons: Partial<Record<PendingHealthItem['type'], typeof IconHeart>> = {
  weight: IconScale,
  vo2max: IconChartBar,
  hrv: IconBolt,
};

/** One value, with the two answers to it. */
export function PendingItemRow({ item }: { item: PendingHealthItem }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isBusy, run } = useOneAtATime();
  const [hasFailed, setHasFailed] = useState(false);
  const { type, value, unit, measuredAt, sourceName } = item;
  const Icon = icons[type] ?? IconHeart;
  const label = METRIC_LABEL_KEYS[type] ? t(METRIC_LABEL_KEYS[type]) : type;
  const shown = `${Number.isFinite(value) ? formatMetricValue(type, value) : '--'} ${unit}`;
  const measured = new Date(measuredAt);
  const time = Number.isNaN(measured.getTime())
    ? '--'
    : `${formatDateShort(measured)} ${formatClock(measured)}`;

  const confirm = async () => {
    haptics.light();
    setHasFailed(false);
    const userId = String(useStore.getState().user?.id ?? '');
    const log = '[PendingHealthItems] Failed to confirm:';
    const save = () => confirmPendingItem(item, userId);
    setHasFailed(!(await run(log, 'health.pending.confirmError', save)));
  };
  const dismiss = () => {
    haptics.light();
    void run('[PendingHealthItems] Failed to dismiss:', 'health.pending.dismissError', () =>
      dismissPendingItem(item.id),
    );
  };
  const about = t('common.labelled', { label, value: shown });
  return (
    <View aria-busy={isBusy} style={[styles.row, hasFailed && styles.failed]}>
      <Icon size={20} color={colors.textSecondary} />
      <View style={styles.texts}>
        <Text style={styles.label}>{label}</Text>
        <Text style={styles.value}>{shown}</Text>
        <Text style={styles.detail}>{[time, sourceName].filter(Boolean).join(' · ')}</Text>
      </View>
      {isBusy ? (
        <ActivityIndicator size="small" color={colors.textSecondary} style={styles.busy} />
      ) : (
        <>
          <Pressable
            role="button"
            aria-label={`${t('common.dismiss')}, ${about}`}
            onPress={dismiss}
            style={styles.answer}
          >
            <CloseIcon size={20} color={colors.text} />
          </Pressable>
          <Pressable
            role="button"
            aria-label={`${t('common.confirm')}, ${about}`}
            onPress={() => void confirm()}
            style={[styles.answer, styles.yes]}
          >
            <CheckIcon size={20} color={colors.textDark} />
          </Pressable>
        </>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    failed: { padding: spacing.sm, borderWidth: 1, borderColor: colors.error },
    texts: { flex: 1 },
    label: { ...typography.caption, color: colors.textSecondary },
    value: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { ...typography.small, color: colors.textSecondary },
    // As wide as both answers, so that nothing moves below the finger.
    busy: { width: 96 + spacing.sm },
    answer: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 48,
      height: 48,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    yes: { backgroundColor: colors.primary },
  }),
);
