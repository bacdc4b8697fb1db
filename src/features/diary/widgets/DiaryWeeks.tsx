import { useEffect, useState } from 'react';
import { storage } from '@/data/storage/storage';
import { orTell } from '@/ui/orTell';
import { DiaryStatsSettingsModal } from './DiaryStatsSettingsModal';
import { DiaryWeeklyComparisonView } from './DiaryWeeklyComparisonView';
import { readWeekSections, type StatsSection, WEEK_SECTIONS } from './statsSections';
import type { DiaryRecords } from './weekSummary';

/** A week beside the one before, with the cards that the user chose on this device. */
export function DiaryWeeks(props: DiaryRecords & { weekStartDay?: string }) {
  const [sections, setSections] = useState<readonly StatsSection[]>(WEEK_SECTIONS);
  const [isChoosing, setIsChoosing] = useState(false);
  useEffect(() => {
    void storage.getDiaryStatsSections().then((stored) => setSections(readWeekSections(stored)));
  }, []);
  const change = (next: readonly StatsSection[]) => {
    setSections(next);
    void orTell('[DiaryWeeks] Failed to keep the sections:', 'common.saveFailed', () =>
      storage.setDiaryStatsSections(next),
    );
  };
  return (
    <>
      <DiaryWeeklyComparisonView
        {...props}
        sections={sections}
        onSettingsPress={() => setIsChoosing(true)}
      />
      <DiaryStatsSettingsModal
        visible={isChoosing}
        onClose={() => setIsChoosing(false)}
        sections={sections}
        usual={WEEK_SECTIONS}
        onSectionsChange={change}
      />
    </>
  );
}
