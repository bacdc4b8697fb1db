import { memo, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { toClickValueMm } from '@/features/equipment/model/clickValue';
import { formatNumber } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { DEFAULT_CLICK_VALUE_MM } from '../model/rifles';
import type { Shot } from '../model/shot';
import { computeDispersion, type SightCorrection } from '../model/shotGroup';

interface Props {
  /** Of one target. */
  shots: readonly Shot[];
  clickValueMm?: number | string | null;
  clickSource: 'rifle' | 'default';
  rifleName?: string;
  /** Over the target: narrow, and the target shines through a little. */
  floating?: boolean;
  /** Half as high, for phones: each line below the target makes it smaller. */
  flat?: boolean;
}

const arrows = { up: '↑', down: '↓', left: '←', right: '→' };

/** The shot group's size, and how the sight should be turned. No shot changes its height, only larger letters do. */
export const DispersionPanel = memo(function DispersionPanel(props: Props) {
  const { shots, clickSource, rifleName, floating = false, flat = false } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const ownClickValue = toClickValueMm(props.clickValueMm);
  const clickValue = ownClickValue ?? DEFAULT_CLICK_VALUE_MM;
  const group = useMemo(() => computeDispersion(shots, clickValue), [shots, clickValue]);
  const size = group ? formatNumber(group.groupSizeMm, 1) : '—';
  const radius = group ? formatNumber(group.meanRadiusMm, 1) : '—';
  const rifle = ownClickValue !== null && clickSource === 'rifle' && rifleName;
  return (
    <View style={[styles.card, floating && styles.floating, flat && styles.flat]}>
      <View style={flat ? styles.half : styles.lines}>
        <Text numberOfLines={1} style={styles.title}>
          {t('shooting.dispersionCorrection')}
        </Text>
        <View style={styles.correction}>
          {group ? <Correction {...group.correction} /> : <Text style={styles.dash}>—</Text>}
        </View>
      </View>
      <View style={flat ? styles.half : styles.lines}>
        <Text numberOfLines={1} style={styles.metrics}>
          {`Ø ${size} · R ${radius} mm`}
        </Text>
        <Text numberOfLines={1} style={styles.excluded}>
          {group !== null &&
            group.excludedCount > 0 &&
            `${group.excludedCount} ${t('shooting.dispersionExcluded')}`}
        </Text>
        <Text numberOfLines={1} style={styles.caption}>
          {`${formatNumber(clickValue, 1)} mm/${t('shooting.dispersionClick')} · ${rifle || t('shooting.dispersionDefaultRifle')}`}
        </Text>
      </View>
    </View>
  );
});

function Correction({
  verticalDir,
  verticalClicks,
  horizontalDir,
  horizontalClicks,
}: SightCorrection) {
  const { t } = useTranslation();
  const styles = useStyles();
  if (!verticalDir && !horizontalDir) {
    return <Text style={styles.centered}>{t('shooting.dispersionCentered')}</Text>;
  }
  return (
    <>
      {verticalDir && <Text style={styles.chip}>{`${arrows[verticalDir]} ${verticalClicks}`}</Text>}
      {horizontalDir && (
        <Text style={styles.chip}>{`${arrows[horizontalDir]} ${horizontalClicks}`}</Text>
      )}
      <Text numberOfLines={1} style={styles.clicks}>
        {t('shooting.dispersionClicks', { count: Math.max(horizontalClicks, verticalClicks) })}
      </Text>
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      justifyContent: 'space-between',
      minHeight: 116,
      padding: spacing.sm,
      borderRadius: borderRadius.md,
      borderWidth: 1,
      borderColor: colors.border,
      backgroundColor: colors.surface,
    },
    floating: { width: 168, backgroundColor: `${colors.surface}F2` },
    flat: { flexDirection: 'row', gap: spacing.md, minHeight: 56, paddingVertical: 6 },
    lines: { gap: 4 },
    half: { flex: 1, justifyContent: 'space-around' },
    title: {
      fontSize: 10,
      fontWeight: typography.weights.semibold,
      textTransform: 'uppercase',
      color: colors.textSecondary,
    },
    excluded: {
      minHeight: 12,
      fontSize: 10,
      lineHeight: 12,
      fontWeight: typography.weights.semibold,
      color: colors.textWarning,
    },
    correction: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 28 },
    dash: { ...typography.h3, lineHeight: 26, color: colors.textSecondary },
    centered: {
      fontSize: 15,
      lineHeight: 26,
      fontWeight: typography.weights.bold,
      color: colors.textSuccess,
    },
    chip: {
      overflow: 'hidden',
      paddingHorizontal: spacing.sm,
      borderRadius: borderRadius.sm,
      fontSize: 16,
      lineHeight: 26,
      fontWeight: typography.weights.bold,
      fontVariant: ['tabular-nums'],
      color: colors.textDark,
      backgroundColor: colors.primary,
    },
    clicks: { ...typography.small, flexShrink: 1, color: colors.textSecondary },
    metrics: {
      ...typography.small,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    caption: { fontSize: 11, color: colors.textSecondary },
  }),
);
