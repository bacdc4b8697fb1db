import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { SettingsSwitch } from '@/features/account/components/SettingsRow';
import { StatsCard } from '@/ui/components/StatsCard';
import { orTell } from '@/ui/orTell';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { sharePhases } from '../commands';

/** The one thing of her cycle that she can let her coaches see. */
export function PhaseSharingCard({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isShared = useStore((state) => state.getSharePhasesEnabled(athleteId));
  return (
    <StatsCard title={t('cycle.sharing.title')}>
      <View style={styles.row}>
        <SettingsSwitch
          title={t('cycle.sharing.phasesWithCoach')}
          description={t('cycle.sharing.phasesDescription')}
          value={isShared}
          onValueChange={(isOn) =>
            void orTell('[Cycle] Failed to update share setting:', 'common.saveError', () =>
              sharePhases(athleteId, isOn),
            )
          }
        />
      </View>
      <Text style={styles.text}>
        {t(isShared ? 'cycle.sharing.sharedExplanation' : 'cycle.sharing.privateExplanation')}
      </Text>
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // The row has margins of its own.
    row: { marginHorizontal: -spacing.md, marginVertical: -spacing.sm },
    text: { ...typography.caption, color: colors.textSecondary },
  }),
);
