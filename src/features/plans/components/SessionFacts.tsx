import IconClock from '@tabler/icons-react-native/IconClock';
import IconMapPin from '@tabler/icons-react-native/IconMapPin';
import IconTarget from '@tabler/icons-react-native/IconTarget';
import type { TFunction } from 'i18next';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatNumber } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { plannedEffortKey } from '../model/intensityLevel';
import { plannedTargetCount } from '../model/plannedTargetCount';
import type { PlannedSession } from '../model/trainingPlan';
import { IntensityChip } from './IntensityChip';

interface Props {
  session: PlannedSession;
  /** Further facts, at the end of the line. */
  children?: ReactNode;
}

/** How hard, how long and how far, in one line; nothing for what is left open. */
export function SessionFacts({ session, children }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { intensity } = session;
  const facts = factsOf(t, session);
  if (!intensity && facts.length === 0 && !children) return null;
  return (
    <View style={styles.facts}>
      <IntensityChip compact rpe={intensity} />
      {facts.map(({ Icon, text }) => (
        <View key={text} style={styles.fact}>
          <Icon size={14} color={colors.textSecondary} />
          <Text style={styles.text}>{text}</Text>
        </View>
      ))}
      {children}
    </View>
  );
}

function factsOf(t: TFunction, session: PlannedSession) {
  const { duration_minutes, distance_km } = session;
  return [
    {
      Icon: IconClock,
      text: duration_minutes && `${duration_minutes} ${t('trainingPlans.sessionDetail.minutes')}`,
    },
    { Icon: IconMapPin, text: distance_km && `${formatNumber(distance_km)} km` },
    { Icon: IconTarget, text: plannedTargetCount(session) },
  ].filter(({ text }) => text);
}

/** The same for those who can't see the line. */
export function factsInWords(t: TFunction, session: PlannedSession): string[] {
  const { intensity } = session;
  const effort = intensity ? [t(plannedEffortKey(intensity))] : [];
  return [...effort, ...factsOf(t, session).map(({ text }) => `${text}`)];
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    facts: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: spacing.sm,
      rowGap: 4,
    },
    fact: { flexDirection: 'row', alignItems: 'center', gap: 4 },
    text: { ...typography.caption, color: colors.textSecondary },
  }),
);
