import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatQuantity } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { RatingIcon } from '../icons/RatingIcon';
import type { DiaryEntry } from '../model/diaryEntry';
import { FEELINGS } from '../model/feelings';
import { DetailSection } from './DetailSection';

/** Nothing without a rating; the hours of sleep alone are none. */
export function Feelings({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (!FEELINGS.some(({ field }) => entry[field])) return null;
  const { sleep_hours } = entry;
  return (
    <DetailSection title={t('diary.feelings')}>
      {FEELINGS.map(({ set, field, label }) => {
        const rating = entry[field];
        const hours = set === 'sleep' && sleep_hours;
        if (!rating && !hours) return null;
        return (
          <View key={field} style={styles.rows}>
            {rating ? (
              <View style={styles.row}>
                <Text style={styles.label}>{t(label)}</Text>
                {(set === 'mood' || set === 'energy') && (
                  <RatingIcon of={set} rating={rating} size={20} />
                )}
                <Text style={styles.value}>{`${rating}/5`}</Text>
              </View>
            ) : null}
            {hours ? (
              <View style={styles.row}>
                <Text style={styles.label}>{t('diary.sleepHours')}</Text>
                <Text style={styles.value}>{formatQuantity(hours, 'h')}</Text>
              </View>
            ) : null}
          </View>
        );
      })}
    </DetailSection>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    rows: { gap: spacing.sm },
    row: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    label: { flex: 1, ...typography.body, color: colors.textSecondary },
    value: {
      minWidth: 32,
      textAlign: 'right',
      ...typography.body,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
  }),
);
