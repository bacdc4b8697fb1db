import { useTranslation } from 'react-i18next';
import { Line, Rect } from 'react-native-svg';
import type { CyclePhaseOverlay } from '@/features/health/model/cyclePhaseOverlays';
import type { PMCPoint } from '@/server/endpoints/diaryStatisticsCalls';
import { formatDateShort } from '@/shared/dateFormat';
import { formatNumber } from '@/shared/formatNumber';
import { ChartDots } from '@/ui/charts/ChartDots';
import { ChartFrame } from '@/ui/charts/ChartFrame';
import { ChartLine } from '@/ui/charts/ChartLine';
import { thinned } from '@/ui/charts/thinned';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { PhaseBands } from '../PhaseBands';
import { LOAD_COLORS } from './formStatus';
import { loadScale, loadTicks, signedForm } from './loadScale';

interface Props {
  /** Not empty. */
  series: readonly PMCPoint[];
  /** Where a plan would lead, from the day after the last one. */
  projection: readonly PMCPoint[];
  phases: readonly CyclePhaseOverlay[];
  /** False for a diary too new to tell one. */
  hasForm: boolean;
}

const lines = { ctl: 'fitness', atl: 'fatigue', tsb: 'form' } as const;
const parts = ['ctl', 'atl'] as const;
/** Where fresh begins, and where tired does. */
const FRESH = 5;
const FATIGUED = -10;
const DOT_EVERY = 3;

export function LoadPlot({ series, projection, phases, hasForm }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const fields = hasForm ? [...parts, 'tsb' as const] : parts;
  const past = thinned(series, isTablet);
  const points = [...past, ...projection];
  const lastPast = past.length - 1;
  const scale = loadScale([...series, ...projection], hasForm);
  const hasDot = (index: number) => index % DOT_EVERY === 0 || index === points.length - 1;
  return (
    <ChartFrame
      label={t('diary.stats.pmc.title')}
      height={isTablet ? 220 : 180}
      count={points.length}
      ticks={loadTicks(scale)}
      valuesAt={(index) => {
        const point = points[index]!;
        return {
          title: formatDateShort(point.date),
          rows: fields.map((field) => ({
            color: LOAD_COLORS[field],
            label: t(`diary.stats.pmc.${lines[field]}`),
            text: field === 'tsb' ? signedForm(point.tsb) : formatNumber(point[field], 0),
          })),
        };
      }}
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
          {hasForm && (
            <>
              <Rect
                width={plot.width}
                height={plot.y(FRESH)}
                fill={LOAD_COLORS.ctl}
                opacity={0.08}
              />
              <Rect
                y={plot.y(FATIGUED)}
                width={plot.width}
                height={plot.height - plot.y(FATIGUED)}
                fill={LOAD_COLORS.atl}
                opacity={0.08}
              />
            </>
          )}
          {fields.map((field) => (
            <ChartLine
              key={field}
              plot={plot}
              values={past.map((point) => point[field])}
              color={LOAD_COLORS[field]}
              thickness={3}
            />
          ))}
          {fields.map((field) => (
            <ChartLine
              key={field}
              plot={plot}
              values={points.map((point, index) => (index < lastPast ? null : point[field]))}
              color={LOAD_COLORS[field]}
              opacity={0.5}
            />
          ))}
          {fields.map((field) => (
            <ChartDots
              key={field}
              plot={plot}
              values={points.map((point, index) => (hasDot(index) ? point[field] : null))}
              color={LOAD_COLORS[field]}
              ring={colors.surface}
            />
          ))}
        </>
      )}
    </ChartFrame>
  );
}
