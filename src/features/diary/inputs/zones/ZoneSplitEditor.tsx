import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ZONE_PRESETS, type ZonePreset } from '@/features/trainingload/model/heartRateZones';
import {
  applyPreset,
  calculateIntensityFromZones,
  reorderSplits,
} from '@/features/trainingload/model/zoneSplits';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { ActivityType, ZoneSplit, ZoneSplitMode } from '../../model/diaryActivity';
import { IntensitySlider } from '../IntensitySlider';
import { SmallButton } from '../SmallButton';
import { IntensityModeChoice } from './IntensityModeChoice';
import { ZoneRpeVisual } from './ZoneRpeVisual';
import { ZoneSplitRow } from './ZoneSplitRow';
import { ZoneSummary } from './ZoneSummary';

interface Props {
  splits: readonly ZoneSplit[];
  /** Of the activity, in kilometres and minutes. */
  totalDistance?: number;
  totalDuration?: number;
  showDistance?: boolean;
  showDuration?: boolean;
  /** Every change of the list, with the effort that follows from it. */
  onChange: (splits: ZoneSplit[], intensity: number | null) => void;
  /** Nobody rests or shoots in zones: there is nothing to show then. */
  activityType?: ActivityType;
  intensity?: number | null;
  onIntensityChange?: (intensity: number | null) => void;
}

/** How hard an activity was: in one number, or as time and distance in the zones. */
export function ZoneSplitEditor(props: Props) {
  const { splits, onChange, intensity, onIntensityChange } = props;
  const { totalDistance = 0, totalDuration = 0, showDistance = true, showDuration = true } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [hasZones, setHasZones] = useState(splits.length > 0);
  // A press weighs the zones by what the activity is measured in, a typed amount by its own unit.
  const mainMode = showDuration ? 'duration' : 'distance';
  const report = (next: ZoneSplit[], mode: ZoneSplitMode = mainMode) =>
    onChange(next, calculateIntensityFromZones(next, mode));

  const choose = (withZones: boolean) => {
    setHasZones(withZones);
    if (!withZones) onChange([], null);
  };
  const apply = (preset: ZonePreset) =>
    totalDuration > 0
      ? report(applyPreset(preset, totalDuration, 'duration'), 'duration')
      : report(applyPreset(preset, totalDistance, 'distance'), 'distance');
  const add = () => {
    haptics.light();
    const amounts = { ...(showDuration && zeroMinutes), ...(showDistance && zeroKilometres) };
    report([...splits, { zone: 2, sort_order: splits.length, ...amounts }]);
  };
  const replace = (index: number, split: ZoneSplit, mode?: ZoneSplitMode) =>
    report(
      splits.map((other, place) => (place === index ? split : other)),
      mode,
    );
  const remove = (index: number) =>
    report(reorderSplits(splits.filter((_, place) => place !== index)));
  if (props.activityType === 'rest' || props.activityType === 'shooting') return null;
  const hasTotal = (showDuration && totalDuration > 0) || (showDistance && totalDistance > 0);

  return (
    <View style={styles.editor}>
      <IntensityModeChoice hasZones={hasZones} onChange={choose} />
      {!hasZones && onIntensityChange && (
        <IntensitySlider value={intensity} onChange={onIntensityChange} />
      )}
      {hasZones && (
        <>
          <ZoneRpeVisual />
          {hasTotal && (
            <>
              <Text style={styles.caption}>{t('zones.presets.title')}</Text>
              <View style={styles.presets}>
                {ZONE_PRESETS.map((preset) => (
                  <SmallButton
                    key={preset.key}
                    label={t(`zones.presets.${preset.key}`)}
                    onPress={() => apply(preset)}
                  />
                ))}
              </View>
            </>
          )}
          <Text style={styles.caption}>{t('zones.segments')}</Text>
          {splits.map((split, index) => (
            <ZoneSplitRow
              // Rows have no ids, and their order changes only when one goes.
              key={index}
              row={index + 1}
              split={split}
              showDistance={showDistance}
              showDuration={showDuration}
              onChange={(changed, mode) => replace(index, changed, mode)}
              onRemove={() => remove(index)}
            />
          ))}
          <Pressable role="button" onPress={add} style={styles.add}>
            <PlusIcon size={16} color={colors.textAccent} />
            <Text style={styles.addText}>{t('zones.addSegment')}</Text>
          </Pressable>
          <ZoneSummary
            {...{ splits, totalDistance, totalDuration, showDistance, showDuration }}
            showLabels
          />
        </>
      )}
    </View>
  );
}

const zeroMinutes = { duration_minutes: 0 };
const zeroKilometres = { distance_km: 0 };

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    editor: { gap: spacing.sm },
    caption: { ...typography.label, color: colors.textSecondary },
    presets: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
    add: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.sm,
      minHeight: 44,
      borderWidth: 1,
      borderStyle: 'dashed',
      borderRadius: borderRadius.md,
      borderColor: colors.textAccent,
    },
    addText: { ...typography.caption, color: colors.textAccent },
  }),
);
