import IconCake from '@tabler/icons-react-native/IconCake';
import IconCalendarMonth from '@tabler/icons-react-native/IconCalendarMonth';
import IconClipboardList from '@tabler/icons-react-native/IconClipboardList';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useDerivedText } from '@/features/events/useTakesPart';
import { formatDateShort, formatRelativeDate } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { useTitleRoom } from '@/ui/hooks/useTitleRoom';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, spacing, typography } from '@/ui/theme/tokens';
import type { UpcomingItem } from './upcomingItems';

interface Props {
  item: UpcomingItem;
  /** Of the recent list. */
  past?: boolean;
  onPress: () => void;
}

const kinds = {
  event: { Icon: IconCalendarMonth, label: 'home.event' },
  planned: { Icon: IconClipboardList, label: 'diary.planned' },
  birthday: { Icon: IconCake, label: 'home.birthday' },
} as const;

export function UpcomingRow({ item, past = false, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const colors = useColors();
  const { type, date, title, subtitle, color, badge } = item;
  const { Icon, label } = kinds[type];
  const textColor = readableOn(colors.surfaceLight, color);
  const derivedText = useDerivedText();
  const { isTight, letters } = useTitleRoom(title);
  return (
    <Pressable
      role="button"
      aria-label={[`${badge}: ${title}`, formatDateShort(date), subtitle]
        .filter(Boolean)
        .join(', ')}
      onPress={onPress}
      style={[styles.row, styles[type], past && styles.past]}
    >
      <View style={[styles.strip, type === 'planned' && styles.thin, { backgroundColor: color }]} />
      <View style={[styles.badge, { backgroundColor: color }]}>
        <Icon size={isTablet ? 18 : 16} color={type === 'birthday' ? '#FFF' : colors.textDark} />
      </View>
      <View style={[styles.texts, !isTight && styles.beside]}>
        <View style={isTight ? styles.lines : styles.texts}>
          <View style={styles.kind}>
            <Text numberOfLines={2} style={[styles.label, { color: textColor }]}>
              {type === 'event' ? `${t(label)} • ${badge}` : t(label)}
            </Text>
            {item.derived && (
              <Text numberOfLines={1} style={styles.tag}>
                {derivedText(item)}
              </Text>
            )}
          </View>
          <Text
            numberOfLines={2}
            android_hyphenationFrequency="full"
            style={[styles.title, letters]}
          >
            {type === 'birthday' ? `${title} 🎉` : title}
          </Text>
          {subtitle ? (
            <Text numberOfLines={2} style={styles.subtitle}>
              {subtitle}
            </Text>
          ) : null}
        </View>
        <View style={isTight ? styles.datesBelow : styles.dates}>
          <Text style={styles.date}>{formatDateShort(date)}</Text>
          <Text style={[styles.relativeDate, !past && { color: textColor }]}>
            {formatRelativeDate(date)}
          </Text>
        </View>
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 64,
      paddingLeft: spacing.md,
      paddingRight: 12,
      paddingVertical: 10,
      overflow: 'hidden',
      borderWidth: 1,
      borderRadius: borderRadius.md,
    },
    event: { borderColor: colors.surface, backgroundColor: colors.surface },
    planned: {
      borderStyle: 'dashed',
      borderColor: `${colors.warning}60`,
      backgroundColor: `${colors.warning}08`,
    },
    birthday: { borderColor: '#FF69B430', backgroundColor: '#FF69B415' },
    past: { opacity: 0.8 },
    strip: { position: 'absolute', top: 0, bottom: 0, left: 0, width: 4 },
    thin: { width: 3 },
    badge: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 32,
      height: 32,
      borderRadius: borderRadius.full,
    },
    texts: { flex: 1, gap: 2 },
    lines: { gap: 2 },
    beside: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    kind: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: spacing.sm,
      rowGap: 2,
    },
    label: { ...typography.label, flexShrink: 1 },
    tag: {
      ...typography.label,
      flexShrink: 1,
      paddingHorizontal: 6,
      paddingVertical: 1,
      borderRadius: borderRadius.sm,
      color: colors.textSecondary,
      backgroundColor: colors.surfaceLight,
    },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    subtitle: { ...typography.caption, color: colors.textSecondary },
    dates: { alignItems: 'flex-end', gap: 2 },
    datesBelow: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
    date: { ...typography.caption, fontWeight: typography.weights.medium, color: colors.text },
    relativeDate: { ...typography.small, color: colors.textSecondary },
  }),
);
