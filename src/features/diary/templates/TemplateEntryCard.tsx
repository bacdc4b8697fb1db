/*
 * Lays out a template day without any way to change it: a badge with the day number, the entry
 * type, then notes, goals and activities as far as the day has them. Each activity becomes one
 * small label, whose text `inWords` puts together.
 */
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Card } from '@/ui/components/Card';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryTemplateActivity, DiaryTemplateEntry } from '../model/diaryTemplate';
import { DayBadge } from './DayBadge';

/** One day of a template, to read. */
export function TemplateEntryCard({ day }: { day: DiaryTemplateEntry }) {
  const { t } = useTranslation();
  const styles = useStyles();
  // Joins only what is known: 45 minutes without an intensity gives the type and the minutes with
  // one dot between them. A null or 0 drops out in the filter. An activity type that has no
  // translation shows under its raw key.
  const inWords = ({ activity_type, duration_minutes, intensity }: DiaryTemplateActivity) =>
    [
      t(`diary.activityTypes.${activity_type}`, { defaultValue: activity_type }),
      duration_minutes && `${duration_minutes} ${t('diary.minutesShort')}`,
      intensity && `${t('diary.intensityShort')} ${intensity}`,
    ]
      .filter(Boolean)
      .join(' • ');
  // The ternaries turn an empty text into null, because React Native can't render a bare string
  // outside a `Text`.
  return (
    <Card>
      <View style={styles.header}>
        <DayBadge
          type={day.entry_type}
          text={`${t('diary.templates.day')} ${day.day_offset + 1}`}
        />
        <Text style={styles.type}>
          {t(`diary.entryTypes.${day.entry_type}`, { defaultValue: day.entry_type })}
        </Text>
      </View>
      {day.notes ? (
        <Text numberOfLines={2} style={styles.text}>
          {day.notes}
        </Text>
      ) : null}
      {day.goals ? (
        <Text numberOfLines={1} style={styles.text}>
          {t('common.labelled', { label: t('diary.goals'), value: day.goals })}
        </Text>
      ) : null}
      {day.activities?.length ? (
        <View style={styles.activities}>
          {day.activities.map((activity) => (
            <Text key={activity.id} style={styles.activity}>
              {inWords(activity)}
            </Text>
          ))}
        </View>
      ) : null}
    </Card>
  );
}

/**
 * `overflow: 'hidden'` on `activity` lets the background of the `Text` follow its round corners on
 * iOS too.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    type: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    text: { ...typography.caption, color: colors.textSecondary },
    activities: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
    activity: {
      overflow: 'hidden',
      paddingHorizontal: 10,
      paddingVertical: spacing.xs,
      borderRadius: borderRadius.lg,
      ...typography.caption,
      color: colors.text,
      backgroundColor: colors.surfaceLight,
    },
  }),
);
