import IconMoon from '@tabler/icons-react-native/IconMoon';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { DailySleep } from '@/features/health/model/dailySleep';
import { formatSleepHours } from '@/features/health/model/formatSleepHours';
import { formatTimeOfDay } from '@/shared/dateFormat';
import { formatNumber } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryEntry } from '../model/diaryEntry';

/** The night before the entry's day, as the health records have it. */
export function LastNight({ night }: { night: DailySleep }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { sleep_hours, sleep_quality, bedtime, wake_time } = night;
  const figures = [
    { label: t('diary.duration'), value: `${formatSleepHours(sleep_hours)} h` },
    sleep_quality && { label: t('diary.sleepQualityLabel'), value: `${sleep_quality}/5` },
    (bedtime || wake_time) && {
      label: t('diary.sleepTimeLabel'),
      value: `${formatTimeOfDay(bedtime) || '?'}–${formatTimeOfDay(wake_time) || '?'}`,
    },
  ].filter((figure) => typeof figure === 'object' && figure !== null);
  const stages = [
    { name: t('health.sleep.stages.deep'), minutes: Math.round(night.deep_sleep_minutes ?? 0) },
    { name: t('health.sleep.stages.rem'), minutes: Math.round(night.rem_sleep_minutes ?? 0) },
  ].filter(({ minutes }) => minutes > 0);
  return (
    <View style={styles.card}>
      <View style={styles.row}>
        <IconMoon size={16} color={colors.textSecondary} />
        <Text style={styles.title}>{t('diary.sleepLastNight')}</Text>
      </View>
      <View style={styles.row}>
        {figures.map(({ label, value }) => (
          <View key={label} style={styles.figure}>
            <Text style={styles.value}>{value}</Text>
            <Text style={styles.note}>{label}</Text>
          </View>
        ))}
      </View>
      {stages.length > 0 && (
        <Text style={styles.note}>
          {stages
            .map(({ name, minutes }) =>
              t('common.labelled', { label: name, value: `${minutes} ${t('diary.minutesShort')}` }),
            )
            .join(' · ')}
        </Text>
      )}
    </View>
  );
}

/** What an entry itself says about the night; the form has no field for it. */
export function SleepOfEntry({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { sleep_hours, sleep_quality } = entry;
  if (!sleep_hours && !sleep_quality) return null;
  return (
    <Text style={styles.note}>
      {t('diary.entrySleepPreserved', {
        hours: sleep_hours ? `${formatNumber(sleep_hours)} h` : '–',
        quality: sleep_quality ? `${sleep_quality}/5` : '–',
      })}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.sm,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: { ...typography.caption, color: colors.text },
    figure: { flexGrow: 1 },
    value: { ...typography.body, fontWeight: typography.weights.bold, color: colors.text },
    note: { ...typography.small, color: colors.textSecondary },
  }),
);
