import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatDateShort } from '@/shared/dateFormat';
import type { AthletesRoutes } from '@/shared/routes';
import { Pressable } from '@/ui/components/Pressable';
import { RowButton } from '@/ui/components/RowButton';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { metricLook } from '../charts/metricLook';
import type { FitnessMetric, MetricType } from '../model/fitnessMetric';
import { METRIC_LABEL_KEYS } from '../model/metricTypes';
import { formatMetricValue, writeMetric } from '../model/metricValue';
import { EmptyRecords } from './EmptyRecords';

interface Tile {
  type: MetricType;
  /** The latest value. */
  metric: FitnessMetric | undefined;
  mayAdd: boolean;
}

interface Props {
  athleteId: string;
  tiles: readonly Tile[];
  onAdd: (type?: MetricType) => void;
}

/** Four tiles in a row from here on, else two. */
const WIDE_GRID = 680;
/** Until it is measured. */
const PHONE_GRID = 343;

/** The latest value of each type, and the way to all others. */
export function MetricGrid({ athleteId, tiles, onAdd }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { width, onLayout } = useMeasuredWidth(PHONE_GRID);
  const columns = width >= WIDE_GRID ? 4 : 2;
  const tileWidth = Math.floor((width - spacing.sm * (columns - 1)) / columns);
  return (
    <>
      <View testID="health-values" onLayout={onLayout} style={styles.grid}>
        {tiles.map((tile) => (
          <MetricTile key={tile.type} {...tile} width={tileWidth} onAdd={onAdd} />
        ))}
      </View>
      {tiles.some(({ metric }) => metric) ? (
        <RowButton
          text={t('health.metrics.seeHistory')}
          label={`${t('health.metrics.title')}: ${t('health.metrics.seeHistory')}`}
          onPress={() => navigation.navigate('FitnessMetrics', { athleteId })}
        />
      ) : (
        <EmptyRecords
          text={t('health.metrics.empty')}
          action={
            tiles.some(({ mayAdd }) => mayAdd)
              ? { label: t('health.metrics.addFirst'), onPress: () => onAdd() }
              : undefined
          }
        />
      )}
    </>
  );
}

interface TileProps extends Tile {
  width: number;
  onAdd: Props['onAdd'];
}

function MetricTile({ type, metric, mayAdd, width, onAdd }: TileProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { Icon, color } = metricLook(type, colors);
  const label = t(METRIC_LABEL_KEYS[type]);
  const value = metric ? writeMetric(type, metric.value) : '--';
  const number = metric ? formatMetricValue(type, metric.value) : value;
  const date = metric && formatDateShort(metric.measured_at);
  const content = (
    <>
      <View style={styles.name}>
        <Icon size={16} color={color} />
        <Text numberOfLines={1} style={styles.label}>
          {label}
        </Text>
      </View>
      <Text style={styles.value}>
        {number}
        {/* A long one goes below the number, whole. */}
        <Text style={styles.unit}>{value.slice(number.length).replace('\u00a0', ' ')}</Text>
      </Text>
      {date && <Text style={styles.date}>{date}</Text>}
    </>
  );
  if (!mayAdd) return <View style={[styles.tile, { width }]}>{content}</View>;
  return (
    <Pressable
      role="button"
      aria-label={[t('common.labelled', { label, value }), date].filter(Boolean).join(', ')}
      onPress={() => onAdd(type)}
      style={[styles.tile, { width }]}
    >
      {content}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    grid: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    tile: {
      gap: spacing.xs,
      minHeight: 88,
      padding: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    name: { flexDirection: 'row', alignItems: 'center', gap: 6 },
    label: { ...typography.caption, flex: 1, color: colors.textSecondary },
    value: { ...typography.h3, color: colors.text },
    unit: { ...typography.small, fontWeight: typography.weights.normal },
    date: { ...typography.small, color: colors.textSecondary },
  }),
);
