import IconBed from '@tabler/icons-react-native/IconBed';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { emojiForRating } from '@/features/health/model/emojiForRating';
import { formatDateShort, formatTimeOfDay } from '@/shared/dateFormat';
import { formatQuantity } from '@/shared/formatNumber';
import { CardStrip } from '@/ui/components/CardStrip';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { DiaryEntry } from '../model/diaryEntry';
import { FEELINGS } from '../model/feelings';

/** A day's check-in in one line. */
export function CheckInCardBody({ entry, typeColor }: { entry: DiaryEntry; typeColor: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { entry_date, entry_time, sleep_hours } = entry;
  const named = (label: string, value: unknown) =>
    t('common.labelled', { label, value: value ?? '–' });
  return (
    <>
      <CardStrip color={typeColor} />
      <View style={styles.ratings}>
        {FEELINGS.map(({ set, field }) => (
          <Text
            key={set}
            aria-label={named(t(`diary.checkInShort.${set}`), entry[field])}
            style={[styles.emoji, entry[field] == null && styles.missing]}
          >
            {emojiForRating(set, entry[field])}
          </Text>
        ))}
        {sleep_hours != null && (
          <View aria-label={named(t('diary.sleepHours'), sleep_hours)} style={styles.sleep}>
            <IconBed size={16} color={colors.textSecondary} />
            <Text style={styles.detail}>{formatQuantity(sleep_hours, 'h')}</Text>
          </View>
        )}
      </View>
      <View style={styles.day}>
        <Text style={styles.type}>{t('diary.entryTypes.daily_check_in')}</Text>
        <Text style={styles.detail}>
          {[formatDateShort(entry_date), formatTimeOfDay(entry_time)].filter(Boolean).join(' · ')}
        </Text>
      </View>
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    ratings: {
      flex: 1,
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: spacing.sm,
    },
    emoji: { fontSize: 18, color: colors.text },
    missing: { opacity: 0.35 },
    sleep: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs },
    day: { flexShrink: 1, alignItems: 'flex-end', gap: 2 },
    type: { ...typography.label, textAlign: 'right', color: colors.textSecondary },
    detail: { fontSize: 13, color: colors.textSecondary },
  }),
);
