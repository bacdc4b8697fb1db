import { useTranslation } from 'react-i18next';
import { Circle, Line, Rect } from 'react-native-svg';
import type { CyclePhaseOverlay } from '@/features/health/model/cyclePhaseOverlays';
import type { PMCPoint } from '@/server/endpoints/diaryStatisticsCalls';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLine } from '@/ui/charts/ChartLine';
import { thinned } from '@/ui/charts/thinned';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { PhaseBands } from '../PhaseBands';
import { LOAD_COLORS } from './formStatus';
import { type LoadValues, loadScale, loadTicks } from './loadScale';

interface Props {
  /** Not empty. */
  series: readonly PMCPoint[];
  /** Where a plan would lead, from the day after the last one. */
  projection: readonly LoadValues[];
  phases: readonly CyclePhaseOverlay[];
}

const lines = ['ctl', 'atl', 'tsb'] as const;
/** Where fresh begins, and where tired does. */
const FRESH = 5;
const FATIGUED = -10;
const DOT_EVERY = 3;

export function LoadPlot({ series, projection, phases }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const past = thinned(series, isTablet);
  const points = [...past, ...projection];
  const lastPast = past.length - 1;
  const scale = loadScale([...series, ...projection]);
  const hasDot = (index: number) => index % DOT_EVERY === 0 || index === points.length - 1;
  return (
    <ChartFrame
      label={t('diary.stats.pmc.title')}
      height={isTablet ? 220 : 180}
      count={points.length}
      ticks={loadTicks(scale)}
      {...scale}
    >
      {(plot) => (
        <>
          <PhaseBands
            bands={phases}
            plot={plot}
            dates={past.map(({ date }) => date)}
            reach={plot.width / points.length / 2}
          />
          <Line
            x2={plot.width}
            y1={plot.y(0)}
            y2={plot.y(0)}
            stroke={colors.textSecondary}
            opacity={0.5}
          />
          <Rect width={plot.width} height={plot.y(FRESH)} fill={LOAD_COLORS.ctl} opacity={0.08} />
          <Rect
            y={plot.y(FATIGUED)}
            width={plot.width}
            height={plot.height - plot.y(FATIGUED)}
            fill={LOAD_COLORS.atl}
            opacity={0.08}
          />
          {lines.map((field) => (
            <ChartLine
              key={field}
              plot={plot}
              values={past.map((point) => point[field])}
              color={LOAD_COLORS[field]}
              thickness={3}
            />
          ))}
          {lines.map((field) => (
            <ChartLine
              key={field}
              plot={plot}
              values={points.map((point, index) => (index < lastPast ? null : point[field]))}
              color={LOAD_COLORS[field]}
              opacity={0.5}
            />
          ))}
          {lines.map((field) =>
            points.map((point, index) =>
              hasDot(index) ? (
                <Circle
                  key={`${field} ${index}`}
                  cx={plot.x(index)}
                  cy={plot.y(point[field])}
                  r={3}
                  fill={LOAD_COLORS[field]}
                  stroke={colors.surface}
                  strokeWidth={2}
                />
              ) : null,
            ),
          )}
        </>
      )}
    </ChartFrame>
  );
}
