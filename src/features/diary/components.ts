/**
 * The diary's components by name. Whoever imports from here loads them all: a screen that needs a few
 * imports them from their files.
 */
export { DiaryEntryPickerModal } from './entry/DiaryEntryPickerModal';
export { BulkSelectionBar } from './feed/BulkSelectionBar';
export { DiarySearchBar } from './feed/DiarySearchBar';
export { SwipeableDiaryEntryRow } from './feed/SwipeableDiaryEntryRow';
export { ActivityTypeIcon } from './icons/ActivityTypeIcon';
export { ActivityEditor } from './inputs/ActivityEditor';
export { ActivityWizardModal } from './inputs/ActivityWizardModal';
export { DistanceInput } from './inputs/DistanceInput';
export { DurationPicker } from './inputs/DurationPicker';
export { EmojiRatingSelector } from './inputs/EmojiRatingSelector';
export { EntryTypeCards } from './inputs/EntryTypeCards';
export { IntensitySlider } from './inputs/IntensitySlider';
export { QuickActivityPicker } from './inputs/QuickActivityPicker';
export { SessionAttachmentPicker } from './inputs/SessionAttachmentPicker';
export { ZoneChips } from './inputs/zones/ZoneChips';
export { ZoneDistributionBar } from './inputs/zones/ZoneDistributionBar';
export { ZoneEntryModal } from './inputs/zones/ZoneEntryModal';
export { ZoneRpeVisual } from './inputs/zones/ZoneRpeVisual';
export { ZoneSplitEditor } from './inputs/zones/ZoneSplitEditor';
export { DiaryStatsView } from './stats/DiaryStatsView';
export { PMCInfoModal } from './stats/load/PMCInfoModal';
export { DiaryCalendarView } from './widgets/DiaryCalendarView';
export { DiaryHeatmap } from './widgets/DiaryHeatmap';
export { DiaryStatsSettingsModal } from './widgets/DiaryStatsSettingsModal';
export { DiaryTrendsChart } from './widgets/DiaryTrendsChart';
export { DiaryWeeklyComparisonView } from './widgets/DiaryWeeklyComparisonView';
export { DiaryWeekStrip } from './widgets/DiaryWeekStrip';
export { IntensityDistributionChart } from './widgets/IntensityDistributionChart';
export { DEFAULT_SECTIONS } from './widgets/statsSections';
export { DiaryEntryWizard } from './wizard/DiaryEntryWizard';
