import { memo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { raiseTotalsToZoneSum } from '@/features/trainingload/model/zoneSplits';
import { formatNumber } from '@/shared/formatNumber';
import { Card } from '@/ui/components/Card';
import { FormField } from '@/ui/components/FormField';
import { FieldPair } from '@/ui/components/FormSection';
import { NumberField } from '@/ui/components/NumberField';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { wholeNumber } from '@/ui/numberFormats';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { ActivityTypeBadge } from '../icons/ActivityTypeIcon';
import { getActivityFieldsForType } from '../model/activityFields';
import { changeActivityType, type TypeFields } from '../model/changeActivityType';
import { MAX_ELEVATION_GAIN_M } from '../model/clampDiaryActivityRanges';
import type { ActivityType, DiaryActivity, ZoneSplit } from '../model/diaryActivity';
import { readNumber } from '../model/sumNumbers';
import { ActivityTypeChips } from './ActivityTypeChips';
import { DistanceInput } from './DistanceInput';
import { DurationPicker } from './DurationPicker';
import { FiringChoice } from './FiringChoice';
import { ImportedBadge } from './ImportedBadge';
import { IntensitySlider } from './IntensitySlider';
import { KmSegmentsSection } from './KmSegmentsSection';
import { SessionAttachmentPicker } from './SessionAttachmentPicker';
import { ShotsField } from './ShotsField';
import { SmallButton } from './SmallButton';
import { ZoneSplitEditor } from './zones/ZoneSplitEditor';

interface Props {
  activity: DiaryActivity;
  /** Its place in the entry, from 0. */
  index: number;
  /** The whole activity after each change. As long as the two functions stay the same, so does the card. */
  onChange: (activity: DiaryActivity) => void;
  onRemove: (activityId: string) => void;
  /** Whose shootings can be attached, and of which day. */
  athleteId?: string;
  entryDate?: string;
  showHeartRateFields?: boolean;
  showCaloriesField?: boolean;
}

const DISTANCE_INCREMENTS = [0.5, 1, 5, 10];

/** The card of the full form that takes everything about one activity. */
export const ActivityEditor = memo(function ActivityEditor(props: Props) {
  // A key press changes one field of the many.
  'use memo';
  const { activity, index, onChange, onRemove, athleteId, entryDate } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const { activity_type: type, distance_km: kilometres, duration_minutes: minutes } = activity;
  const fields = getActivityFieldsForType(type);
  const isShooting = type === 'shooting';
  const set = useSteadyHandler((changes: Partial<DiaryActivity>) =>
    onChange({ ...activity, ...changes }),
  );
  const [laidAside, setLaidAside] = useState<TypeFields>();
  const changeType = (picked: ActivityType) => {
    const changed = changeActivityType(activity, picked, laidAside);
    setLaidAside(changed.laidAside);
    onChange(changed.activity);
  };

  const measured = bodyFields.filter(({ isHeartRate }) =>
    isHeartRate
      ? fields.showHeartRate && props.showHeartRateFields !== false
      : fields.showCalories && props.showCaloriesField !== false,
  );

  const lengthen = (step: number) =>
    set({ distance_km: Math.round((readNumber(kilometres) + step) * 10) / 10 });
  const changeZones = (splits: ZoneSplit[], intensity: number | null) =>
    set({
      zone_splits: splits.length > 0 ? splits : null,
      intensity,
      ...raiseTotalsToZoneSum(splits, activity, fields),
    });

  return (
    <Card isWide>
      <View style={styles.header}>
        <ActivityTypeBadge type={type} />
        <Text role="heading" aria-level={2} style={styles.title}>
          {`${t('diary.activity')} ${index + 1}`}
        </Text>
        <Pressable
          role="button"
          onPress={() => {
            haptics.light();
            onRemove(activity.id);
          }}
          style={styles.remove}
        >
          <Text style={styles.removeText}>{t('diary.removeActivity')}</Text>
        </Pressable>
      </View>
      {activity.health_source_id && <ImportedBadge />}
      <ActivityTypeChips value={type} onSelect={changeType} />

      {type === 'other' && (
        <FormField
          label={t('diary.activityName')}
          placeholder={t('diary.activityNamePlaceholder')}
          maxLength={50}
          value={activity.custom_activity_name ?? ''}
          onChangeText={(name) => set({ custom_activity_name: name || null })}
        />
      )}
      {isShooting && (
        <>
          <FiringChoice
            isDryFiring={activity.is_dry_firing === true}
            onChange={(isDryFiring) => set({ is_dry_firing: isDryFiring })}
          />
          <ShotsField
            value={activity.shots_count}
            onChange={(shots) => set({ shots_count: shots })}
          />
          {!activity.is_dry_firing && athleteId && entryDate && (
            <SessionAttachmentPicker
              athleteId={athleteId}
              date={entryDate}
              selectedSessionIds={activity.shooting_session_ids ?? noIds}
              onSelectionChange={(ids) =>
                set({ shooting_session_ids: ids.length > 0 ? ids : null })
              }
            />
          )}
        </>
      )}

      {fields.showDuration && (
        <DurationPicker
          label={t('diary.duration')}
          value={minutes}
          onChange={(duration) => set({ duration_minutes: duration })}
        />
      )}
      {fields.showDistance && (
        <FieldPair>
          <View style={styles.distance}>
            <DistanceInput
              value={kilometres}
              onChange={(distance) => set({ distance_km: distance })}
              testID="activity-distance"
            />
            <View style={styles.steps}>
              {DISTANCE_INCREMENTS.map((step) => (
                <SmallButton
                  key={step}
                  label={`+${formatNumber(step)}`}
                  onPress={() => lengthen(step)}
                />
              ))}
            </View>
          </View>
          <NumberField
            label={t('diary.elevation')}
            unit="m"
            format={wholeNumber}
            max={MAX_ELEVATION_GAIN_M}
            maxLength={5}
            value={activity.elevation_gain_m}
            onChange={(metres) => set({ elevation_gain_m: metres })}
            testID="activity-elevation-gain"
          />
        </FieldPair>
      )}

      {(fields.showDuration || fields.showDistance) && (
        <ZoneSplitEditor
          activityType={type}
          splits={activity.zone_splits ?? noSplits}
          totalDistance={kilometres ?? 0}
          totalDuration={minutes ?? 0}
          showDistance={fields.showDistance}
          showDuration={fields.showDuration}
          onChange={changeZones}
          intensity={activity.intensity}
          onIntensityChange={(intensity) => set({ intensity })}
        />
      )}
      {type === 'rest' && (
        <IntensitySlider value={activity.intensity} onChange={(intensity) => set({ intensity })} />
      )}
      {fields.showDistance && (kilometres ?? 0) > 0 && (
        <KmSegmentsSection
          kilometres={kilometres}
          segments={activity.km_segments ?? []}
          onChange={(segments) => set({ km_segments: segments })}
        />
      )}

      {measured.length > 0 && (
        <View style={styles.body}>
          {measured.map(({ field, label, unit, maxLength }) => (
            <NumberField
              key={field}
              label={t(label)}
              unit={t(unit)}
              format={wholeNumber}
              maxLength={maxLength}
              value={activity[field]}
              onChange={(value) => set({ [field]: value })}
              style={styles.bodyField}
            />
          ))}
        </View>
      )}
      <FormField
        multiline
        label={t('diary.activityNotes')}
        placeholder={t('diary.activityNotesPlaceholder')}
        value={activity.notes ?? ''}
        onChangeText={(notes) => set({ notes: notes || null })}
        style={styles.notes}
      />
    </Card>
  );
});

const heartRate = { isHeartRate: true, unit: 'diary.bpm', maxLength: 3 } as const;
const bodyFields = [
  { ...heartRate, field: 'heart_rate_avg', label: 'diary.heartRateAvg' },
  { ...heartRate, field: 'heart_rate_max', label: 'diary.heartRateMax' },
  {
    field: 'calories',
    label: 'diary.calories',
    isHeartRate: false,
    unit: 'diary.kcal',
    maxLength: 6,
  },
] as const;

const noIds: string[] = [];
const noSplits: ZoneSplit[] = [];

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: {
      ...typography.body,
      flex: 1,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    remove: { justifyContent: 'center', minHeight: 44, paddingHorizontal: spacing.xs },
    removeText: { ...typography.caption, color: colors.textError },
    distance: { gap: spacing.xs },
    steps: { flexDirection: 'row', gap: spacing.xs },
    body: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
    bodyField: { flexGrow: 1, flexBasis: 120 },
    notes: { minHeight: 72 },
  }),
);
