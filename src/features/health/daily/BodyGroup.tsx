import IconHeart from '@tabler/icons-react-native/IconHeart';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { AddButton } from '@/ui/components/AddButton';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useColors } from '@/ui/theme/ThemeProvider';
import { FitnessMetricChart } from '../charts/FitnessMetricChart';
import { HealthGroup } from '../components/HealthGroup';
import type { MetricType } from '../model/fitnessMetric';
import { WEARABLE_EXTRA_METRIC_TYPES } from '../model/metricTypes';
import { FitnessMetricModal } from '../records/FitnessMetricModal';
import { useVisibleHealth } from '../visible/useVisibleHealth';
import { MetricGrid } from './MetricGrid';

interface Props {
  athleteId: string;
  isWide: boolean;
}

/** They have a place also before the first value. */
const USUAL_TYPES: readonly MetricType[] = ['weight', 'vo2max', 'resting_hr', 'hrv'];
const TYPES = [...USUAL_TYPES, ...WEARABLE_EXTRA_METRIC_TYPES];
const WEIGHT_WINDOWS = [30, 90, 180];

export function BodyGroup({ athleteId, isWide }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { metrics, sees, canEdit } = useVisibleHealth(athleteId);
  const competitions = useCompetitions(athleteId);
  const [form, setForm] = useState<{ type?: MetricType } | null>(null);
  const add = (type?: MetricType) => setForm({ type });
  const latest = useMemo(
    () => new Map(TYPES.map((type) => [type, metrics.find((each) => each.metric_type === type)])),
    [metrics],
  );
  const tiles = TYPES.map((type) => ({
    type,
    metric: latest.get(type),
    mayAdd: canEdit && sees(type),
  })).filter(({ type, metric }) => metric || (sees(type) && USUAL_TYPES.includes(type)));
  if (tiles.length === 0) return null;
  const hasChart = (type: MetricType) => sees(type) && latest.get(type) !== undefined;
  const mayAdd = tiles.some((tile) => tile.mayAdd);
  return (
    <>
      <HealthGroup
        title={t('health.overview.groupBody')}
        icon={<IconHeart size={22} color={colors.textAccent} />}
        action={mayAdd && <AddButton label={t('common.add')} onPress={() => add()} />}
        twoColumns={isWide}
        footer={<MetricGrid athleteId={athleteId} tiles={tiles} onAdd={add} />}
      >
        {hasChart('weight') && (
          <FitnessMetricChart
            metrics={metrics}
            metricType="weight"
            days={90}
            windows={WEIGHT_WINDOWS}
            rollingWindow={7}
            markers={competitions}
          />
        )}
        {hasChart('vo2max') && (
          <FitnessMetricChart metrics={metrics} metricType="vo2max" days={90} />
        )}
      </HealthGroup>
      {form && (
        <FitnessMetricModal
          athleteId={athleteId}
          initialMetricType={form.type}
          onClose={() => setForm(null)}
        />
      )}
    </>
  );
}

function useCompetitions(athleteId: string) {
  const events = useSeenState((state) => state.events);
  const entries = useSeenState((state) => rowsBy(state.eventAthletes, 'athlete_id', athleteId));
  return useMemo(
    () =>
      entries
        .flatMap(({ event_id }) => rowsBy(events, 'id', event_id))
        .filter(({ event_type }) => event_type === 'competition')
        .map(({ event_date, name }) => ({ date: event_date, label: name })),
    [events, entries],
  );
}
