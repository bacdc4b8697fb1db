import { StyleSheet, View } from 'react-native';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { spacing } from '@/ui/theme/tokens';
import { HealthSyncErrorBanner } from '../components/HealthSyncErrorBanner';
import { PendingHealthItems } from '../pending/PendingHealthItems';
import { BodyGroup } from './BodyGroup';
import { CycleRow } from './CycleRow';
import { DayToolbar } from './DayToolbar';
import { NothingKnown } from './NothingKnown';
import { ReadinessGroup } from './ReadinessGroup';
import { SleepGroup } from './SleepGroup';
import { TodayCards } from './TodayCards';
import { useHealthImport } from './useHealthImport';

interface Props {
  athleteId: string;
  /** The date and the way to the settings, where the screen's header has neither. */
  showToolbar?: boolean;
}

/** From here on two cards stand side by side. */
const WIDE_CONTENT = 680;

/** One athlete's morning: how ready, why, and behind it what was measured. */
export function DailyHealthView({ athleteId, showToolbar = false }: Props) {
  const { isImporting, error, retry } = useHealthImport();
  const { notice, refreshing, onRefresh } = useRefresh();
  const { width, onLayout } = useMeasuredWidth();
  const place = { athleteId, isWide: width >= WIDE_CONTENT };
  return (
    <View style={styles.fill}>
      {showToolbar && <DayToolbar athleteId={athleteId} />}
      <RefreshFailedNotice {...notice} />
      <RefreshableScrollView refreshing={refreshing || isImporting} onRefresh={onRefresh}>
        <View onLayout={onLayout} style={styles.cards}>
          {error && <HealthSyncErrorBanner error={error} onRetry={retry} />}
          <PendingHealthItems athleteId={athleteId} />
          <NothingKnown athleteId={athleteId} />
          <TodayCards {...place} />
          <ReadinessGroup {...place} />
          <SleepGroup {...place} />
          <BodyGroup {...place} />
          <CycleRow athleteId={athleteId} />
        </View>
      </RefreshableScrollView>
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, cards: { gap: spacing.md } });
