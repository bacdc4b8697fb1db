import IconClock from '@tabler/icons-react-native/IconClock';
import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { formatDateShort } from '@/shared/dateFormat';
import { AddButton } from '@/ui/components/AddButton';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { CycleOverview } from '../useCycleOverview';

interface Props {
  overview: CycleOverview;
  onLog: () => void;
  style?: StyleProp<ViewStyle>;
}

/** With fewer cycles the averages say little. */
const ENOUGH_CYCLES = 3;

/** When the next period and ovulation come. */
export function PredictionsCard({ overview, onLog, style }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { predictions, daysLate, nextOvulation, statistics } = overview;
  const left = predictions.days_until_period ?? 0;
  const untilPeriod =
    left > 0 ? t('cycle.daysUntilPeriod', { count: left }) : t('cycle.periodDueToday');
  return (
    <StatsCard
      icon={<IconClock size={20} color={colors.textAccent} />}
      title={t('cycle.predictions.title')}
      trailing={<AddButton label={t('common.add')} onPress={onLog} />}
      style={style}
    >
      <Prediction
        label={t('cycle.predictions.nextPeriod')}
        day={predictions.next_period_date}
        note={daysLate > 0 ? t('cycle.periodLate', { count: daysLate }) : untilPeriod}
      />
      <Prediction label={t('cycle.predictions.nextOvulation')} day={nextOvulation} />
      {statistics.cycle_count < ENOUGH_CYCLES && (
        <Text style={styles.note}>{t('cycle.predictions.lowConfidence')}</Text>
      )}
    </StatsCard>
  );
}

function Prediction({ label, day, note }: { label: string; day: string | null; note?: string }) {
  const styles = useStyles();
  return (
    <View style={styles.line}>
      <View style={styles.texts}>
        <Text style={styles.label}>{label}</Text>
        {note && <Text style={styles.note}>{note}</Text>}
      </View>
      <Text style={styles.day}>{day ? formatDateShort(day) : '-'}</Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: { flexDirection: 'row', gap: spacing.sm },
    texts: { flex: 1, gap: 2 },
    label: { ...typography.body, color: colors.text },
    note: { ...typography.caption, color: colors.textSecondary },
    day: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
  }),
);
