import IconClock from '@tabler/icons-react-native/IconClock';
import IconFlame from '@tabler/icons-react-native/IconFlame';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import IconMapPin from '@tabler/icons-react-native/IconMapPin';
import IconTrendingUp from '@tabler/icons-react-native/IconTrendingUp';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatDuration } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { DiaryActivity } from '../model/diaryActivity';

/** The figures of an activity, as far as they are known. */
export function ActivityChips({ activity }: { activity: DiaryActivity }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { duration_minutes, distance_km, elevation_gain_m, heart_rate_avg, calories } = activity;
  const isShooting = activity.activity_type === 'shooting';
  const { is_dry_firing: isDry, shots_count: shots } = activity;
  const chips = [
    isShooting &&
      isDry != null && {
        Icon: ShootingIcon,
        text: t(isDry ? 'diary.dryFiring' : 'diary.liveShooting'),
        color: isDry ? colors.warning : colors.textAccent,
        ground: `${isDry ? colors.warning : colors.primary}30`,
      },
    duration_minutes && { Icon: IconClock, text: formatDuration(duration_minutes) },
    distance_km && { Icon: IconMapPin, text: `${formatNumber(distance_km)} km` },
    elevation_gain_m && {
      Icon: IconTrendingUp,
      text: `${formatNumber(Math.round(elevation_gain_m))} m`,
    },
    isShooting &&
      shots && {
        Icon: ShootingIcon,
        text: `${formatNumber(shots)} ${t('diary.shots', { count: shots })}`,
      },
    heart_rate_avg && { Icon: IconHeart, text: `${heart_rate_avg} bpm`, color: colors.error },
    calories && { Icon: IconFlame, text: `${formatNumber(calories)} kcal`, color: colors.warning },
  ].filter((chip) => !!chip);
  if (chips.length === 0) return null;
  return (
    <View style={styles.chips}>
      {chips.map(({ Icon, text, color = colors.textSecondary, ...chip }) => (
        <View
          key={text}
          style={[styles.chip, 'ground' in chip && { backgroundColor: chip.ground }]}
        >
          <Icon size={14} color={color} />
          <Text style={styles.text}>{text}</Text>
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.xs,
      paddingHorizontal: spacing.sm,
      paddingVertical: 5,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    text: { ...typography.caption, color: colors.text },
  }),
);
