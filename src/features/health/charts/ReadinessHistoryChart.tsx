import IconBolt from '@tabler/icons-react-native/IconBolt';
import { useTranslation } from 'react-i18next';
import type { StyleProp, ViewStyle } from 'react-native';
import { Rect } from 'react-native-svg';
import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { ChartDots } from '@/ui/charts/ChartDots';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLegend } from '@/ui/charts/ChartLegend';
import { ChartLine } from '@/ui/charts/ChartLine';
import { shortDateLabel } from '@/ui/charts/chartDays';
import { valueScale } from '@/ui/charts/plot';
import { StatsCard } from '@/ui/components/StatsCard';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { ReadinessDay } from '../model/readinessHistory';
import { readinessState } from '../model/recoveryScore';
import { ChartNote } from './ChartNote';

interface Props {
  /** Day by day, the oldest first. */
  history: readonly ReadinessDay[];
  /** Why the history is missing. */
  problem?: string | null;
  style?: StyleProp<ViewStyle>;
}

const FEWEST_SCORES = 5;
/** Of the form's scale, however little it moves. */
const LEAST_FORM = 5;
const MARGIN = { x: 6, y: 6 };
/** From above: where a state begins. */
const bands = [
  { state: 'ready', from: 65, to: 100 },
  { state: 'caution', from: 45, to: 65 },
  { state: 'rest', from: 0, to: 45 },
] as const;

/** How today's readiness came about. */
export function ReadinessHistoryChart({ history, problem, style }: Props) {
  const { t } = useTranslation();
  const { isTablet } = useResponsive();
  const colors = useColors();
  const readiness = t('health.recovery.history.readiness');
  const count = history.length;
  const title = count > 0 ? t('health.recovery.history.title', { count }) : readiness;
  const card = { icon: <IconBolt size={20} color={colors.textAccent} />, title, style };
  if (history.filter(({ score }) => score !== null).length < FEWEST_SCORES) {
    return (
      <StatsCard {...card}>
        <ChartNote text={problem ?? t('health.recovery.history.tooFew')} />
      </StatsCard>
    );
  }
  const stateColors = {
    ready: colors.success,
    caution: colors.warning,
    rest: colors.error,
    none: colors.textSecondary,
  };
  const form = t('health.recovery.history.form');
  const forms = history.map(({ tsb }) => tsb);
  const known = forms.filter((tsb) => tsb !== null);
  return (
    <StatsCard {...card}>
      <ChartFrame
        label={title}
        height={isTablet ? 140 : 110}
        margin={MARGIN}
        count={history.length}
        bottom={0}
        top={100}
        ticks={[100, 0, 50].map((value) => ({ value, text: String(value) }))}
        edgeTexts={[shortDateLabel(history[0]!.date), shortDateLabel(history.at(-1)!.date)]}
        valuesAt={(index) => {
          const { date, score, tsb } = history[index]!;
          return {
            title: shortDateLabel(date),
            rows: [
              {
                color: stateColors[readinessState(score)],
                label: readiness,
                text: score === null ? '—' : String(score),
              },
              ...(tsb === null
                ? []
                : [{ color: colors.textSecondary, label: form, text: signed(tsb) }]),
            ],
          };
        }}
      >
        {(plot) => (
          <>
            {bands.map(({ state, from, to }) => (
              <Rect
                key={state}
                y={plot.y(to)}
                width={plot.width}
                height={plot.y(from) - plot.y(to)}
                fill={stateColors[state]}
                opacity={0.1}
              />
            ))}
            <ChartLine
              plot={{
                ...plot,
                y: valueScale(
                  plot.height,
                  Math.min(-LEAST_FORM, ...known),
                  Math.max(LEAST_FORM, ...known),
                ),
              }}
              values={forms}
              color={colors.textSecondary}
              thickness={1.5}
              opacity={0.7}
            />
            <ChartLine
              plot={plot}
              values={history.map(({ score }) => score)}
              color={colors.textAccent}
              opacity={0.5}
            />
            {bands.map(({ state }) => (
              <ChartDots
                key={state}
                plot={plot}
                values={history.map(({ score }) =>
                  readinessState(score) === state ? score : null,
                )}
                color={stateColors[state]}
                size={10}
                ring={colors.surface}
              />
            ))}
          </>
        )}
      </ChartFrame>
      <ChartLegend
        items={[
          { color: colors.success, text: readiness },
          ...(known.length > 0 ? [{ color: colors.textSecondary, text: form }] : []),
        ]}
      />
    </StatsCard>
  );
}

const signed = (tsb: number) => `${tsb > 0 ? '+' : ''}${formatNumber(rounded(tsb))}`;
