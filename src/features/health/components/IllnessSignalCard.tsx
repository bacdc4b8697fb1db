import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { ActionButton } from '@/ui/components/ActionButton';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { useToday } from '@/ui/hooks/useToday';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { storeAvailability } from '../availability/commands';
import { currentAvailabilityIn } from '../model/availability';
import { detectIllnessSignal } from '../model/illnessSignal';
import { useVisibleHealth } from '../visible/useVisibleHealth';

/** Says that an athlete's body seems to fight something; nothing while it doesn't. */
export function IllnessSignalCard({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const today = useToday();
  const { metrics, hasFullAccess } = useVisibleHealth(athleteId);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the signal looks at the last days
  const { level, reasons } = useMemo(() => detectIllnessSignal(metrics), [metrics, today]);
  // Its signs are values that are never shared.
  if (!hasFullAccess || level === 'none') return null;
  const isLikely = level === 'likely';
  const color = isLikely ? colors.error : colors.warning;
  return (
    <View
      role="alert"
      style={[styles.card, { borderColor: `${color}80`, backgroundColor: `${color}15` }]}
    >
      <View style={styles.row}>
        <WarningIcon size={22} color={color} />
        <Text style={[styles.title, { color: isLikely ? colors.textError : colors.textWarning }]}>
          {t(`health.recovery.illness.${level}`)}
        </Text>
      </View>
      <Text style={styles.text}>{t('health.recovery.illness.body')}</Text>
      <View style={styles.chips}>
        {reasons.map(({ key, ...number }) => (
          <Text key={key} style={styles.chip}>
            {t(`health.recovery.illness.${key}`, number)}
          </Text>
        ))}
      </View>
      <MarkIll athleteId={athleteId} today={today} />
    </View>
  );
}

function MarkIll({ athleteId, today }: { athleteId: string; today: string }) {
  const { t } = useTranslation();
  const { isBusy, run } = useOneAtATime();
  const isIll = useStore(
    (state) =>
      currentAvailabilityIn(state.athleteAvailabilities, athleteId, today)?.state === 'ill',
  );
  const mark = () =>
    run('[IllnessSignalCard] Failed to mark as ill:', 'health.recovery.illness.markFailed', () =>
      storeAvailability({
        athlete_id: athleteId,
        state: 'ill',
        starts_on: today,
        ends_on: null,
        note: null,
      }),
    );
  return (
    <ActionButton
      look={isIll ? 'choice' : 'primary'}
      label={t(isIll ? 'health.recovery.illness.marked' : 'health.recovery.illness.markIll')}
      disabled={isIll}
      isBusy={isBusy}
      onPress={() => void mark()}
    />
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: { gap: 12, padding: spacing.md, borderWidth: 1, borderRadius: borderRadius.lg },
    row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: { ...typography.body, flex: 1, fontWeight: typography.weights.semibold },
    text: { ...typography.caption, color: colors.text },
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    chip: {
      ...typography.caption,
      overflow: 'hidden',
      paddingHorizontal: 10,
      paddingVertical: spacing.xs,
      borderRadius: borderRadius.full,
      color: colors.text,
      backgroundColor: colors.surfaceLight,
    },
  }),
);
