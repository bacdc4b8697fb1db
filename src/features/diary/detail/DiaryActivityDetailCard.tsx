import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatTimeOfDay } from '@/shared/dateFormat';
import { CardStrip } from '@/ui/components/CardStrip';
import { RowButton } from '@/ui/components/RowButton';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, spacing, typography } from '@/ui/theme/tokens';
import { ActivityTypeBadge } from '../icons/ActivityTypeIcon';
import { getActivityTypeColor, getIntensityColor } from '../icons/typeColors';
import type { DiaryActivity } from '../model/diaryActivity';
import { ActivityChips } from './ActivityChips';
import { KilometreTable } from './KilometreTable';
import { LapTable } from './LapTable';
import { useLinkedSessions } from './useLinkedSessions';
import { ZoneSplitTable } from './ZoneSplitTable';

/** All that is known of one activity of an entry. */
export function DiaryActivityDetailCard({ activity }: { activity: DiaryActivity }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { activity_type: type, custom_activity_name: name, intensity, notes } = activity;
  const intensityColor = getIntensityColor(intensity ?? 0);
  return (
    <View style={styles.card}>
      <CardStrip color={getActivityTypeColor(type, colors)} />
      <View style={styles.header}>
        <ActivityTypeBadge type={type} size={30} />
        <Text role="heading" aria-level={3} style={styles.name}>
          {name || t(`diary.activityTypes.${type}`, { defaultValue: type })}
        </Text>
        {intensity ? (
          <Text
            style={[
              styles.effort,
              { backgroundColor: intensityColor, color: getContrastTextColor(intensityColor) },
            ]}
          >
            {`RPE ${intensity}`}
          </Text>
        ) : null}
      </View>
      <ActivityChips activity={activity} />
      <KilometreTable activity={activity} />
      <ZoneSplitTable splits={activity.zone_splits ?? []} />
      {type === 'shooting' && <Shootings ids={activity.shooting_session_ids ?? []} />}
      <LapTable laps={activity.laps} />
      {notes ? (
        <Text selectable style={styles.notes}>
          {notes}
        </Text>
      ) : null}
    </View>
  );
}

/** Those that have not reached the device count, too. */
function Shootings({ ids }: { ids: readonly string[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { sessions, open } = useLinkedSessions(ids);
  if (ids.length === 0) return null;
  return (
    <View style={styles.shootings}>
      <Text style={styles.label}>{`${t('diary.linkedSessions')} (${ids.length})`}</Text>
      {sessions.map((session) => (
        <RowButton
          key={session.id}
          text={[
            formatTimeOfDay(session.session_time),
            t(`shooting.types.${session.type}`, { defaultValue: session.type }),
          ]
            .filter(Boolean)
            .join(' • ')}
          icon={<ShootingIcon size={20} color={colors.textSecondary} />}
          onPress={() => open(session)}
        />
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: 12,
      padding: spacing.md,
      overflow: 'hidden',
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    name: { flex: 1, fontSize: 17, fontWeight: typography.weights.semibold, color: colors.text },
    effort: {
      overflow: 'hidden',
      paddingHorizontal: spacing.sm,
      paddingVertical: 3,
      borderRadius: borderRadius.full,
      ...typography.small,
      fontWeight: typography.weights.bold,
    },
    shootings: { gap: spacing.xs },
    label: { ...typography.label, color: colors.textSecondary },
    notes: { ...typography.caption, fontStyle: 'italic', color: colors.text },
  }),
);
