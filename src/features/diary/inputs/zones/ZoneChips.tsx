import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import {
  ZONE_COLORS,
  ZONE_CONFIG,
  ZONES,
  type Zone,
} from '@/features/trainingload/model/heartRateZones';
import { getZoneSplitTotal, reorderSplits } from '@/features/trainingload/model/zoneSplits';
import { formatDurationClock } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { ZoneSplit } from '../../model/diaryActivity';
import { ZoneEntryModal } from './ZoneEntryModal';
import { ZoneSummary } from './ZoneSummary';

interface Props {
  splits: readonly ZoneSplit[];
  /** Of the activity, in kilometres and minutes. */
  totalDistance?: number;
  totalDuration?: number;
  showDistance?: boolean;
  showDuration?: boolean;
  onChange: (splits: ZoneSplit[]) => void;
}

/** One chip a zone, which opens to take its time and distance. */
export function ZoneChips(props: Props) {
  const { splits, onChange } = props;
  const { totalDistance = 0, totalDuration = 0, showDistance = true, showDuration = true } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const [edited, setEdited] = useState<Zone | null>(null);

  const splitOf = (zone: Zone) => splits.findLast((split) => split.zone === zone);
  const without = (zone: Zone) => splits.filter((split) => split.zone !== zone);
  const open = (zone: Zone) => {
    haptics.light();
    setEdited(zone);
  };
  const remove = (zone: Zone) => {
    haptics.light();
    onChange(reorderSplits(without(zone)));
  };
  const save = (zone: Zone, amounts: Pick<ZoneSplit, 'duration_minutes' | 'distance_km'>) => {
    const isEmpty = Object.keys(amounts).length === 0;
    const next = isEmpty ? without(zone) : [...without(zone), { zone, ...amounts }];
    onChange(reorderSplits(next.sort((a, b) => a.zone - b.zone)));
    setEdited(null);
  };
  return (
    <View style={styles.field}>
      <View style={styles.chips}>
        {ZONES.map((zone) => {
          const color = ZONE_COLORS[zone];
          const name = t(`zones.${ZONE_CONFIG[zone].name}`);
          const split = splitOf(zone);
          const minutes = split?.duration_minutes ?? 0;
          const kilometres = split?.distance_km ?? 0;
          const isFilled = minutes > 0 || kilometres > 0;
          return (
            <Pressable
              key={zone}
              role="button"
              aria-label={`${t('zones.zone')} ${zone} - ${name}`}
              accessibilityHint={t(isFilled ? 'zones.tapToEdit' : 'zones.tapToAdd')}
              onPress={() => open(zone)}
              onLongPress={isFilled ? () => remove(zone) : undefined}
              testID={`wizard-zone-${zone}`}
              style={[
                styles.chip,
                isFilled && { borderColor: color, backgroundColor: `${color}20` },
              ]}
            >
              <Text style={[styles.number, { backgroundColor: color }]}>{zone}</Text>
              <View style={styles.amounts}>
                {minutes > 0 && <Text style={styles.amount}>{formatDurationClock(minutes)}</Text>}
                {kilometres > 0 && <Text style={styles.amount}>{formatNumber(kilometres, 1)}</Text>}
                {!isFilled && <Text style={styles.plus}>+</Text>}
              </View>
              <Text numberOfLines={1} adjustsFontSizeToFit style={styles.name}>
                {name}
              </Text>
            </Pressable>
          );
        })}
      </View>
      {(totalDistance > 0 || totalDuration > 0) && (
        <ZoneSummary {...{ splits, totalDistance, totalDuration, showDistance, showDuration }} />
      )}
      {edited && (
        <ZoneEntryModal
          zone={edited}
          split={splitOf(edited)}
          remainingDistance={totalDistance - getZoneSplitTotal(splits, 'distance')}
          remainingDuration={totalDuration - getZoneSplitTotal(splits, 'duration')}
          showDistance={showDistance}
          showDuration={showDuration}
          onSave={(amounts) => save(edited, amounts)}
          onClose={() => setEdited(null)}
        />
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    field: { gap: spacing.sm },
    chips: { flexDirection: 'row', gap: spacing.xs },
    chip: {
      flex: 1,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.surface,
      overflow: 'hidden',
    },
    number: {
      ...typography.caption,
      textAlign: 'center',
      fontWeight: typography.weights.bold,
      color: colors.textDark,
    },
    amounts: { alignItems: 'center', justifyContent: 'center', minHeight: 44 },
    amount: { ...typography.small, fontWeight: typography.weights.semibold, color: colors.text },
    plus: { fontSize: 22, color: colors.textSecondary },
    name: {
      fontSize: typography.sizes.xs,
      paddingBottom: spacing.xs,
      textAlign: 'center',
      color: colors.textSecondary,
    },
  }),
);
