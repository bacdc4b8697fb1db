import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { apiClient } from '@/server/apiClient';
import type { RangeCounts, RangeVolume } from '@/server/endpoints/diaryStatisticsCalls';
import { formatDate, formatDateShort } from '@/shared/dateFormat';
import { formatNumber } from '@/shared/formatNumber';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { ChartLine } from '@/ui/charts/ChartLine';
import { thinned } from '@/ui/charts/thinned';
import { Figures } from '@/ui/components/Figures';
import { StatsCard } from '@/ui/components/StatsCard';
import { useServerReport } from '@/ui/hooks/useServerReport';
import { useResponsive } from '@/ui/responsive';
import { spokenAlert } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { chartColors, spacing, typography } from '@/ui/theme/tokens';
import { readNumber } from '../model/sumNumbers';

const SHORT_COLOR = chartColors.green;
const LONG_COLOR = '#5A5AA8';

/** How much an athlete has shot at the range lately. */
export function RangeVolumeChart({ athleteId, days = 90 }: { athleteId: string; days?: number }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { data, isLoading } = useServerReport({
    key: [athleteId, days].join(),
    ask: () => apiClient.getRangeVolume(athleteId, days),
    logText: '[RangeVolumeChart] Failed to fetch range volume:',
  });
  const title = t('diary.stats.rangeVolume.title');
  if (isLoading) {
    return (
      <StatsCard title={title}>
        <ActivityIndicator size="small" color={colors.textAccent} />
      </StatsCard>
    );
  }
  if (!data) {
    return (
      <StatsCard title={title}>
        <Text {...spokenAlert} style={styles.error}>
          {t('diary.stats.rangeVolume.loadError')}
        </Text>
      </StatsCard>
    );
  }
  const { short = 7, long = 28 } = data.windows ?? {};
  return (
    <StatsCard title={title} subtitle={t('diary.stats.rangeVolume.subtitle', { short, long })}>
      {data.has_data ? <Counts volume={data} short={short} long={long} /> : <Nothing {...data} />}
    </StatsCard>
  );
}

function Nothing({ days, last_session_date }: RangeVolume) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View>
      <Text style={styles.note}>{t('diary.stats.rangeVolume.empty', { days })}</Text>
      {last_session_date ? (
        <Text style={styles.note}>
          {t('diary.stats.rangeVolume.lastSession', { date: formatDate(last_session_date) })}
        </Text>
      ) : null}
    </View>
  );
}

function Counts({ volume, short, long }: { volume: RangeVolume; short: number; long: number }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { current, data, days, total } = volume;
  const count = (name: string) => String(current[name] ?? 0);
  const text = (key: 'roundsWindow' | 'boutsWindow' | 'rolling', span: number) =>
    t(`diary.stats.rangeVolume.${key}`, { days: span });
  return (
    <>
      <Figures
        figures={[
          { label: text('roundsWindow', short), value: count(`rounds_${short}`) },
          { label: text('roundsWindow', long), value: count(`rounds_${long}`) },
          { label: text('boutsWindow', short), value: count(`bouts_${short}`) },
          {
            label: t('diary.stats.rangeVolume.rangeDays'),
            value: String(total.range_days),
            of: days,
          },
        ]}
      />
      <ChartLegend
        items={[
          { color: SHORT_COLOR, text: text('rolling', short) },
          { color: LONG_COLOR, text: text('rolling', long) },
        ]}
      />
      {(['rounds', 'bouts'] as const).map((name) => (
        <RollingCounts key={name} name={name} points={data} short={short} long={long} />
      ))}
      <Text style={styles.footnote}>{t('diary.stats.rangeVolume.footnote')}</Text>
    </>
  );
}

interface RollingProps {
  name: 'rounds' | 'bouts';
  points: readonly RangeCounts[];
  /** Days of the two windows. */
  short: number;
  long: number;
}

function RollingCounts({ name, points, short, long }: RollingProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { isTablet } = useResponsive();
  const label = t(`diary.stats.rangeVolume.${name}`);
  const drawn = thinned(points, isTablet);
  // The long one lies behind.
  const lines = [
    { days: long, color: LONG_COLOR },
    { days: short, color: SHORT_COLOR },
  ].map(({ days, color }) => ({
    color,
    name: t('diary.stats.rangeVolume.rolling', { days }),
    values: drawn.map((point) => readNumber(point[`${name}_${days}`])),
  }));
  const peak = Math.max(1, ...lines.flatMap(({ values }) => values));
  return (
    <View style={styles.block}>
      <View style={styles.blockHeader}>
        <Text style={styles.blockLabel}>{label}</Text>
        <Text style={styles.label}>{t('diary.stats.rangeVolume.peak', { n: peak })}</Text>
      </View>
      <ChartFrame
        label={label}
        height={isTablet ? 120 : 96}
        count={drawn.length}
        bottom={0}
        top={peak}
        valuesAt={(index) => ({
          title: formatDateShort(String(drawn[index]!.date)),
          rows: [...lines].reverse().map(({ name, color, values }) => ({
            color,
            label: name,
            text: formatNumber(values[index]!),
          })),
        })}
      >
        {(plot) =>
          lines.map(({ color, values }) => (
            <ChartLine key={color} plot={plot} values={values} color={color} />
          ))
        }
      </ChartFrame>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    error: { ...typography.caption, textAlign: 'center', color: colors.textError },
    note: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    label: { fontSize: 12, color: colors.textSecondary },
    block: { gap: spacing.xs },
    blockHeader: { flexDirection: 'row', justifyContent: 'space-between' },
    blockLabel: { ...typography.label, color: colors.textSecondary },
    footnote: { fontSize: 12, lineHeight: 17, color: colors.textSecondary },
  }),
);
