/**
 * The health components by name. Whoever imports from here loads them all: a screen that needs a few
 * imports them from their files.
 */
export { FitnessMetricChart } from './charts/FitnessMetricChart';
export { HRVTrendChart } from './charts/HRVTrendChart';
export { SleepChart } from './charts/SleepChart';
export { SleepStagesChart } from './charts/SleepStagesChart';
export { CoachHealthView } from './coach/CoachHealthView';
export { HealthSourceBadge } from './components/HealthSourceBadge';
export { HealthSyncErrorBanner } from './components/HealthSyncErrorBanner';
export { MedicalDisclaimerBanner } from './components/MedicalDisclaimerBanner';
export { RecoveryScoreBadge } from './components/RecoveryScoreBadge';
export { RecoveryScoreCard } from './components/RecoveryScoreCard';
export { HealthConsentPrompt } from './connect/HealthConsentPrompt';
export { useHealthConsentNeeded } from './connect/healthAccess';
export { DailyHealthView } from './daily/DailyHealthView';
export { PendingHealthItems } from './pending/PendingHealthItems';
export { FitnessMetricModal } from './records/FitnessMetricModal';
export { SleepEntryModal } from './records/SleepEntryModal';
export { HealthSettingsModal } from './settings/HealthSettingsModal';
export { HistoricalImportModal } from './settings/HistoricalImportModal';
export { HealthSharingModal } from './sharing/HealthSharingModal';
export { HealthSharingSettings } from './sharing/HealthSharingSettings';
export { HealthWorkoutSuggestions } from './workouts/HealthWorkoutSuggestions';
export { WorkoutConfirmationModal } from './workouts/WorkoutConfirmationModal';
export { HRZoneSettingsModal } from './zones/HRZoneSettingsModal';
