import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { calculateMaxHR, DEFAULT_MAX_HR } from '@/features/trainingload/model/heartRateLimits';
import { selectOnFocus } from '@/platform/selectOnFocus';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { Pressable } from '@/ui/components/Pressable';
import { RadioMark } from '@/ui/components/RadioMark';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { ZoneForm } from './useZoneForm';

/** Where the athlete's maximum comes from. A measured one is neither of the two. */
export function MaxHeartRate({ zones, canEdit }: { zones: ZoneForm; canEdit: boolean }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const { settings, manualMax } = zones.fields;
  const byAge = calculateMaxHR(zones.athlete?.birth_date);
  const isManual = settings.max_hr_source === 'manual';

  const option = (source: 'age' | 'manual', label: string, detail?: string) => {
    const isChosen = settings.max_hr_source === source;
    return (
      <Pressable
        role="radio"
        aria-checked={isChosen}
        aria-label={label}
        disabled={!canEdit}
        onPress={() => zones.chooseSource(source)}
        style={styles.option}
      >
        <RadioMark isChosen={isChosen} />
        <View style={styles.texts}>
          <Text style={styles.label}>{label}</Text>
          {detail && <Text style={styles.detail}>{detail}</Text>}
        </View>
      </Pressable>
    );
  };
  return (
    <>
      <View role="radiogroup" aria-label={t('hrZones.maxHR')} style={styles.options}>
        <View style={[styles.card, settings.max_hr_source === 'age' && styles.chosen]}>
          {option(
            'age',
            t('hrZones.calculateFromAge'),
            byAge
              ? t('hrZones.ageBasedValue', { maxHR: byAge })
              : t('hrZones.noBirthDate', { defaultMaxHR: DEFAULT_MAX_HR }),
          )}
        </View>
        <View style={[styles.card, isManual && styles.chosen]}>
          {option('manual', t('hrZones.manualMaxHR'))}
          <TextInput
            aria-label={`${t('hrZones.maxHR')}, ${t('hrZones.bpm')}`}
            inputMode="numeric"
            maxLength={3}
            placeholder="185"
            placeholderTextColor={colors.textSecondary}
            {...selectOnFocus()}
            readOnly={!isManual || !canEdit}
            value={manualMax}
            onChangeText={zones.typeManualMax}
            style={[fieldStyles.input, styles.field, !isManual && styles.off]}
          />
          <Text style={styles.detail}>{t('hrZones.bpm')}</Text>
        </View>
      </View>
      <Text style={styles.effective}>
        {t('common.labelled', {
          label: t('hrZones.effectiveMaxHR'),
          value: `${zones.maxHR} ${t('hrZones.bpm')}`,
        })}
      </Text>
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    options: { gap: spacing.sm },
    card: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      paddingRight: spacing.md,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.surface,
    },
    chosen: { borderColor: colors.textAccent },
    option: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 60,
      paddingLeft: spacing.md,
      paddingVertical: spacing.sm,
    },
    texts: { flex: 1 },
    label: { ...typography.body, color: colors.text },
    detail: { ...typography.small, color: colors.textSecondary },
    field: { width: 64, minHeight: 44, paddingHorizontal: 0, textAlign: 'center' },
    off: { opacity: 0.5 },
    effective: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
  }),
);
