import IconMoodSmile from '@tabler/icons-react-native/IconMoodSmile';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useIsOwnProfile } from '@/features/athletes/useIsOwnProfile';
import { EmojiRatingSelector } from '@/features/diary/inputs/EmojiRatingSelector';
import { MORNING_FEELINGS } from '@/features/diary/model/feelings';
import { formatLongDay } from '@/shared/dateFormat';
import { toDateString } from '@/shared/days';
import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { DailySleep } from '../model/dailySleep';
import type { MetricType } from '../model/fitnessMetric';
import { useVisibleHealth, type VisibleHealth } from '../visible/useVisibleHealth';
import { SleepHoursStepper } from './SleepHoursStepper';
import { useCheckIn, useDayOfOpening } from './useCheckIn';

interface Props {
  athleteId: string;
  /** Today without one. */
  date?: string;
  onClose: () => void;
}

/** Five faces and the hours of sleep, within reach of one thumb. Mounted while it is open. */
export function WellnessCheckInModal({ athleteId, date, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const day = useDayOfOpening(date);
  const today = useToday();
  const { nights, metrics } = useVisibleHealth(athleteId);
  const night = nights.find((each) => each.date === day);
  const { isReady, fields, change, modal, save, isSaving, visibility } = useCheckIn({
    ...{ athleteId, day, night, onClose },
  });
  const isOwn = useIsOwnProfile(athleteId);
  const isEmpty = Object.values(fields).every((value) => value === null);
  return (
    <FormModal
      {...modal}
      visible
      narrow
      hideSave
      title={t('diary.dailyCheckIn')}
      icon={<IconMoodSmile color={colors.textAccent} />}
      testID="wellness-checkin-modal"
      footer={
        <ActionButton
          label={t('common.save')}
          disabled={isEmpty || !isReady}
          isBusy={isSaving}
          onPress={save}
        />
      }
    >
      <View style={styles.questions}>
        {/* Also when it was left open overnight: the new day's answers belong into another one. */}
        {day !== today && <Text style={styles.day}>{formatLongDay(day)}</Text>}
        <Measured day={day} night={night} metrics={metrics} />
        {MORNING_FEELINGS.map(({ set, field, label, lowest, highest }) => (
          <EmojiRatingSelector
            key={field}
            label={t(label)}
            emojiSet={set}
            lowLabel={t(lowest)}
            highLabel={t(highest)}
            value={fields[field]}
            onChange={(rating) => change({ [field]: rating })}
          />
        ))}
        <SleepHoursStepper
          hours={fields.sleep_hours}
          onChange={(sleep_hours) => change({ sleep_hours })}
        />
        {isOwn && <Text style={styles.measured}>{t(`diary.visibilityHints.${visibility}`)}</Text>}
      </View>
    </FormModal>
  );
}

interface MeasuredProps {
  day: string;
  night: DailySleep | undefined;
  metrics: VisibleHealth['metrics'];
}

/** What the night and the heart said by that day, beside what the athlete does. */
function Measured({ day, night, metrics }: MeasuredProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const latest = (type: MetricType) => {
    const value = metrics.find(
      ({ metric_type, measured_at }) => metric_type === type && toDateString(measured_at) <= day,
    )?.value;
    return value === undefined ? null : formatNumber(rounded(value));
  };
  const [restingHR, hrv] = [latest('resting_hr'), latest('hrv')];
  const parts = [
    night && `${formatNumber(rounded(night.sleep_hours, 10))} h`,
    restingHR && `${t('health.metrics.restingHr')} ${restingHR}`,
    hrv && `HRV ${hrv} ms`,
  ].filter(Boolean);
  if (parts.length === 0) return null;
  return (
    <Text style={styles.measured}>
      {t('common.labelled', { label: t('health.daily.title'), value: parts.join(' · ') })}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    questions: { gap: spacing.md },
    day: { ...typography.body, textAlign: 'center', color: colors.text },
    measured: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
  }),
);
