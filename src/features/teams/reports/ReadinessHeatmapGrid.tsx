import { memo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, type ScrollViewInstance, StyleSheet, Text, View } from 'react-native';
import { formatWeekdayDate } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { toneColors } from '../model/displayTone';
import {
  knownReadiness,
  READINESS_LABEL_KEYS,
  READINESS_SHAPES,
  type ReadinessHeatmap,
  type ReadinessHeatmapRow,
  readinessTones,
} from '../model/readinessHeatmap';

export const HM_CELL_SIZE = 24;
export const HM_CELL_GAP = 3;
export const HM_CELL_STRIDE = HM_CELL_SIZE + HM_CELL_GAP;

interface Props {
  heatmap: ReadinessHeatmap;
  onAthletePress?: (athleteId: string) => void;
}

/** How ready each athlete was, day by day. The names stay while the days scroll below a finger. */
export function ReadinessHeatmapGrid({ heatmap, onAthletePress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { shared_count, days, rows } = heatmap;
  const shown = useGrowingPart(rows);
  const press = useSteadyHandler((athleteId: string) => onAthletePress?.(athleteId));
  const scroller = useRef<ScrollViewInstance>(null);
  if (shared_count === 0) {
    return <Text style={styles.nobody}>{t('teamAnalytics.noHrvShared')}</Text>;
  }
  return (
    <View style={styles.block}>
      <View style={styles.grid}>
        <View style={styles.names}>
          <View style={styles.head}>
            <Text numberOfLines={1} style={styles.headText}>
              {t('common.athlete')}
            </Text>
          </View>
          {shown.map(({ id, name }) => (
            <NameCell key={id} id={id} name={name} onPress={press} />
          ))}
        </View>
        <ScrollView
          ref={scroller}
          horizontal
          showsHorizontalScrollIndicator={false}
          // Today is the last column.
          onLayout={() => scroller.current?.scrollToEnd({ animated: false })}
          style={styles.days}
        >
          <View>
            <View style={[styles.row, styles.head]}>
              {days.map(({ date, dom }) => (
                <Text key={date} style={[styles.cell, styles.headText, styles.day]}>
                  {dom}
                </Text>
              ))}
            </View>
            {shown.map((row) => (
              <DayCells key={row.id} row={row} dayCount={days.length} />
            ))}
          </View>
        </ScrollView>
      </View>
      <Legend />
      <Text style={styles.footnote}>{t('teamAnalytics.onlySharedHrv')}</Text>
    </View>
  );
}

interface NameProps {
  id: string;
  name: string;
  onPress: (athleteId: string) => void;
}

const NameCell = memo(function NameCell({ id, name, onPress }: NameProps) {
  const styles = useStyles();
  return (
    <Pressable role="button" onPress={() => onPress(id)} style={[styles.row, styles.line]}>
      <Text numberOfLines={1} style={styles.name}>
        {name}
      </Text>
    </Pressable>
  );
});

const DayCells = memo(function DayCells(props: { row: ReadinessHeatmapRow; dayCount: number }) {
  const { row, dayCount } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  if (!row.shared) {
    const width = Math.max(HM_CELL_STRIDE, dayCount * HM_CELL_STRIDE - HM_CELL_GAP);
    return (
      <View style={[styles.row, styles.line]}>
        <View
          accessible
          role="img"
          aria-label={`${row.name}, ${t('teamAnalytics.hrvNotShared')}`}
          style={[styles.masked, { width }]}
        >
          <Text numberOfLines={1} style={styles.maskedText}>
            {t('teamAnalytics.hrvNotShared')}
          </Text>
        </View>
      </View>
    );
  }
  return (
    <View style={[styles.row, styles.line]}>
      {row.cells.map(({ date, state: stored }) => {
        const state = knownReadiness(stored);
        const color = state === 'none' ? null : colors[toneColors[readinessTones[state]]];
        return (
          <View
            key={date}
            role="img"
            aria-label={`${row.name}, ${formatWeekdayDate(date)} — ${t(READINESS_LABEL_KEYS[state])}`}
            style={[styles.cell, styles.square, color && { backgroundColor: `${color}26` }]}
          >
            {color && (
              <Text allowFontScaling={false} style={[styles.shape, { color }]}>
                {READINESS_SHAPES[state]}
              </Text>
            )}
          </View>
        );
      })}
    </View>
  );
});

function Legend() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.legend}>
      {(['ready', 'caution', 'rest', 'none'] as const).map((state) => (
        <Text
          key={state}
          style={[styles.legendText, { color: colors[toneColors[readinessTones[state]]] }]}
        >
          {`${READINESS_SHAPES[state]} ${t(READINESS_LABEL_KEYS[state])}`.trim()}
        </Text>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    nobody: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    block: { gap: spacing.sm },
    grid: { flexDirection: 'row' },
    names: { flexGrow: 1, flexShrink: 0, flexBasis: 96, maxWidth: 220 },
    days: { flexGrow: 0, flexShrink: 1 },
    row: { flexDirection: 'row', alignItems: 'center' },
    head: { height: 24, justifyContent: 'center' },
    headText: {
      ...typography.small,
      fontWeight: typography.weights.bold,
      color: colors.textSecondary,
    },
    day: { textAlign: 'center' },
    // As high as a thumb needs for the name.
    line: {
      height: 44,
      borderTopWidth: StyleSheet.hairlineWidth,
      borderTopColor: colors.border,
    },
    name: { flex: 1, paddingRight: spacing.sm, ...typography.caption, color: colors.text },
    cell: { width: HM_CELL_SIZE, marginRight: HM_CELL_GAP },
    square: {
      alignItems: 'center',
      justifyContent: 'center',
      height: HM_CELL_SIZE,
      borderRadius: borderRadius.sm,
      backgroundColor: colors.surfaceLight,
    },
    shape: { fontSize: 11 },
    // The text stands where the days begin to be seen.
    masked: {
      alignItems: 'flex-end',
      justifyContent: 'center',
      height: HM_CELL_SIZE,
      paddingHorizontal: spacing.sm,
      borderRadius: borderRadius.sm,
      backgroundColor: colors.surfaceLight,
    },
    maskedText: { ...typography.small, color: colors.textSecondary },
    legend: { flexDirection: 'row', flexWrap: 'wrap', columnGap: spacing.md, rowGap: spacing.xs },
    legendText: { ...typography.small, fontWeight: typography.weights.medium },
    footnote: { ...typography.small, color: colors.textSecondary },
  }),
);
