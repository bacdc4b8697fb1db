import IconBolt from '@tabler/icons-react-native/IconBolt';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { useCyclePhases } from '@/features/diary/stats/useCyclePhases';
import { addDays, parseDate, toDateString } from '@/shared/days';
import { useToday } from '@/ui/hooks/useToday';
import { useColors } from '@/ui/theme/ThemeProvider';
import { HRVTrendChart } from '../charts/HRVTrendChart';
import { ReadinessHistoryChart } from '../charts/ReadinessHistoryChart';
import { HealthGroup } from '../components/HealthGroup';
import { useReadiness } from '../visible/useReadiness';
import { useVisibleHealth } from '../visible/useVisibleHealth';

/** How ready the athlete was on the days before. */
export function ReadinessGroup({ athleteId, isWide }: { athleteId: string; isWide: boolean }) {
  const { t } = useTranslation();
  const colors = useColors();
  const { metrics, sees, hasFullAccess } = useVisibleHealth(athleteId);
  const { history, isShared, problem } = useReadiness(athleteId);
  const today = useToday();
  const from = toDateString(addDays(parseDate(today), -LONGEST_WINDOW));
  const phases = useCyclePhases(athleteId, from, today);
  const mayShowPhases = useStore((state) => state.hasCycleConsent()) && hasFullAccess;
  return (
    <HealthGroup
      title={t('health.overview.groupReadiness')}
      icon={<IconBolt size={22} color={colors.textAccent} />}
      twoColumns={isWide}
    >
      {isShared && <ReadinessHistoryChart history={history} problem={problem} />}
      {sees('hrv') && metrics.some(({ metric_type }) => metric_type === 'hrv') && (
        <HRVTrendChart metrics={metrics} phaseOverlays={mayShowPhases ? phases : undefined} />
      )}
    </HealthGroup>
  );
}

/** Days that a chart here can show. */
const LONGEST_WINDOW = 90;
