import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatDuration } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { generateId } from '@/shared/ids';
import { Card } from '@/ui/components/Card';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { CloseIcon, PlusIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ActivityChips } from '../detail/ActivityChips';
import { ActivityTypeBadge } from '../icons/ActivityTypeIcon';
import { getActivityFieldsForType } from '../model/activityFields';
import { type ActivityType, ALL_ACTIVITY_TYPES, type DiaryActivity } from '../model/diaryActivity';
import { ActivityWizardModal } from './ActivityWizardModal';
import { DistanceInput } from './DistanceInput';
import { DurationPicker } from './DurationPicker';
import { ImportedBadge } from './ImportedBadge';

interface Props {
  activities: readonly DiaryActivity[];
  onAdd: (activity: DiaryActivity) => void;
  onUpdate: (activityId: string, activity: DiaryActivity) => void;
  onRemove: (activityId: string) => void;
  /** Offered first; without any, the first types of the list are. */
  recentTypes?: readonly ActivityType[];
}

/** The activities of an entry as small cards, and the types to add another one. */
export function QuickActivityPicker(props: Props) {
  const { activities, onAdd, onUpdate, onRemove, recentTypes = [] } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const [showsAll, setShowsAll] = useState(false);
  const [started, setStarted] = useState<DiaryActivity | null>(null);

  const hasRecent = recentTypes.length > 0 && !showsAll;
  const offered = hasRecent ? recentTypes : ALL_ACTIVITY_TYPES.slice(0, showsAll ? undefined : 4);
  const start = (activity_type: ActivityType) => {
    haptics.light();
    setStarted({
      id: generateId(),
      diary_entry_id: '',
      activity_type,
      sort_order: activities.length,
      synced_at: null,
      is_dirty: true,
    });
  };
  return (
    <View style={styles.picker}>
      {activities.map((activity) => (
        <ActivityCard
          key={activity.id}
          activity={activity}
          onChange={(changed) => onUpdate(activity.id, changed)}
          onRemove={onRemove}
        />
      ))}
      {hasRecent && <Text style={fieldStyles.label}>{t('diary.recentActivities')}</Text>}
      <View style={styles.types}>
        {offered.map((type) => (
          <Pressable key={type} role="button" onPress={() => start(type)} style={styles.type}>
            <ActivityTypeBadge type={type} size={40} />
            <Text numberOfLines={2} style={styles.typeName}>
              {t(`diary.activityTypes.${type}`, { defaultValue: type })}
            </Text>
          </Pressable>
        ))}
        {hasRecent && (
          <Pressable role="button" onPress={() => setShowsAll(true)} style={styles.type}>
            <View style={styles.more}>
              <PlusIcon size={20} color={colors.text} />
            </View>
            <Text style={[styles.typeName, styles.capital]}>{t('common.more')}</Text>
          </Pressable>
        )}
      </View>
      {started && (
        <ActivityWizardModal
          entryId=""
          sortOrder={activities.length}
          editActivityId={started.id}
          editActivityData={started}
          onSubmit={(activity) => {
            onAdd(activity);
            setStarted(null);
          }}
          onClose={() => setStarted(null)}
        />
      )}
    </View>
  );
}

interface CardProps {
  activity: DiaryActivity;
  onChange: (activity: DiaryActivity) => void;
  onRemove: (activityId: string) => void;
}

function ActivityCard({ activity, onChange, onRemove }: CardProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const { activity_type: type, heart_rate_max: pulse, elevation_gain_m: climb } = activity;
  const zones = activity.zone_splits?.map(
    ({ zone, duration_minutes }) => `Z${zone} ${formatDuration(duration_minutes)}`,
  );
  const measured = [
    pulse && `↑ ${pulse} ${t('diary.bpm')}`,
    zones?.length && `${t('diary.zones')}: ${zones.join(', ')}`,
  ].filter(Boolean);
  const name = t(`diary.activityTypes.${type}`, { defaultValue: type });
  return (
    <Card>
      <View style={styles.header}>
        <ActivityTypeBadge type={type} />
        <Text style={styles.name}>{name}</Text>
        <Pressable
          role="button"
          aria-label={`${t('common.remove')}, ${name}`}
          onPress={() => {
            haptics.light();
            onRemove(activity.id);
          }}
          style={styles.remove}
        >
          <CloseIcon size={20} color={colors.textSecondary} />
        </Pressable>
      </View>
      {activity.health_source_id && <ImportedBadge />}
      <DurationPicker
        compact
        value={activity.duration_minutes}
        onChange={(minutes) => onChange({ ...activity, duration_minutes: minutes })}
      />
      {getActivityFieldsForType(type).showDistance && (
        <DistanceInput
          value={activity.distance_km}
          onChange={(kilometres) => onChange({ ...activity, distance_km: kilometres })}
        />
      )}
      {activity.health_source_id && (
        <ActivityChips
          activity={{
            ...activity,
            duration_minutes: null,
            distance_km: null,
            elevation_gain_m: null,
          }}
        />
      )}
      {activity.health_source_id && climb ? (
        <Text testID={`quick-activity-elevation-${activity.id}`} style={fieldStyles.label}>
          {`↗ ${formatNumber(Math.round(climb))} m`}
        </Text>
      ) : null}
      {activity.health_source_id && measured.length > 0 && (
        <Text style={fieldStyles.label}>{measured.join(' · ')}</Text>
      )}
      {activity.notes && (
        <Text numberOfLines={3} style={styles.notes}>
          {activity.notes}
        </Text>
      )}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    picker: { gap: spacing.md },
    types: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    type: { alignItems: 'center', gap: spacing.xs, minWidth: 72, minHeight: 64 },
    typeName: { ...typography.small, textAlign: 'center', color: colors.text },
    capital: { textTransform: 'capitalize' },
    more: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 40,
      height: 40,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    name: {
      ...typography.body,
      flex: 1,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    remove: { alignItems: 'center', justifyContent: 'center', width: 44, height: 44 },
    notes: { ...typography.caption, fontStyle: 'italic', color: colors.textSecondary },
  }),
);
