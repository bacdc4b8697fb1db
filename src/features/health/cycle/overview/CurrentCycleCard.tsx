import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { StatsCard } from '@/ui/components/StatsCard';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, spacing, typography } from '@/ui/theme/tokens';
import { ChartNote } from '../../charts/ChartNote';
import { getPhaseInfo } from '../model/phaseInfo';
import type { CycleOverview } from '../useCycleOverview';

interface Props {
  overview: CycleOverview;
  onLog: () => void;
  style?: StyleProp<ViewStyle>;
}

/** The phase of today, and what it means for training. */
export function CurrentCycleCard({ overview, onLog, style }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { current, statistics } = overview;
  if (!current) {
    return (
      <StatsCard title={t('cycle.currentCycle')} style={style}>
        <ChartNote
          icon={<CalendarIcon size={32} color={colors.textSecondary} />}
          text={t('cycle.noCycles')}
        />
        <ActionButton look="plain" label={t('cycle.startTracking')} onPress={onLog} />
      </StatsCard>
    );
  }
  const { day, phase } = current;
  if (!phase) {
    return (
      <StatsCard title={t('cycle.currentCycle')} style={style}>
        <ChartNote
          icon={<CalendarIcon size={32} color={colors.textSecondary} />}
          text={t('cycle.cycleDay', { day })}
        />
        <ActionButton look="plain" label={t('cycle.logPeriod')} onPress={onLog} />
      </StatsCard>
    );
  }
  const { average_cycle_length, average_period_length } = statistics;
  const info = getPhaseInfo(phase, day, average_cycle_length, average_period_length);
  return (
    <StatsCard
      icon={<CalendarIcon size={20} color={info.color} />}
      title={t('cycle.currentCycle')}
      style={style}
    >
      <View style={styles.phase}>
        <View style={[styles.circle, { backgroundColor: info.color }]} />
        <View style={styles.texts}>
          <Text style={[styles.name, { color: readableOn(colors.surface, info.color) }]}>
            {info.name}
          </Text>
          <Text style={styles.day}>{t('cycle.cycleDay', { day })}</Text>
        </View>
      </View>
      <Text style={styles.text}>{info.description}</Text>
      <View style={styles.advice}>
        {info.recommendations.map((advice) => (
          <View key={advice} style={styles.point}>
            <View style={[styles.dot, { backgroundColor: info.color }]} />
            <Text style={[styles.text, styles.texts]}>{advice}</Text>
          </View>
        ))}
      </View>
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    phase: { flexDirection: 'row', alignItems: 'center', gap: 12 },
    circle: { width: 40, height: 40, borderRadius: borderRadius.full },
    texts: { flex: 1 },
    name: { ...typography.h3 },
    day: { ...typography.body, color: colors.text },
    text: { ...typography.caption, color: colors.text },
    advice: { gap: spacing.sm },
    point: { flexDirection: 'row', gap: spacing.sm },
    dot: { width: 8, height: 8, marginTop: 6, borderRadius: borderRadius.full },
  }),
);
