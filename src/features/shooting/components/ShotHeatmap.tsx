import { memo, useId, useMemo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import Svg, { Circle, Defs, FeGaussianBlur, Filter, G, Line } from 'react-native-svg';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Shot, Stance } from '../model/shot';
import { clusterShots, type GroupGeometry, groupGeometry } from '../model/shotClusters';
import { MM_PER_UNIT } from '../model/targetGeometry';

interface Props {
  shots: readonly Shot[];
  /** Leaves out the shots of the other stance, and those without one. */
  stance?: Stance | 'all';
  /** Of its side. */
  size?: number;
}

/** Where shots fall: the more of them, the larger and the redder. Nothing without shots. */
export const ShotHeatmap = memo(function ShotHeatmap({ shots, stance = 'all', size }: Props) {
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  // Ids in a drawing hold for the whole page.
  const blur = `blur${useId().replace(/\W/g, '')}`;
  const shown = useMemo(
    () => (stance === 'all' ? shots : shots.filter((shot) => shot.stance === stance)),
    [shots, stance],
  );
  const { clusters, group } = useMemo(() => {
    const found = clusterShots(shown);
    // The strongest lie on top.
    const clusters = [...found].sort((one, other) => one.intensity - other.intensity);
    return { clusters, group: groupGeometry(shown, found) };
  }, [shown]);
  if (shown.length === 0) return null;
  const side = size || (isTablet ? 280 : 200);
  const scale = scaleFactorFor(shown.length);
  const ring = {
    cx: side / 2,
    cy: side / 2,
    fill: 'none',
    stroke: colors.text,
    strokeWidth: 1.5,
    opacity: 0.6,
  };
  const mm = (length: number) => formatNumber(length * MM_PER_UNIT, 1);
  return (
    <View style={styles.block}>
      <Svg aria-hidden width={side} height={side}>
        <Defs>
          <Filter id={blur} x="-50%" y="-50%" width="200%" height="200%">
            <FeGaussianBlur stdDeviation={4 + 3 * scale} />
          </Filter>
        </Defs>
        <G opacity={0.9} filter={`url(#${blur})`}>
          {clusters.map(({ x, y, intensity }) => (
            <Circle
              key={`${x} ${y}`}
              cx={(x / 100) * side}
              cy={(y / 100) * side}
              r={side * (0.08 + 0.08 * intensity) * scale}
              fill={heatColorFor(intensity)}
            />
          ))}
        </G>
        {group && group.r90 > 0 && <GroupRings group={group} side={side} />}
        <Circle {...ring} r={side / 2 - 2} />
        <Circle {...ring} r={(0.39 * side) / 2} />
        <Circle cx={side / 2} cy={side / 2} r={3} fill={colors.text} opacity={0.5} />
      </Svg>
      {group && group.r50 > 0 && (
        <Text
          style={styles.legend}
        >{`${formatPercent(50)} ≤ ${mm(group.r50)} mm · ${formatPercent(90)} ≤ ${mm(group.r90)} mm`}</Text>
      )}
    </View>
  );
});

/** Each line twice, the wider one in the ground's colour, so that it can be seen on the heat. */
function GroupRings({ group, side }: { group: GroupGeometry; side: number }) {
  const colors = useColors();
  const [x, y, arm] = [group.x, group.y, 2.5].map((length) => (length / 100) * side) as [
    number,
    number,
    number,
  ];
  const halo = { stroke: colors.background, opacity: 0.7 };
  const circle = { cx: x, cy: y, fill: 'none' };
  const outer = { ...circle, r: (group.r90 / 100) * side, strokeDasharray: '4,4' };
  const inner = { ...circle, r: (group.r50 / 100) * side, strokeDasharray: '6,3' };
  const arms = [
    { x1: x - arm, x2: x + arm, y1: y, y2: y },
    { x1: x, x2: x, y1: y - arm, y2: y + arm },
  ];
  return (
    <>
      <Circle {...outer} {...halo} strokeWidth={3} />
      <Circle {...outer} stroke={colors.text} strokeWidth={1} opacity={0.6} />
      <Circle {...inner} {...halo} strokeWidth={3.5} />
      <Circle {...inner} stroke={colors.text} strokeWidth={1.5} opacity={0.9} />
      {arms.map((line) => (
        <Line key={`halo ${line.x1}`} {...line} {...halo} strokeWidth={4} />
      ))}
      {arms.map((line) => (
        <Line key={line.x1} {...line} stroke={colors.text} strokeWidth={1.5} />
      ))}
    </>
  );
}

/** Up to so many shots, the size of the blobs; it grows first, and shrinks again in a crowd. */
const scaleFactors = [
  [5, 0.2],
  [10, 0.3],
  [20, 0.4],
  [35, 0.5],
  [50, 0.6],
  [75, 0.7],
  [120, 0.6],
  [200, 0.5],
  [350, 0.42],
] as const;

const scaleFactorFor = (shotCount: number) =>
  scaleFactors.find(([most]) => shotCount <= most)?.[1] ?? 0.36;

/** From yellow over orange to red. */
function heatColorFor(intensity: number): string {
  const [green, blue] =
    intensity < 0.5
      ? [220 - 140 * intensity, 50 - 100 * intensity]
      : [150 - 200 * (intensity - 0.5), 0];
  return `rgb(255, ${Math.round(green)}, ${Math.round(blue)})`;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { alignItems: 'center', gap: 4 },
    legend: { textAlign: 'center', fontSize: 11, color: colors.textSecondary },
  }),
);
