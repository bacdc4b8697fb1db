/*
 * Draws one assignment as a card: the athlete's name, the dates, and a bar with figures when there
 * is progress to show. The data goes one way, from the assignment into the card and its `progress`
 * part on into `Progress`; the only way back is `onRemove`. Both components take their styles from
 * the same `useStyles`.
 */
import IconUserMinus from '@tabler/icons-react-native/IconUserMinus';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatDate } from '@/shared/dateFormat';
import { formatPercent } from '@/shared/formatNumber';
import { Card } from '@/ui/components/Card';
import { Pressable } from '@/ui/components/Pressable';
import { ChartIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryTemplateAssignment } from '../model/diaryTemplate';

interface Props {
  assignment: DiaryTemplateAssignment;
  /**
   * Without it the card has no remove button, which is how the list shows assignments to someone
   * who may not change them.
   */
  onRemove?: () => void;
}

/** An athlete who follows a template, and how far they are with it. */
export function AssignmentCard({ assignment, onRemove }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { athlete_name, start_date, end_date, progress } = assignment;
  // Missing parts are left out one by one: no `end_date` means no line for it, and no `progress`
  // means no bar or figures. An empty or missing name falls back to a translated text, so the card
  // still has a heading.
  return (
    <Card>
      <View style={styles.header}>
        <Text style={styles.name}>{athlete_name || t('diary.templates.unknownAthlete')}</Text>
        {onRemove && (
          <Pressable
            role="button"
            aria-label={t('common.remove')}
            onPress={onRemove}
            style={styles.remove}
          >
            <IconUserMinus size={20} color={colors.error} />
          </Pressable>
        )}
      </View>
      <View style={styles.figures}>
        <Text style={styles.quiet}>
          {t('common.labelled', {
            label: t('diary.templates.startDate'),
            value: formatDate(start_date),
          })}
        </Text>
        {end_date && (
          <Text style={styles.quiet}>
            {t('common.labelled', {
              label: t('diary.templates.endDate'),
              value: formatDate(end_date),
            })}
          </Text>
        )}
      </View>
      {progress && <Progress progress={progress} />}
    </Card>
  );
}

/**
 * Takes `progress` as already present, so the card has to test for it first.
 */
function Progress(props: { progress: NonNullable<DiaryTemplateAssignment['progress']> }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  // `percentage` counts to 100 and not to 1, because it goes straight into the width of the bar:
  // 40 gives `40%`. With 4 of 10 days completed the figures read `4/10`, and the word behind them
  // is put in the plural by `total_days`, not by the days completed.
  const { percentage, completed_days, total_days, is_on_track, days_remaining } = props.progress;
  // One colour for both the bar and the dot, so they can't disagree. The words beside the dot say
  // the same, so the state does not hang on colour alone.
  const color = is_on_track ? colors.success : colors.warning;
  // The line with the days left is there only above zero: at 0 it goes away instead of saying that
  // none remain.
  return (
    <>
      <View style={styles.track}>
        <View style={[styles.done, { width: `${percentage}%`, backgroundColor: color }]} />
      </View>
      <View style={styles.figures}>
        <View style={styles.figure}>
          <ChartIcon size={14} color={colors.textSecondary} />
          <Text
            style={styles.quiet}
          >{`${formatPercent(percentage)} ${t('diary.templates.complete')}`}</Text>
        </View>
        <Text style={styles.quiet}>
          {`${completed_days}/${total_days} ${t('diary.templates.days', { count: total_days })}`}
        </Text>
        <View style={styles.figure}>
          <View style={[styles.dot, { backgroundColor: color }]} />
          <Text style={styles.status}>
            {t(is_on_track ? 'diary.templates.onTrack' : 'diary.templates.behind')}
          </Text>
        </View>
      </View>
      {days_remaining > 0 && (
        <Text style={styles.quiet}>
          {t('diary.templates.daysRemaining', { count: days_remaining })}
        </Text>
      )}
    </>
  );
}

/**
 * The negative margin of `remove` cancels its padding: the icon of 20 can be pressed over 44 by 44
 * (20 + 2 × 12) yet takes only 20 in the header. Change both numbers together. In `track`,
 * `overflow: 'hidden'` cuts the filled part to the rounded ends and keeps a percentage above 100
 * inside the bar.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    name: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    remove: { margin: -12, padding: 12 },
    quiet: { ...typography.caption, color: colors.textSecondary },
    track: {
      overflow: 'hidden',
      height: 8,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    done: { height: '100%' },
    figures: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'space-between',
      columnGap: spacing.md,
      rowGap: spacing.xs,
    },
    figure: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    dot: { width: 8, height: 8, borderRadius: borderRadius.full },
    status: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
  }),
);
