import IconBed from '@tabler/icons-react-native/IconBed';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useShownCheckIns } from '@/features/health/checkin/useShownCheckIns';
import { emojiForRating } from '@/features/health/model/emojiForRating';
import { formatQuantity } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryEntry } from '../model/diaryEntry';
import { FEELINGS } from '../model/feelings';

/** What was answered in a day's check-in; what was not shows a dash. */
export function CheckInTiles({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const checkIn = useShownCheckIns(entry.athlete_id, [entry])[0]!;
  const { sleep_hours } = checkIn;
  return (
    <View style={styles.tiles}>
      {FEELINGS.map(({ set, field, label }) => {
        const rating = checkIn[field];
        return (
          <Tile
            key={field}
            label={t(label)}
            spoken={rating ?? '–'}
            value={rating == null ? '–' : `${rating}/5`}
          >
            <Text style={[styles.emoji, rating == null && styles.missing]}>
              {emojiForRating(set, rating)}
            </Text>
          </Tile>
        );
      })}
      {sleep_hours != null && (
        <Tile
          label={t('diary.sleepHours')}
          spoken={sleep_hours}
          value={formatQuantity(sleep_hours, 'h')}
        >
          <IconBed size={28} color={colors.textAccent} />
        </Tile>
      )}
    </View>
  );
}

interface TileProps {
  label: string;
  spoken: string | number;
  value: string;
  children: ReactNode;
}

function Tile({ label, spoken, value, children }: TileProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View
      accessible
      role="img"
      aria-label={t('common.labelled', { label, value: spoken })}
      style={styles.tile}
    >
      <View style={styles.picture}>{children}</View>
      <Text style={styles.value}>{value}</Text>
      <Text numberOfLines={2} style={styles.label}>
        {label}
      </Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    tile: {
      flexGrow: 1,
      alignItems: 'center',
      width: 88,
      maxWidth: 140,
      paddingHorizontal: spacing.xs,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    picture: { justifyContent: 'center', height: 36 },
    emoji: { fontSize: 28, color: colors.text },
    missing: { opacity: 0.35 },
    value: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    label: { ...typography.small, textAlign: 'center', color: colors.textSecondary },
  }),
);
