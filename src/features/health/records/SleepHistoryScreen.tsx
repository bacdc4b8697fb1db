import { type RouteProp, useRoute } from '@react-navigation/native';
import IconMoon from '@tabler/icons-react-native/IconMoon';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { SleepChart } from '../charts/SleepChart';
import type { DailySleep } from '../model/dailySleep';
import { useVisibleHealth } from '../visible/useVisibleHealth';
import { HistoryFrame } from './HistoryFrame';
import { SleepEntryModal } from './SleepEntryModal';
import { SleepHistoryRow } from './SleepHistoryRow';

const CHART_DAYS = 14;

/** All of an athlete's nights, the newest first. */
export function SleepHistoryScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { athleteId } = useRoute<RouteProp<ScreenRoutes, 'SleepHistory'>>().params;
  const { nights, canEdit, sees, hasConsent } = useVisibleHealth(athleteId);
  const [form, setForm] = useState<{ night?: DailySleep } | null>(null);
  const edit = useSteadyHandler((night: DailySleep) => setForm({ night }));
  const isShared = sees('sleep');
  const mayEdit = canEdit && isShared;
  const add = mayEdit ? { label: t('health.sleep.add'), onPress: () => setForm({}) } : undefined;
  return (
    <HistoryFrame
      title={t('health.sleep.historyTitle')}
      isHidden={!isShared && nights.length === 0}
      {...{ athleteId, add, hasConsent }}
    >
      <RefreshableList
        data={nights}
        keyExtractor={({ id }) => id}
        renderItem={({ item, index }) => (
          <SleepHistoryRow
            night={item}
            older={nights[index + 1]}
            onPress={mayEdit ? edit : undefined}
          />
        )}
        ListHeaderComponent={
          nights.length > 0 ? (
            <View style={styles.header}>
              <SleepChart sleeps={nights} days={CHART_DAYS} />
              <Text style={styles.count}>
                {t('health.sleep.totalEntries', { count: nights.length })}
              </Text>
            </View>
          ) : undefined
        }
        ListEmptyComponent={
          <EmptyState
            icon={<IconMoon size={64} color={colors.textSecondary} />}
            title={t('health.sleep.empty')}
            description={mayEdit ? t('health.sleep.addFirst') : undefined}
            actionLabel={add?.label}
            onAction={add?.onPress}
          />
        }
      />
      {form && (
        <SleepEntryModal
          canDelete
          athleteId={athleteId}
          existingSleep={form.night}
          onClose={() => setForm(null)}
        />
      )}
    </HistoryFrame>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { gap: spacing.md },
    count: { ...typography.caption, color: colors.textSecondary },
  }),
);
