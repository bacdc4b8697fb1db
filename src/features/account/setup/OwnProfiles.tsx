import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { InitialAvatar } from '@/features/sharing/components/InitialAvatar';
import { apiClient } from '@/server/apiClient';
import { syncManager } from '@/server/syncManager';
import { tellFailure } from '@/shared/dialogs';
import { Pressable } from '@/ui/components/Pressable';
import { orTell } from '@/ui/orTell';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { SetupPage } from './SetupPage';
import type { SetupStepProps } from './setupSteps';
import type { OfferedProfile } from './useDiscoveredProfiles';

interface Props extends SetupStepProps {
  profiles: OfferedProfile[];
  onBack: () => void;
}

/** Profiles that coaches keep of the user, who can ask to be connected with one or accept an invitation. */
export function OwnProfiles({ profiles, onBack, isBusy, setIsBusy, onComplete }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();

  const connect = async ({ id, invitation }: OfferedProfile) => {
    if (!useStore.getState().isOnline) return tellFailure(t('common.offlineCannotPerformAction'));
    setIsBusy(true);
    await orTell('[CreateAthleteStep] Failed to request connection:', 'common.error', async () => {
      const { addAthleteConnection } = useStore.getState();
      if (invitation) {
        await apiClient.acceptAthleteConnection(invitation.id);
        addAthleteConnection({ ...invitation, status: 'accepted' });
        // It brings the athlete.
        void syncManager.forceSync();
      } else {
        // The home screen says that it is on its way.
        addAthleteConnection((await apiClient.requestAthleteConnection(id)).data);
      }
      onComplete();
    });
    setIsBusy(false);
  };
  return (
    <SetupPage title={t('setupWizard.createAthlete.findExisting')} onBack={onBack}>
      {profiles.length === 0 && (
        <Text style={styles.detail}>{t('setupWizard.createAthlete.noProfilesFound')}</Text>
      )}
      {profiles.map((profile) => (
        <Pressable
          key={profile.id}
          role="button"
          disabled={isBusy}
          onPress={() => connect(profile)}
          style={styles.profile}
        >
          <InitialAvatar name={profile.firstname ?? ''} />
          <View style={styles.words}>
            <Text style={styles.name}>{profile.full_name}</Text>
            <Text style={styles.detail}>
              {t('common.labelled', {
                label: t('myConnections.coach'),
                value: profile.coach_name || t('common.unknown'),
              })}
            </Text>
          </View>
          {isBusy ? (
            <ActivityIndicator size="small" color={colors.textAccent} />
          ) : (
            <Text style={styles.action}>
              {t(profile.invitation ? 'common.accept' : 'myConnections.requestConnection')}
            </Text>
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
