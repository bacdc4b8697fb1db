import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { ZONE_COLORS, ZONE_CONFIG, type Zone } from '@/features/trainingload/model/heartRateZones';
import { selectOnFocus } from '@/platform/selectOnFocus';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { ZoneForm } from './useZoneForm';
import { BPM_SLIDER_MIN, type LimitedZone, limitOf } from './zoneLimits';

interface Props {
  zone: Zone;
  zones: ZoneForm;
  canEdit: boolean;
}

/** What a zone is called, and from where to where it goes. */
export function ZoneRow({ zone, zones, canEdit }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { settings } = zones.fields;
  const name = t(`zones.${ZONE_CONFIG[zone].name}`);
  const color = ZONE_COLORS[zone];
  const from = zone === 1 ? BPM_SLIDER_MIN : limitOf(settings, (zone - 1) as LimitedZone);
  const range = zone === 5 ? `> ${from}` : `${from} – ${limitOf(settings, zone)}`;
  return (
    <View style={styles.row}>
      <View style={[styles.badge, { backgroundColor: color }]}>
        <Text style={styles.badgeText}>Z{zone}</Text>
      </View>
      <View style={styles.texts}>
        <Text style={styles.name}>{name}</Text>
        <Text style={styles.range}>{`${range} ${t('hrZones.bpm')}`}</Text>
      </View>
      {canEdit && zone !== 5 && <Limit zone={zone} name={name} zones={zones} />}
    </View>
  );
}

function Limit({ zone, name, zones }: { zone: LimitedZone; name: string; zones: ZoneForm }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const { settings, typed } = zones.fields;
  const step = (sign: '−' | '+', by: number) => (
    <Pressable
      role="button"
      aria-label={t('common.labelled', {
        label: name,
        value: t(by > 0 ? 'common.increase' : 'common.decrease'),
      })}
      onPress={() => zones.stepLimit(zone, by)}
      style={styles.step}
    >
      <Text style={styles.sign}>{sign}</Text>
    </Pressable>
  );
  return (
    <View style={styles.limit}>
      {step('−', -1)}
      <TextInput
        aria-label={`${name}, ${t('hrZones.bpm')}`}
        inputMode="numeric"
        maxLength={3}
        {...selectOnFocus()}
        value={typed[zone] ?? String(limitOf(settings, zone))}
        onChangeText={(text) => zones.typeLimit(zone, text)}
        onBlur={zones.endTyping}
        onSubmitEditing={zones.endTyping}
        style={[fieldStyles.input, styles.field]}
      />
      {step('+', 1)}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 44 },
    badge: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 32,
      height: 32,
      borderRadius: borderRadius.full,
    },
    badgeText: {
      ...typography.small,
      fontWeight: typography.weights.bold,
      color: colors.textDark,
    },
    texts: { flex: 1 },
    name: { ...typography.body, color: colors.text },
    range: { ...typography.small, color: colors.textSecondary },
    limit: { flexDirection: 'row', gap: spacing.xs },
    step: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    sign: { ...typography.h3, color: colors.text },
    field: { width: 56, minHeight: 44, paddingHorizontal: 0, textAlign: 'center' },
  }),
);
