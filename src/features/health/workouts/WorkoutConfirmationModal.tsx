import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import { calculateMaxHR, getEffectiveMaxHR } from '@/features/trainingload/model/heartRateLimits';
import { hasMeasuredHRSamples } from '@/features/trainingload/model/heartRateSamples';
import { ZONE_COLORS, type Zone } from '@/features/trainingload/model/heartRateZones';
import type { HrZoneSettings } from '@/features/trainingload/model/hrZoneSettings';
import { formatClock } from '@/shared/dateFormat';
import { showDialog } from '@/shared/dialogs';
import { formatTotalDuration } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { logger } from '@/shared/logger';
import { ShareBar } from '@/ui/charts/ShareBar';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { Figures } from '@/ui/components/Figures';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { HealthWorkout } from '../store/healthStoreTypes';
import { localStartOf } from '../store/placeClock';
import { convertWorkoutToActivity } from './convertWorkoutToActivity';
import { formatWorkoutDistance, workoutName } from './workoutTexts';

interface Props {
  visible: boolean;
  workout: HealthWorkout | null;
  entryId: string;
  sortOrder: number;
  athleteBirthDate: string | null | undefined;
  hrZoneSettings: HrZoneSettings | null | undefined;
  onConfirm: (activity: DiaryActivity) => void;
  onDismiss: () => void;
  onClose: () => void;
  /** The maximum that was set for this import, after `onConfirm`. */
  onSetMaxHR?: (maxHR: number) => void;
  existingActivities?: readonly DiaryActivity[];
}

const LOWEST_MAX_HR = 100;
const HIGHEST_MAX_HR = 250;
/** Minutes by which two records of one workout may differ. */
const SAME_MINUTES = 5;

/** What a workout will become in the diary, before anything is written. */
export function WorkoutConfirmationModal(props: Props) {
  const { visible, workout, entryId, sortOrder, athleteBirthDate, hrZoneSettings } = props;
  const { existingActivities = [], onConfirm, onSetMaxHR } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const [ownMaxHR, setOwnMaxHR] = useState<number | null>(null);
  const maxHR = ownMaxHR ?? getEffectiveMaxHR(athleteBirthDate, hrZoneSettings);
  const activity = useMemo(() => {
    try {
      return (
        workout && convertWorkoutToActivity(workout, entryId, sortOrder, maxHR, hrZoneSettings)
      );
    } catch (error) {
      logger.error('[WorkoutConfirmationModal] Error creating preview:', error);
      return null;
    }
  }, [workout, entryId, sortOrder, maxHR, hrZoneSettings]);
  if (!workout || !activity) return null;

  const alike = existingActivities.find(
    ({ health_source_id, activity_type, duration_minutes: minutes }) =>
      health_source_id !== workout.id &&
      activity_type === activity.activity_type &&
      minutes != null &&
      Math.abs(minutes - workout.duration) <= SAME_MINUTES,
  );
  const confirm = () => {
    onConfirm(activity);
    if (ownMaxHR !== null) onSetMaxHR?.(ownMaxHR);
  };
  const typeOf = ({ activity_type }: DiaryActivity) => t(`diary.activityTypes.${activity_type}`);
  return (
    <FormModal
      visible={visible}
      title={t('health.workouts.confirmImport')}
      saveLabel={t('health.workouts.import')}
      onSave={confirm}
      onClose={props.onClose}
      footer={<ActionButton look="plain" label={t('common.dismiss')} onPress={props.onDismiss} />}
    >
      <View style={styles.column}>
        <View>
          <Text role="heading" style={styles.title}>
            {workoutName(t, workout)}
          </Text>
          <Text style={styles.note}>
            {workout.sourceName} - {formatClock(localStartOf(workout))}
          </Text>
        </View>
        {alike && (
          <View role="alert" style={styles.warning}>
            <Text style={styles.strong}>{t('health.workouts.possibleDuplicate')}</Text>
            <Text style={styles.text}>
              {t('health.workouts.possibleDuplicateDesc', {
                type: typeOf(alike),
                duration: formatTotalDuration(alike.duration_minutes),
              })}
            </Text>
          </View>
        )}
        <Figures figures={figuresOf(workout)} />
        {activity.zone_splits && (
          <Zones
            {...{ workout, activity, maxHR, ownMaxHR, athleteBirthDate, hrZoneSettings }}
            onSetMaxHR={setOwnMaxHR}
          />
        )}
        <Card>
          <Text style={styles.note}>{t('health.workouts.willBeImportedAs')}</Text>
          <Text style={styles.strong}>{typeOf(activity)}</Text>
          <Text style={styles.text}>{activity.custom_activity_name}</Text>
        </Card>
      </View>
    </FormModal>
  );

  function figuresOf({ duration, distance, calories, heartRateAvg }: HealthWorkout) {
    return [
      { value: duration ? formatTotalDuration(duration) : '–', label: t('diary.form.duration') },
      distance !== null && {
        value: formatWorkoutDistance(distance, 2),
        label: t('diary.form.distance'),
      },
      calories !== null && {
        value: formatNumber(Math.round(calories)),
        label: t('diary.form.calories'),
      },
      heartRateAvg !== null && {
        value: String(Math.round(heartRateAvg)),
        label: t('health.workouts.avgHR'),
      },
    ].filter((figure) => figure !== false);
  }
}

