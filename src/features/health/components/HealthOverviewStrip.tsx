import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import type { MetricType } from '@/features/health/model/fitnessMetric';
import { Card } from '@/ui/components/Card';
import { Pressable } from '@/ui/components/Pressable';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import { wholeWords } from '@/ui/hooks/useWordRoom';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, type Palette, readableOn, spacing, typography } from '@/ui/theme/tokens';
import type { RecoveryInput } from '../model/recoveryInput';
import type { RecoveryScore } from '../model/recoveryScore';
import { type OverviewTile, overviewTiles } from './overviewTiles';

interface Props {
  score: RecoveryScore;
  /** Null where only the server knows the values. */
  input: RecoveryInput | null;
  /** Today's form; null before a new diary makes one, undefined where it isn't shared. */
  tsb: number | null | undefined;
  /** Of `useVisibleHealth`: what isn't shared has no place here. */
  sees?: (kind: 'sleep' | MetricType) => boolean;
  onPressSleep?: () => void;
  onPressHrv?: () => void;
  onPressRestingHr?: () => void;
}

/** Room for "Ausgezeichnet", with letters of the usual size. */
const READINESS = 102;
/** The tiles go below the ring where they have less beside it, with letters of the usual size. */
const LEAST_TILES = 170;
/** Fewer than this across, and a tile's words break. */
const ROOMY_TILE = 120;

/** The morning in one look: how ready, and the values behind it. */
export function HealthOverviewStrip(props: Props) {
  const { score, input, tsb, sees = () => true, ...handlers } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const { fontScale } = useWindowDimensions();
  // A guess that is too wide would put the tiles below each other, and move the whole page later.
  const { width, onLayout } = useMeasuredWidth(isTablet ? 640 : 168);
  const columns = width >= 4 * ROOMY_TILE + 3 * spacing.sm ? 4 : 2;
  const tileWidth = Math.max(80, Math.floor((width - spacing.sm * (columns - 1)) / columns));
  const { ring, text } = ringColors(score, colors);
  const all = overviewTiles(score, input, tsb);
  const shared = all.filter(({ kind }) => (kind ? sees(kind) : tsb !== undefined));
  const onPress = {
    sleep: handlers.onPressSleep,
    hrv: handlers.onPressHrv,
    rhr: handlers.onPressRestingHr,
    form: undefined,
  };
  return (
    <Card style={styles.strip}>
      <View style={[styles.readiness, { width: READINESS * fontScale }]}>
        <View style={[styles.ring, { borderColor: ring }]}>
          <Text style={[styles.score, { color: text }]}>{score.score ?? '—'}</Text>
        </View>
        <Text style={[styles.level, { color: text }]}>
          {score.level
            ? t(`health.recovery.level.${score.level}`)
            : t('health.recovery.insufficientData')}
        </Text>
        {/* Of others only what is shared can be counted, and the score rests on more. */}
        {shared.length === all.length && (
          <Text style={styles.signals}>
            {t('health.recovery.signalsPresent', {
              present: score.coreFactorsPresent,
              total: score.coreFactorsTotal,
            })}
          </Text>
        )}
      </View>
      {shared.length > 0 && (
        <View
          onLayout={onLayout}
          style={[styles.tiles, wholeWords, { flexBasis: LEAST_TILES * fontScale }]}
        >
          {shared.map((tile) => (
            <Tile key={tile.key} tile={tile} width={tileWidth} onPress={onPress[tile.key]} />
          ))}
        </View>
      )}
    </Card>
  );
}

/** Three colours, so that a look from afar is enough. */
function ringColors({ level }: RecoveryScore, colors: Palette) {
  if (!level) return { ring: colors.textSecondary, text: colors.textSecondary };
  if (level === 'moderate') return { ring: colors.warning, text: colors.textWarning };
  return level === 'low' || level === 'poor'
    ? { ring: colors.error, text: colors.textError }
    : { ring: colors.success, text: colors.textSuccess };
}

interface TileProps {
  tile: OverviewTile;
  width: number;
  onPress?: () => void;
}

function Tile({ tile, width, onPress }: TileProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { label, value, unit, isMean, comparison, tone } = tile;
  const usual = t(value === null ? 'health.recovery.noData' : 'health.overview.normal');
  const compared = comparison
    ? [comparison.difference, t(comparison.text)].filter(Boolean).join(' ')
    : usual;
  const content = (
    <>
      <Text style={styles.label}>{t(label)}</Text>
      <Text style={styles.value}>
        {value ?? '—'}
        {value !== null && unit && <Text style={styles.unit}>{` ${unit}`}</Text>}
      </Text>
      {isMean && value !== null && (
        <Text style={[styles.comparison, styles.neutral]}>{t('health.overview.meanOfDays')}</Text>
      )}
      {(value === null || comparison !== null) && (
        <Text style={[styles.comparison, styles[tone]]}>{compared}</Text>
      )}
    </>
  );
  if (!onPress) return <View style={[styles.tile, wholeWords, { width }]}>{content}</View>;
  return (
    <Pressable role="button" onPress={onPress} style={[styles.tile, wholeWords, { width }]}>
      {content}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    strip: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'center',
    },
    readiness: { alignItems: 'center', gap: 2 },
    ring: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 80,
      height: 80,
      marginBottom: spacing.xs,
      borderWidth: 6,
      borderRadius: borderRadius.full,
    },
    score: { fontSize: 28, fontWeight: typography.weights.bold },
    level: { ...typography.caption, textAlign: 'center', fontWeight: typography.weights.semibold },
    signals: { ...typography.small, textAlign: 'center', color: colors.textSecondary },
    tiles: {
      flexGrow: 1,
      flexShrink: 1,
      flexDirection: 'row',
      flexWrap: 'wrap',
      gap: spacing.sm,
    },
    tile: {
      minHeight: 76,
      padding: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    label: { ...typography.label, color: readableOn(colors.surfaceLight, colors.textSecondary) },
    value: { fontSize: 18, fontWeight: typography.weights.bold, color: colors.text },
    unit: { ...typography.small, fontWeight: typography.weights.normal },
    comparison: { ...typography.small },
    good: { color: colors.textSuccess },
    bad: { color: colors.textError },
    neutral: { color: readableOn(colors.surfaceLight, colors.textSecondary) },
  }),
);
