/*
 * Lists an athlete's temperatures and opens the form to add or correct one. The readings come from
 * the store by the athlete's id in the route and are sorted by day; each row also gets its
 * successor in the list to compare with. `CycleHistoryFrame` around it decides whether the list is
 * shown at all. The form lies inside of that frame too, so it is only there for those with access.
 */
import { type RouteProp, useRoute } from '@react-navigation/native';
import IconTemperature from '@tabler/icons-react-native/IconTemperature';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { BbtReading } from '../../model/femaleCycle';
import { newestFirst } from '../../visible/newestFirst';
import { AddBbtModal } from '../components';
import { BbtHistoryRow } from './BbtHistoryRow';
import { CycleHistoryFrame } from './CycleHistoryFrame';
import { HistoryCount } from './HistoryCount';

/** All of an athlete's temperatures, the newest first. */
export function BbtHistoryScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const { athleteId } = useRoute<RouteProp<ScreenRoutes, 'BbtHistory'>>().params;
  const rows = useSeenState((state) =>
    rowsBy(state.femaleCycleBbtReadings, 'athlete_id', athleteId),
  );
  // The rows rely on this order: the one at `index + 1` is the next older reading. The last row
  // gets undefined and so shows no trend.
  const readings = newestFirst(rows, ({ date }) => date);
  // Has three states: null is closed, an empty object is the form for a new reading, and one with
  // a reading is the form that corrects it. Closing sets null, which unmounts the form together
  // with its input.
  const [form, setForm] = useState<{ reading?: BbtReading } | null>(null);
  // Keeps the same identity over renders. Otherwise opening the form would render each memoised
  // row again.
  const edit = useSteadyHandler((reading: BbtReading) => setForm({ reading }));
  // Used twice, by the button in the header and by the one shown when there are no readings yet.
  const add = { label: t('cycle.bbt.addReading'), onPress: () => setForm({}) };
  return (
    <CycleHistoryFrame athleteId={athleteId} title={t('cycle.bbt.historyTitle')} add={add}>
      <RefreshableList
        data={readings}
        keyExtractor={({ id }) => id}
        renderItem={({ item, index }) => (
          <BbtHistoryRow reading={item} older={readings[index + 1]} onPress={edit} />
        )}
        ListHeaderComponent={
          readings.length > 0 ? (
            <HistoryCount text={t('cycle.bbt.totalReadings', { count: readings.length })} />
          ) : undefined
        }
        ListEmptyComponent={
          <EmptyState
            icon={<IconTemperature size={64} color={colors.textSecondary} />}
            title={t('cycle.bbt.noReadings')}
            description={t('cycle.bbt.trackingHint')}
            actionLabel={add.label}
            onAction={add.onPress}
          />
        }
      />
      {form && (
        <AddBbtModal
          athleteId={athleteId}
          editReading={form.reading}
          onClose={() => setForm(null)}
        />
      )}
    </CycleHistoryFrame>
  );
}
