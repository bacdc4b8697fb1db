import IconClock from '@tabler/icons-react-native/IconClock';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { formatTimeOfDay } from '@/shared/dateFormat';
import { formatNumber } from '@/shared/formatNumber';
import { StatsCard } from '@/ui/components/StatsCard';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';
import type { DailySleep } from '../model/dailySleep';
import {
  type ClockTimeSummary,
  type RegularityLevel,
  sleepRegularity,
} from '../model/sleepRegularity';
import { sleepDebt } from '../model/sleepStatistics';
import { ValueRow } from './ValueRow';

interface Props {
  /** Of one athlete. */
  sleeps: readonly DailySleep[];
  style?: StyleProp<ViewStyle>;
}

const FEWEST_NIGHTS = 3;
/** Hours. */
const HIGH_DEBT = 5;
/** Minutes. */
const NOTED_SHIFT = 30;

const summaryOf = (sleeps: readonly DailySleep[]) => ({
  regularity: sleepRegularity(sleeps),
  debt: sleepDebt(sleeps),
});

const hasContent = ({ regularity, debt }: ReturnType<typeof summaryOf>) =>
  regularity.nights >= FEWEST_NIGHTS || debt.nights >= FEWEST_NIGHTS;

export const sleepRegularityHasContent = (sleeps: readonly DailySleep[]) =>
  hasContent(summaryOf(sleeps));

/** How alike the nights of two weeks were, and what the last one owes; nothing where too few tell it. */
export function SleepRegularityCard({ sleeps, style }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const today = useToday();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the windows end today
  const summary = useMemo(() => summaryOf(sleeps), [sleeps, today]);
  if (!hasContent(summary)) return null;
  const { regularity, debt } = summary;
  const { bedtime, wakeTime, level, weekendShiftMinutes } = regularity;
  const levelColors: Record<RegularityLevel, string> = {
    regular: colors.textSuccess,
    variable: colors.textWarning,
    irregular: colors.textError,
  };
  const clockValue = (label: string, time: ClockTimeSummary | null) =>
    time ? [{ label, value: formatTimeOfDay(time.mean), note: `± ${time.sdMinutes} min` }] : [];
  return (
    <StatsCard
      icon={<IconClock size={20} color={colors.info} />}
      title={t('health.sleep.regularityTitle')}
      trailing={
        level && (
          <Text style={[styles.level, { color: levelColors[level] }]}>
            {t(`health.sleep.regularity.${level}`)}
          </Text>
        )
      }
      style={style}
    >
      <ValueRow
        values={[
          ...clockValue(t('health.sleep.bedtime'), bedtime),
          ...clockValue(t('health.sleep.wakeTime'), wakeTime),
          ...(debt.nights >= FEWEST_NIGHTS
            ? [
                {
                  label: t('health.sleep.debtTitle'),
                  ...(debt.debtHours > 0
                    ? {
                        value: `${formatNumber(debt.debtHours)} h`,
                        color: debt.debtHours >= HIGH_DEBT ? colors.textError : colors.textWarning,
                      }
                    : { value: t('health.sleep.debtNone') }),
                  note: t('health.sleep.debtHint', {
                    nights: debt.nights,
                    target: debt.targetHours,
                  }),
                },
              ]
            : []),
        ]}
      />
      {weekendShiftMinutes !== null && Math.abs(weekendShiftMinutes) >= NOTED_SHIFT && (
        <Text style={styles.note}>
          {t('health.sleep.weekendShift', { shift: shiftText(weekendShiftMinutes) })}
        </Text>
      )}
    </StatsCard>
  );
}

/** "+1 h 15 min", "−45 min". */
function shiftText(minutes: number): string {
  const [hours, rest] = [Math.floor(Math.abs(minutes) / 60), Math.abs(minutes) % 60];
  const parts = [hours > 0 && `${hours} h`, rest > 0 && `${rest} min`];
  return (minutes > 0 ? '+' : '−') + parts.filter(Boolean).join(' ');
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    level: { ...typography.caption, fontWeight: typography.weights.semibold },
    note: { fontSize: 13, lineHeight: 18, color: colors.textSecondary },
  }),
);
