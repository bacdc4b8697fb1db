import IconMoodSmile from '@tabler/icons-react-native/IconMoodSmile';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { feelingsInWords } from '@/features/diary/feelingsInWords';
import { resolveDailyWellnessValues } from '@/features/diary/model/dailyWellness';
import { MORNING_FEELINGS } from '@/features/diary/model/feelings';
import { formatQuantity } from '@/shared/formatNumber';
import { ChartCardHeader } from '@/ui/charts/ChartCardHeader';
import { Pressable } from '@/ui/components/Pressable';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { EditIcon } from '@/ui/icons/actionIcons';
import { ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { useShownCheckIns } from '../checkin/useShownCheckIns';
import { emojiForRating } from '../model/emojiForRating';

interface Props {
  athleteId: string;
  /** Today without one. */
  date?: string;
  /** Opens the check-in. */
  onLog: () => void;
  style?: StyleProp<ViewStyle>;
}

/** How the athlete said they feel, or the question. */
export function WellnessSummaryCard({ athleteId, date, onLog, style }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const today = useToday();
  const day = date ?? today;
  const entries = useSeenState((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const ofDay = useMemo(
    () => entries.filter(({ entry_date }) => entry_date === day),
    [entries, day],
  );
  const values = resolveDailyWellnessValues(useShownCheckIns(athleteId, ofDay));
  const { sleep_hours } = values;
  const isAnswered = Object.values(values).some((value) => value !== null);
  const title = t('diary.dailyCheckIn');
  const { isConnectedAthlete } = useAthletePermissions(athleteId);
  const isMe = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]?.is_me === true);
  // A coach fills it in for somebody else.
  const question =
    isMe || isConnectedAthlete ? t('diary.howAreYouFeeling') : t('diary.missingCheckIns');
  return (
    <Pressable
      role="button"
      aria-label={t('common.labelled', {
        label: title,
        value: isAnswered ? feelingsInWords(t, values, MORNING_FEELINGS).join(', ') : question,
      })}
      onPress={onLog}
      style={[styles.card, style]}
    >
      <ChartCardHeader
        icon={<IconMoodSmile size={22} color={colors.textAccent} />}
        title={title}
        trailing={<EditIcon size={18} color={colors.textSecondary} />}
      />
      <View style={styles.row}>
        {MORNING_FEELINGS.map(({ set, field, label }) => (
          <View key={set} style={[styles.item, !isAnswered && styles.faint]}>
            <Text style={styles.emoji}>{emojiForRating(set, values[field])}</Text>
            {isAnswered && <Text style={styles.label}>{t(label)}</Text>}
          </View>
        ))}
        {sleep_hours !== null && (
          <View style={styles.item}>
            <Text style={[styles.emoji, styles.hours]}>{formatQuantity(sleep_hours, 'h')}</Text>
            <Text style={styles.label}>{t('diary.sleepHours')}</Text>
          </View>
        )}
      </View>
      {!isAnswered && (
        <View style={styles.prompt}>
          <Text style={styles.question}>{question}</Text>
          <ChevronRightIcon size={18} color={colors.textAccent} />
        </View>
      )}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.md,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    row: { flexDirection: 'row', flexWrap: 'wrap', rowGap: 12 },
    // Three beside each other: more, and the longer words break on a phone.
    item: { flexGrow: 1, flexBasis: '30%', alignItems: 'center', gap: 2 },
    faint: { flexBasis: 0, opacity: 0.4 },
    emoji: { fontSize: 24, lineHeight: 32, color: colors.text },
    hours: { fontSize: 18, fontWeight: typography.weights.bold },
    label: { ...typography.small, textAlign: 'center', color: colors.textSecondary },
    prompt: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
    question: { ...typography.caption, flex: 1, color: colors.textAccent },
  }),
);