interface ZonesProps extends Pick<Props, 'athleteBirthDate' | 'hrZoneSettings'> {
  workout: HealthWorkout;
  activity: DiaryActivity;
  maxHR: number;
  ownMaxHR: number | null;
  onSetMaxHR: (maxHR: number) => void;
}

function Zones(props: ZonesProps) {
  const { workout, activity, maxHR, ownMaxHR, athleteBirthDate, hrZoneSettings } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const [typed, setTyped] = useState<string | null>(null);
  const isFromSettings = Boolean(
    hrZoneSettings && hrZoneSettings.max_hr_source !== 'age' && hrZoneSettings.manual_max_hr,
  );
  const isMeasured = hasMeasuredHRSamples(workout.heartRateSamples, workout.duration);

  const source = () => {
    if (ownMaxHR !== null) return t('health.workouts.manuallySet');
    if (isFromSettings) return t('health.workouts.fromAthleteSettings');
    const isByAge = calculateMaxHR(athleteBirthDate) !== null;
    return t(isByAge ? 'health.workouts.estimatedFromAge' : 'health.workouts.defaultValue');
  };
  const takeTyped = () => {
    const value = Number.parseInt(typed ?? '', 10);
    if (!(value >= LOWEST_MAX_HR && value <= HIGHEST_MAX_HR)) {
      return showDialog({
        title: t('health.workouts.invalidMaxHR'),
        message: t('health.workouts.maxHRRange'),
      });
    }
    props.onSetMaxHR(value);
    setTyped(null);
  };
  return (
    <Card>
      <Text role="heading" style={styles.strong}>
        {t('health.workouts.zoneBreakdown')}
      </Text>
      {activity.zone_splits?.map(({ zone, duration_minutes: minutes }) => {
        const share = Math.min(1, (minutes ?? 0) / (workout.duration || 1));
        const color = ZONE_COLORS[zone as Zone];
        return (
          <View key={zone} style={styles.zone}>
            <Text style={[styles.badge, { backgroundColor: color }]}>Z{zone}</Text>
            <Text style={styles.minutes}>{formatTotalDuration(minutes)}</Text>
            <View style={styles.bar}>
              <ShareBar
                parts={[
                  { key: 'in', share, color },
                  { key: 'out', share: 1 - share, color: 'transparent' },
                ]}
              />
            </View>
          </View>
        );
      })}
      {!isMeasured && <Text style={styles.note}>{t('health.workouts.estimatedFromAvgHR')}</Text>}
      {activity.intensity ? (
        <Text style={styles.text}>
          {t('common.labelled', {
            label: t('health.workouts.calculatedIntensity'),
            value: `${activity.intensity}/10`,
          })}
        </Text>
      ) : null}
      <Text style={styles.text}>
        {t('common.labelled', {
          label: t('health.workouts.usingMaxHR'),
          value: `${maxHR} ${t('diary.bpm')}`,
        })}
      </Text>
      <Text style={styles.note}>{source()}</Text>
      {!isFromSettings && workout.heartRateAvg !== null && ownMaxHR === null && (
        <Text style={styles.note}>{t('health.workouts.maxHRNotice')}</Text>
      )}
      {typed === null ? (
        <ActionButton
          look="choice"
          label={t('health.workouts.adjust')}
          onPress={() => setTyped(String(maxHR))}
        />
      ) : (
        <View style={styles.column}>
          <FormField
            autoFocus
            label={t('health.workouts.setMaxHR')}
            inputMode="numeric"
            maxLength={3}
            value={typed}
            onChangeText={setTyped}
            onSubmitEditing={takeTyped}
          />
          <Text style={styles.note}>{t('health.workouts.maxHRDesc')}</Text>
          <ActionButton label={t('health.workouts.recalculate')} onPress={takeTyped} />
          <ActionButton look="plain" label={t('common.cancel')} onPress={() => setTyped(null)} />
        </View>
      )}
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    title: { ...typography.h3, color: colors.text },
    strong: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    text: { ...typography.body, color: colors.text },
    note: { ...typography.caption, color: colors.textSecondary },
    warning: {
      gap: 4,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: `${colors.warning}25`,
    },
    zone: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    badge: {
      ...typography.caption,
      overflow: 'hidden',
      width: 32,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      textAlign: 'center',
      color: colors.textDark,
    },
    minutes: { ...typography.caption, width: 56, color: colors.text },
    bar: { flex: 1 },
  }),
);
