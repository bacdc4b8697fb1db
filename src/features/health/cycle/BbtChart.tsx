import { useTranslation } from 'react-i18next';
import { Text } from 'react-native';
import { Circle, Line, Rect } from 'react-native-svg';
import { formatDateShort } from '@/shared/dateFormat';
import { daysBetween, parseDate } from '@/shared/days';
import { formatNumber } from '@/shared/formatNumber';
import { ChartDots } from '@/ui/charts/ChartDots';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { ChartLine } from '@/ui/charts/ChartLine';
import type { Plot } from '@/ui/charts/plot';
import { useToday } from '@/ui/hooks/useToday';
import { useColors } from '@/ui/theme/ThemeProvider';
import { readableOn, typography } from '@/ui/theme/tokens';
import { ChartNote } from '../charts/ChartNote';
import { ValueRow } from '../charts/ValueRow';
import { calculateStatistics } from '../model/cycleAnalysis';
import { CYCLE_PHASE_COLORS, CYCLE_PHASE_OVERLAY_COLORS } from '../model/cyclePhaseOverlays';
import type { BbtReading, CyclePhase, FemaleCycle } from '../model/femaleCycle';
import { analyzeBbt } from './model/bbtAnalysis';
import { type BbtDay, bbtDays } from './model/bbtDays';
import { writeTemperature } from './model/writeTemperature';

interface Props {
  cycle: FemaleCycle;
  /** Of that cycle. */
  bbtReadings: readonly BbtReading[];
  /** All the athlete's, by which the phases are reckoned. */
  cycles: readonly FemaleCycle[];
}

/** Degrees Celsius; what lies beyond is drawn at the edge. */
const [BOTTOM, TOP] = [35.8, 37.4];
const TICKS = [BOTTOM, 36.2, 36.6, 37, TOP];
const PHASES = Object.keys(CYCLE_PHASE_COLORS) as CyclePhase[];

/** The temperatures of a cycle, on the colours of its phases. */
export function BbtChart({ cycle, bbtReadings, cycles }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const today = useToday();
  const analysis = analyzeBbt(bbtReadings);
  const { baseline, currentTemp, ovulationDate, trend } = analysis;
  const days = bbtDays(cycle, bbtReadings, calculateStatistics(cycles), parseDate(today));
  const title = (
    <Text
      role="heading"
      aria-level={3}
      style={{ ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text }}
    >
      {t('cycle.bbt.chartTitle')}
    </Text>
  );
  if (bbtReadings.length === 0) {
    return (
      <>
        {title}
        <ChartNote text={t('cycle.bbt.noReadings')} />
        <ChartNote text={t('cycle.bbt.trackingHint')} />
      </>
    );
  }
  const temperatures = days.map(({ temperature }) =>
    temperature === null ? null : Math.min(Math.max(temperature, BOTTOM), TOP),
  );
  const ovulation = days.findIndex(({ date }) => date === ovulationDate);
  const names = {
    temperature: t('cycle.bbt.temperature'),
    baseline: t('cycle.bbt.baseline'),
    ovulation: t('cycle.bbt.ovulation'),
  };
  const dayText = (day: number) => t('cycle.cycleDay', { day });
  return (
    <>
      {title}
      <ChartLegend
        items={[
          { color: colors.textAccent, text: names.temperature },
          ...(baseline === null ? [] : [{ color: colors.textSecondary, text: names.baseline }]),
          ...(ovulation < 0
            ? []
            : [{ color: CYCLE_PHASE_COLORS.ovulation, text: names.ovulation }]),
        ]}
      />
      <ChartFrame
        hasColumns
        label={t('cycle.bbt.chartTitle')}
        height={160}
        count={days.length}
        bottom={BOTTOM}
        top={TOP}
        ticks={TICKS.map((value) => ({ value, text: formatNumber(value, 1) }))}
        pointTexts={days.map(({ cycleDay }) =>
          hasText(cycleDay, days.length) ? `${cycleDay}` : '',
        )}
        valuesAt={(index) => {
          const { date, cycleDay, temperature, phase } = days[index]!;
          return {
            title: `${dayText(cycleDay)}, ${formatDateShort(date)}`,
            rows: [
              ...(temperature === null
                ? []
                : [{ color: colors.textAccent, text: writeTemperature(temperature) }]),
              { color: CYCLE_PHASE_COLORS[phase], text: t(`cycle.phases.${phase}.name`) },
              ...(index === ovulation ? [{ text: names.ovulation }] : []),
            ],
          };
        }}
      >
        {(plot) => (
          <>
            <Phases plot={plot} days={days} />
            {baseline !== null && (
              <Line
                x2={plot.width}
                y1={plot.y(baseline)}
                y2={plot.y(baseline)}
                stroke={colors.textSecondary}
                strokeDasharray="5 3"
              />
            )}
            <ChartLine plot={plot} values={temperatures} color={colors.textAccent} />
            <ChartDots plot={plot} values={temperatures} color={colors.textAccent} />
            {ovulation >= 0 && (
              <>
                <Line
                  x1={plot.x(ovulation)}
                  x2={plot.x(ovulation)}
                  y2={plot.height}
                  stroke={CYCLE_PHASE_COLORS.ovulation}
                  strokeWidth={2}
                  strokeDasharray="4 2"
                />
                <Circle
                  cx={plot.x(ovulation)}
                  cy={plot.y(temperatures[ovulation]!)}
                  r={7}
                  fill={CYCLE_PHASE_COLORS.ovulation}
                  stroke={colors.surface}
                  strokeWidth={2}
                />
              </>
            )}
          </>
        )}
      </ChartFrame>
      <ChartLegend
        items={PHASES.map((phase) => ({
          color: CYCLE_PHASE_COLORS[phase],
          text: t(`cycle.phases.${phase}.name`).split(' ')[0]!,
        }))}
      />
      <ValueRow
        values={[
          ...(baseline === null
            ? []
            : [{ label: names.baseline, value: writeTemperature(baseline) }]),
          ...(currentTemp === null
            ? []
            : [
                {
                  label: t('cycle.bbt.current'),
                  value: writeTemperature(currentTemp),
                  note: analysis.isElevated ? t('cycle.bbt.elevated') : undefined,
                  color: analysis.isElevated ? colors.textWarning : undefined,
                },
              ]),
          ...(ovulationDate === null
            ? []
            : [
                {
                  label: names.ovulation,
                  value: dayText(daysBetween(cycle.start_date, ovulationDate, true)),
                  color: readableOn(colors.surface, CYCLE_PHASE_COLORS.ovulation),
                },
              ]),
          {
            label: t('cycle.bbt.trend'),
            value: trend === 'unknown' ? '-' : `${ARROWS[trend]} ${t(`cycle.bbt.${trend}`)}`,
          },
        ]}
      />
    </>
  );
}

const ARROWS = { rising: '↑', falling: '↓', stable: '→' };

/** Below the first and the last day and each fifth, unless it would touch the last one's. */
function hasText(day: number, count: number): boolean {
  if (day === 1 || day === count) return true;
  return day % 5 === 0 && (day < count - 1 || count < 20);
}

function Phases({ plot, days }: { plot: Plot; days: readonly BbtDay[] }) {
  const width = plot.width / plot.count;
  return days.map(({ cycleDay, phase }, index) => (
    <Rect
      key={cycleDay}
      x={index * width}
      width={width}
      height={plot.height}
      fill={CYCLE_PHASE_OVERLAY_COLORS[phase]}
    />
  ));
}
