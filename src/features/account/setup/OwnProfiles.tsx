import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { InitialAvatar } from '@/features/sharing/components/InitialAvatar';
import type { DiscoveredAthlete } from '@/features/sharing/model/athleteConnection';
import { apiClient } from '@/server/apiClient';
import { tellFailure } from '@/shared/dialogs';
import { Pressable } from '@/ui/components/Pressable';
import { orTell } from '@/ui/orTell';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { SetupPage } from './SetupPage';
import type { SetupStepProps } from './setupSteps';

interface Props extends SetupStepProps {
  profiles: DiscoveredAthlete[];
  onBack: () => void;
}

/** Profiles that coaches keep of the user, who can ask to be connected with one. */
export function OwnProfiles({ profiles, onBack, isBusy, setIsBusy, onComplete }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();

  const request = async (athleteId: string) => {
    if (!useStore.getState().isOnline) return tellFailure(t('common.offlineCannotPerformAction'));
    setIsBusy(true);
    await orTell('[CreateAthleteStep] Failed to request connection:', 'common.error', async () => {
      const { data } = await apiClient.requestAthleteConnection(athleteId);
      // The home screen says that it is on its way.
      useStore.getState().addAthleteConnection(data);
      onComplete();
    });
    setIsBusy(false);
  };
  return (
    <SetupPage title={t('setupWizard.createAthlete.findExisting')} onBack={onBack}>
      {profiles.length === 0 && (
        <Text style={styles.detail}>{t('setupWizard.createAthlete.noProfilesFound')}</Text>
      )}
      {profiles.map(({ id, firstname, full_name, coach_name }) => (
        <Pressable
          key={id}
          role="button"
          disabled={isBusy}
          onPress={() => request(id)}
          style={styles.profile}
        >
          <InitialAvatar name={firstname ?? ''} />
          <View style={styles.words}>
            <Text style={styles.name}>{full_name}</Text>
            <Text style={styles.detail}>
              {t('common.labelled', {
                label: t('myConnections.coach'),
                value: coach_name || t('common.unknown'),
              })}
            </Text>
          </View>
          {isBusy ? (
            <ActivityIndicator size="small" color={colors.textAccent} />
          ) : (
            <Text style={styles.action}>{t('myConnections.requestConnection')}</Text>
          )}
        </Pressable>
      ))}
    </SetupPage>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    profile: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      padding: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    words: { flex: 1, gap: 2 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    action: {
      ...typography.caption,
      maxWidth: 88,
      fontWeight: typography.weights.semibold,
      textAlign: 'right',
      color: colors.textAccent,
    },
  }),
);
