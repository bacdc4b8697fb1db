import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { isZone, ZONE_COLORS, ZONES } from '@/features/trainingload/model/heartRateZones';
import { CardStrip } from '@/ui/components/CardStrip';
import { NumberField } from '@/ui/components/NumberField';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { CloseIcon } from '@/ui/icons/actionIcons';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { ZoneSplit, ZoneSplitMode } from '../../model/diaryActivity';

interface Props {
  /** From 1. */
  row: number;
  split: ZoneSplit;
  showDistance: boolean;
  showDuration: boolean;
  /** With the unit of an amount that was typed. */
  onChange: (split: ZoneSplit, mode?: ZoneSplitMode) => void;
  onRemove: () => void;
}

export function ZoneSplitRow(props: Props) {
  const { row, split, showDistance, showDuration, onChange, onRemove } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const zoneName = t('zones.zoneLabel', { zone: split.zone });
  const color = isZone(split.zone) ? ZONE_COLORS[split.zone] : colors.border;
  return (
    <View style={styles.row}>
      <CardStrip color={color} />
      <View style={styles.zones}>
        {ZONES.map((zone) => {
          const isChosen = zone === split.zone;
          return (
            <Pressable
              key={zone}
              {...spokenChoice(isChosen)}
              aria-label={t('zones.zoneLabel', { zone })}
              onPress={() => {
                haptics.light();
                onChange({ ...split, zone });
              }}
              style={styles.reach}
            >
              <View style={[styles.disc, isChosen && { backgroundColor: color }]}>
                <Text style={[styles.digit, isChosen && styles.chosenDigit]}>{zone}</Text>
              </View>
            </Pressable>
          );
        })}
        <Pressable
          role="button"
          aria-label={`${t('common.remove')}, ${zoneName}`}
          onPress={() => {
            haptics.light();
            onRemove();
          }}
          style={styles.reach}
        >
          <CloseIcon size={18} color={colors.error} />
        </Pressable>
      </View>
      <View style={styles.amounts}>
        {showDuration && (
          <NumberField
            compact
            hidesLabel
            label={`${zoneName}, ${t('diary.duration')}`}
            unit={t('diary.minutesShort')}
            value={split.duration_minutes}
            onChange={(minutes) => onChange({ ...split, duration_minutes: minutes }, 'duration')}
            testID={`zone-minutes-${row}`}
            style={styles.amount}
          />
        )}
        {showDistance && (
          <NumberField
            compact
            hidesLabel
            label={`${zoneName}, ${t('diary.distance')}`}
            unit="km"
            value={split.distance_km}
            onChange={(kilometres) => onChange({ ...split, distance_km: kilometres }, 'distance')}
            testID={`zone-km-${row}`}
            style={styles.amount}
          />
        )}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      gap: spacing.xs,
      padding: spacing.xs,
      paddingLeft: 12,
      overflow: 'hidden',
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
    },
    zones: { flexDirection: 'row' },
    reach: { flex: 1, alignItems: 'center', justifyContent: 'center', minHeight: 44 },
    disc: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 34,
      height: 34,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    digit: { ...typography.caption, color: colors.text },
    chosenDigit: { fontWeight: typography.weights.bold, color: colors.textDark },
    amounts: { flexDirection: 'row', gap: spacing.md },
    amount: { flex: 1 },
  }),
);
