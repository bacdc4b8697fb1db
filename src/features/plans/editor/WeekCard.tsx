import IconDots from '@tabler/icons-react-native/IconDots';
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { ChevronDownIcon, ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { useAddedCard } from './addedCard';
import type { PlanCommands } from './planCommands';
import type { PlanWeekForm } from './planForms';
import { WeekFields } from './WeekFields';

interface Props {
  week: PlanWeekForm;
  /** From 0. */
  place: number;
  isOpen: boolean;
  commands: PlanCommands;
}

/** Rests while the user writes in another week. */
export const WeekCard = memo(function WeekCard({ week, place, isOpen, commands }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { id, sessions } = week;
  const head = useAddedCard(id, commands);
  const name = week.name || `${t('trainingPlans.week')} ${place + 1}`;
  const count = `${sessions.length} ${t('diary.stats.sessionsCount', { count: sessions.length })}`;
  const Chevron = isOpen ? ChevronDownIcon : ChevronRightIcon;
  return (
    <View style={styles.card}>
      <View style={styles.header}>
        <Pressable
          ref={head}
          role="button"
          aria-label={`${name}, ${count}`}
          aria-expanded={isOpen}
          onPress={() => commands.setOpen(id, !isOpen)}
          style={styles.toggle}
        >
          <View style={styles.badge}>
            <Text style={styles.number}>{place + 1}</Text>
          </View>
          <View style={styles.texts}>
            <Text numberOfLines={1} style={styles.name}>
              {name}
            </Text>
            <Text style={styles.count}>{count}</Text>
          </View>
          <Chevron size={16} color={colors.textSecondary} />
        </Pressable>
        <Pressable
          role="button"
          aria-label={t('common.labelled', { label: t('athletes.moreActions'), value: name })}
          onPress={() => commands.show({ kind: 'menu', weekId: id })}
          style={styles.menu}
        >
          <IconDots size={20} color={colors.textSecondary} />
        </Pressable>
      </View>
      {isOpen && <WeekFields week={week} commands={commands} />}
    </View>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      marginBottom: spacing.sm,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    header: { flexDirection: 'row', alignItems: 'center' },
    toggle: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 64,
      paddingLeft: spacing.md,
      borderRadius: borderRadius.lg,
    },
    badge: {
      alignItems: 'center',
      justifyContent: 'center',
      minWidth: 32,
      height: 32,
      borderRadius: borderRadius.full,
      backgroundColor: colors.primary,
    },
    number: { ...typography.caption, fontWeight: typography.weights.bold, color: colors.textDark },
    texts: { flex: 1 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    count: { ...typography.small, color: colors.textSecondary },
    menu: { alignItems: 'center', justifyContent: 'center', width: 48, height: 48 },
  }),
);
