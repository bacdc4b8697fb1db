import { type RouteProp, useRoute } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { FemaleCycle } from '../../model/femaleCycle';
import { newestFirst } from '../../visible/newestFirst';
import { LogPeriodModal } from '../components';
import { CycleHistoryFrame } from './CycleHistoryFrame';
import { CycleHistoryRow } from './CycleHistoryRow';
import { HistoryCount } from './HistoryCount';

/** All of an athlete's cycles, the newest first. */
export function CycleHistoryScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const { athleteId } = useRoute<RouteProp<ScreenRoutes, 'CycleHistory'>>().params;
  const rows = useSeenState((state) => rowsBy(state.femaleCycles, 'athlete_id', athleteId));
  const cycles = newestFirst(rows, ({ start_date }) => start_date);
  const [form, setForm] = useState<{ cycle?: FemaleCycle } | null>(null);
  const edit = useSteadyHandler((cycle: FemaleCycle) => setForm({ cycle }));
  const add = { label: t('cycle.logPeriod'), onPress: () => setForm({}) };
  return (
    <CycleHistoryFrame athleteId={athleteId} title={t('cycle.history.title')} add={add}>
      <RefreshableList
        data={cycles}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => <CycleHistoryRow cycle={item} onPress={edit} />}
        ListHeaderComponent={
          cycles.length > 0 ? (
            <HistoryCount text={t('cycle.history.totalCycles', { count: cycles.length })} />
          ) : undefined
        }
        ListEmptyComponent={
          <EmptyState
            icon={<CalendarIcon size={64} color={colors.textSecondary} />}
            title={t('cycle.history.empty')}
            description={t('cycle.history.emptyHint')}
            actionLabel={add.label}
            onAction={add.onPress}
          />
        }
      />
      {form && (
        <LogPeriodModal
          athleteId={athleteId}
          editCycle={form.cycle}
          onClose={() => setForm(null)}
        />
      )}
    </CycleHistoryFrame>
  );
}
