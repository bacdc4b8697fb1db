/*
 * Shows the parts of the daily health view for three made-up states: tired, fresh and without any
 * data. Each state is run through calculateRecoveryScore, and the score goes to badges, strips and
 * cards, so they can be compared on equal input. The wellness card and its check-in are different:
 * they work on the first athlete in the store and are left out when there is none.
 */
import IconMoon from '@tabler/icons-react-native/IconMoon';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { WellnessCheckInModal } from '@/features/health/checkin/WellnessCheckInModal';
import { HealthGroup } from '@/features/health/components/HealthGroup';
import { HealthOverviewStrip } from '@/features/health/components/HealthOverviewStrip';
import { HealthSyncErrorBanner } from '@/features/health/components/HealthSyncErrorBanner';
import { MedicalDisclaimerBanner } from '@/features/health/components/MedicalDisclaimerBanner';
import { NightRow } from '@/features/health/components/NightRow';
import { RecoveryScoreBadge } from '@/features/health/components/RecoveryScoreBadge';
import { RecoveryScoreCard } from '@/features/health/components/RecoveryScoreCard';
import { WellnessSummaryCard } from '@/features/health/components/WellnessSummaryCard';
import type { DailySleep } from '@/features/health/model/dailySleep';
import type { RecoveryInput } from '@/features/health/model/recoveryInput';
import { calculateRecoveryScore } from '@/features/health/model/recoveryScore';
import { addDays, toDateString } from '@/shared/days';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';

/**
 * Taken once when the module loads, so the sample nights keep their dates if the app stays open
 * past midnight.
 */
const today = new Date();
/**
 * The times fit the duration: 22:45 to 05:10 is 6 hours 25 minutes, about 6.4 hours. The other
 * nights below are copies of this one with single fields replaced.
 */
const night: DailySleep = {
  id: 'night',
  athlete_id: 'ida',
  user_id: 'ida',
  date: toDateString(today),
  sleep_hours: 6.4,
  sleep_quality: 3,
  bedtime: '22:45',
  wake_time: '05:10',
  source: 'health_connect',
  synced_at: null,
  is_dirty: false,
};
/**
 * The state with no measurements, and the base the other two are spread from. Fields they do not
 * set, such as the cycle ones, stay null in them.
 */
const nothing: RecoveryInput = {
  currentHRV: null,
  baselineHRV: null,
  hrvCV: null,
  currentRestingHR: null,
  baselineRestingHR: null,
  lastSleep: null,
  averageSleepHours: null,
  wellness: { current: 0, baseline: null, baselineDays: 0, day: null },
  cyclePhase: null,
  cycleDay: null,
  cycleStatistics: null,
  tsb: null,
};
/**
 * Each value is on the unfavourable side of its reference: HRV 52 against 64, resting heart rate
 * 55 against 49, and 6.4 hours of sleep against an average of 7.6.
 */
const tired: RecoveryInput = {
  ...nothing,
  currentHRV: 52,
  baselineHRV: 64,
  hrvDataDays: 9,
  currentRestingHR: 55,
  baselineRestingHR: 49,
  lastSleep: night,
  averageSleepHours: 7.6,
  tsb: -24,
};
/**
 * Keeps the references of the tired state and moves the current values past them: HRV 74 against
 * 64, heart rate 45 against 49, sleep 8.6 against 7.6. The two scores therefore differ through the
 * day's values, not the baselines.
 */
const fresh: RecoveryInput = {
  ...tired,
  currentHRV: 74,
  currentRestingHR: 45,
  lastSleep: { ...night, sleep_hours: 8.6, sleep_quality: 5 },
  tsb: 8,
};

/** What the daily health view is put together from. */
export function HealthSamples() {
  const { isTablet } = useResponsive();
  // Undefined while the store has no athletes, which is why both the wellness card and the modal
  // check it before rendering.
  const athleteId = useStore((state) => state.athletes[0]?.id);
  // The modal is mounted while this is true rather than hidden, so every opening starts with a
  // fresh check-in.
  const [isOpen, setIsOpen] = useState(false);
  // The lists below use tsb as the React key, so it has to differ between the states: -24, 8 and
  // null. A further state needs its own value.
  const inputs = [tired, fresh, nothing];
  // The footer's two nights differ in source, which is also their key. The index sets the date, so
  // the first is today and the second, entered by hand, is yesterday. The last recovery card gets
  // a score without its input, to show that case as well.
  return (
    <View style={styles.samples}>
      <HealthSyncErrorBanner
        error={{ type: 'NETWORK_ERROR', recoverable: true }}
        onRetry={async () => {}}
      />
      <View style={styles.row}>
        {inputs.map((input) => (
          <RecoveryScoreBadge key={input.tsb} score={calculateRecoveryScore(input)} />
        ))}
      </View>
      {inputs.map((input) => (
        <HealthOverviewStrip
          key={input.tsb}
          score={calculateRecoveryScore(input)}
          input={input}
          tsb={input.tsb}
          sees={() => true}
          onPressSleep={() => {}}
        />
      ))}
      <HealthGroup
        title="Readiness"
        icon={<IconMoon />}
        twoColumns={isTablet}
        footer={[night, { ...night, source: 'manual' as const }].map((each, index) => (
          <NightRow
            key={each.source}
            compact={!isTablet}
            sleep={{ ...each, date: toDateString(addDays(today, -index)) }}
            isToday={index === 0}
            onPress={() => {}}
          />
        ))}
      >
        <RecoveryScoreCard
          athleteId="ida"
          compact
          score={calculateRecoveryScore(tired)}
          input={tired}
        />
        <RecoveryScoreCard athleteId="ida" score={calculateRecoveryScore(fresh)} input={fresh} />
        <RecoveryScoreCard athleteId="ida" score={calculateRecoveryScore(nothing)} />
      </HealthGroup>
      <MedicalDisclaimerBanner type="cycle" />
      {athleteId && <WellnessSummaryCard athleteId={athleteId} onLog={() => setIsOpen(true)} />}
      {isOpen && athleteId && (
        <WellnessCheckInModal athleteId={athleteId} onClose={() => setIsOpen(false)} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  samples: { gap: spacing.md },
  row: { flexDirection: 'row', gap: spacing.sm },
});
