import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { STATS_PERIODS, type StatsPeriod } from '@/features/trainingload/model/statsPeriod';
import { EmptyState } from '@/ui/components/EmptyState';
import { FilterChips } from '@/ui/components/FilterChips';
import { FLOATING_BUTTON_CLEARANCE, FloatingButton } from '@/ui/components/FloatingButton';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { ChartIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { TypeFilter } from '../feed/TypeFilter';
import { ActivityTypeIcon } from '../icons/ActivityTypeIcon';
import { activityTypeColors } from '../icons/typeColors';
import type { ActivityType } from '../model/diaryActivity';
import type { EntryType } from '../model/diaryEntry';
import { IntensityDistributionChart } from '../widgets/IntensityDistributionChart';
import { useEntryWriting } from '../wizard/useEntryWriting';
import { PeriodComparison } from './comparison/PeriodComparison';
import { useComparisonChoices } from './comparison/useComparisonChoices';
import { ConditionsChart } from './conditions/ConditionsChart';
import { buildConditionsSeries } from './conditions/conditionsSeries';
import { HeroCards } from './HeroCards';
import { PMCChart } from './load/PMCChart';
import { RangeVolumeChart } from './RangeVolumeChart';
import { ActivityBreakdown } from './sections/ActivityBreakdown';
import { LinkedAccuracy } from './sections/LinkedAccuracy';
import { PersonalBests } from './sections/PersonalBests';
import { ShootingStats } from './sections/ShootingStats';
import { ZoneDistribution } from './sections/ZoneDistribution';
import { useCyclePhases } from './useCyclePhases';
import { useDiaryStats } from './useDiaryStats';

interface Props {
  athleteId: string;
  /** Null for all. */
  entryType: EntryType | null;
  onEntryTypeChange: (type: EntryType | null) => void;
}

/** What an athlete's diary adds up to. */
export function DiaryStatsView({ athleteId, entryType, onEntryTypeChange }: Props) {
  'use memo';
  const { t } = useTranslation();
  const colors = useColors();
  const [period, setPeriod] = useState<StatsPeriod>('last30days');
  const [activityTypes, setActivityTypes] = useState<ActivityType[]>([]);
  const stats = useDiaryStats({ athleteId, entryType, period, activityTypes });
  const { entries, range } = stats;
  const { canEdit } = useAthletePermissions(athleteId);
  const { write, wizard } = useEntryWriting(athleteId);
  const choices = useComparisonChoices();
  const phases = useCyclePhases(athleteId, range.start, range.end);
  const conditions = useMemo(
    () => buildConditionsSeries(entries, range.start, range.end),
    [entries, range],
  );
  const toggleType = (type: ActivityType | null) => {
    if (type === null) return;
    setActivityTypes((types) =>
      types.includes(type) ? types.filter((other) => other !== type) : [...types, type],
    );
  };

  return (
    <View style={styles.fill}>
      <RefreshableScrollView showsVerticalScrollIndicator={false}>
        <View style={styles.sections}>
          <TypeFilter type={entryType} onChange={onEntryTypeChange} />
          {entries.length === 0 ? (
            <EmptyState
              icon={<ChartIcon size={64} color={colors.textSecondary} />}
              title={t('diary.noStatsYet')}
              description={t('diary.noStatsDescription')}
            />
          ) : (
            <>
              <View>
                <FilterChips
                  options={STATS_PERIODS.map((key) => ({ key, label: t(periodTexts[key]) }))}
                  selectedKey={period}
                  allowDeselect={false}
                  onSelect={(key) => key && setPeriod(key)}
                />
                <FilterChips
                  multiSelect
                  options={FILTERED_TYPES.map((type) => ({
                    key: type,
                    label: t(`diary.activityTypes.${type}`),
                    color: activityTypeColors[type],
                    icon: (
                      <ActivityTypeIcon type={type} size={14} color={activityTypeColors[type]} />
                    ),
                  }))}
                  selectedKeys={activityTypes}
                  onToggle={toggleType}
                />
              </View>
              <HeroCards current={stats.currentStats} previous={stats.previousStats} />
              <PeriodComparison {...stats} choices={choices} phases={phases} />
              {conditions.hasData && <ConditionsChart series={conditions} />}
              <ActivityBreakdown stats={stats.currentStats} />
              <ZoneDistribution stats={stats.currentStats} />
              <IntensityDistributionChart activities={stats.currentStats.activities} />
              <PMCChart athleteId={athleteId} />
              <RangeVolumeChart athleteId={athleteId} />
              <ShootingStats athleteId={athleteId} range={range} stats={stats.currentStats} />
              <LinkedAccuracy athleteId={athleteId} entries={entries} range={range} />
              <PersonalBests records={stats.records} />
            </>
          )}
        </View>
      </RefreshableScrollView>
      {canEdit && <FloatingButton Icon={PlusIcon} label={t('diary.createEntry')} onPress={write} />}
      {wizard}
    </View>
  );
}

const periodTexts = {
  last7days: 'diary.stats.last7days',
  last30days: 'diary.stats.last30days',
  month: 'diary.stats.thisMonth',
  '3months': 'diary.stats.threeMonths',
  '6months': 'diary.stats.sixMonths',
  year: 'diary.stats.year',
  thisYear: 'diary.stats.thisYear',
} as const;

const FILTERED_TYPES: readonly ActivityType[] = [
  'running',
  'walking',
  'cycling',
  'skiing',
  'roller_skiing',
  'scooter',
  'swimming',
  'strength',
  'shooting',
  'rest',
  'other',
];

const styles = StyleSheet.create({
  fill: { flex: 1 },
  sections: { flexGrow: 1, gap: spacing.md, paddingBottom: FLOATING_BUTTON_CLEARANCE },
});
