import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { ZONE_COLORS, ZONE_CONFIG, type Zone } from '@/features/trainingload/model/heartRateZones';
import { formatNumber } from '@/shared/formatNumber';
import { ActionButton } from '@/ui/components/ActionButton';
import { AppModal } from '@/ui/components/AppModal';
import { ButtonRow } from '@/ui/components/ButtonRow';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { ZoneSplit } from '../../model/diaryActivity';
import { DistanceInput } from '../DistanceInput';
import { DurationWheel } from '../DurationWheel';
import { SmallButton } from '../SmallButton';

type Amounts = Pick<ZoneSplit, 'duration_minutes' | 'distance_km'>;

interface Props {
  zone: Zone;
  split: ZoneSplit | undefined;
  /** What has no zone yet, in kilometres and minutes. */
  remainingDistance: number;
  remainingDuration: number;
  showDistance: boolean;
  showDuration: boolean;
  /** Only with what is above 0: without anything the zone is emptied. */
  onSave: (amounts: Amounts) => void;
  onClose: () => void;
}

const steps = { duration_minutes: [5, 10, 15, 30], distance_km: [0.5, 1, 2, 5] };

/** Takes the time and the distance in one zone. Mounted while it is open. */
export function ZoneEntryModal(props: Props) {
  const { zone, split, showDistance, showDuration, onSave, onClose } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const [amounts, setAmounts] = useState<Amounts>({
    duration_minutes: split?.duration_minutes,
    distance_km: split?.distance_km,
  });
  /** Which of the two the buttons below change. */
  const [active, setActive] = useState<keyof Amounts>(
    showDuration ? 'duration_minutes' : 'distance_km',
  );
  const set = (field: keyof Amounts, value: number | null) =>
    setAmounts({ ...amounts, [field]: value });
  const setActiveTo = (value: number) => set(active, Math.round(value * 10) / 10);

  const filled = Object.entries(amounts).filter(([, amount]) => (amount ?? 0) > 0);
  const save = () => {
    haptics.light();
    onSave(Object.fromEntries(filled));
  };
  const { name, rpeMin, rpeMax } = ZONE_CONFIG[zone];
  const title = `${t('zones.zone')} ${zone} - ${t(`zones.${name}`)}`;
  const isByTime = active === 'duration_minutes';
  const remaining = isByTime ? props.remainingDuration : props.remainingDistance;
  return (
    <AppModal visible placement="center" label={title} onClose={onClose}>
      <View style={[styles.header, { backgroundColor: ZONE_COLORS[zone] }]}>
        <Text role="heading" style={styles.title}>
          {title}
        </Text>
        <Text style={styles.subtitle}>{`RPE ${rpeMin}-${rpeMax}`}</Text>
      </View>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.body}
        contentContainerStyle={styles.fields}
      >
        {showDuration && (
          <View style={styles.field}>
            <Text style={styles.label}>{t('diary.duration')}</Text>
            <DurationWheel
              value={amounts.duration_minutes}
              onChange={(minutes) => {
                setActive('duration_minutes');
                set('duration_minutes', minutes);
              }}
            />
          </View>
        )}
        {showDistance && (
          <DistanceInput
            value={amounts.distance_km}
            onChange={(kilometres) => set('distance_km', kilometres)}
            onFocus={() => setActive('distance_km')}
            autoFocus={!showDuration}
          />
        )}
        <View style={styles.steps}>
          {steps[active].map((step) => (
            <SmallButton
              key={step}
              label={`+${formatNumber(step)}`}
              onPress={() => setActiveTo((amounts[active] ?? 0) + step)}
            />
          ))}
        </View>
        {remaining > 0.1 && (
          <SmallButton
            label={t('zones.setRemaining', {
              value: formatNumber(remaining, 1),
              unit: isByTime ? t('diary.minutesShort') : 'km',
            })}
            onPress={() => setActiveTo(remaining)}
          />
        )}
        <Text style={styles.hint}>{t('zones.dualEntryHint')}</Text>
      </ScrollView>
      <ButtonRow>
        <ActionButton label={t('common.cancel')} look="plain" onPress={onClose} />
        <ActionButton
          label={t(filled.length > 0 ? 'common.save' : 'common.clear')}
          onPress={save}
        />
      </ButtonRow>
    </AppModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { alignItems: 'center', padding: spacing.sm, borderRadius: borderRadius.md },
    title: { ...typography.h3, textAlign: 'center', color: colors.textDark },
    subtitle: { ...typography.caption, color: colors.textDark },
    body: { flexGrow: 0 },
    fields: { gap: spacing.md },
    field: { gap: spacing.xs },
    label: { ...typography.caption, color: colors.textSecondary },
    steps: { flexDirection: 'row', gap: spacing.xs },
    hint: { ...typography.small, textAlign: 'center', color: colors.textSecondary },
  }),
);
