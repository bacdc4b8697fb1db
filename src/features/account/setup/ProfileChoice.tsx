import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { ActionButton } from '@/ui/components/ActionButton';
import { Pressable } from '@/ui/components/Pressable';
import { PlusIcon, SearchIcon } from '@/ui/icons/actionIcons';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import type { IconProps } from '@/ui/icons/IconFrame';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { SetupPage } from './SetupPage';
import type { useDiscoveredProfiles } from './useDiscoveredProfiles';

type Props = ReturnType<typeof useDiscoveredProfiles> & {
  onFind: () => void;
  onCreate: () => void;
};

export function ProfileChoice({ profiles, state, ask, onFind, onCreate }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <SetupPage
      icon={<AthletesIcon size={40} color={colors.textAccent} />}
      title={t('setupWizard.createAthlete.title')}
      description={t('setupWizard.createAthlete.subtitle')}
    >
      {profiles.length > 0 && (
        <Choice
          isHighlighted
          Icon={SearchIcon}
          title={t('setupWizard.createAthlete.findExisting')}
          description={t('setupWizard.createAthlete.findExistingDesc', { count: profiles.length })}
          onPress={onFind}
        />
      )}
      <Choice
        Icon={PlusIcon}
        title={t('setupWizard.createAthlete.createNew')}
        description={t('setupWizard.createAthlete.createNewDesc')}
        onPress={onCreate}
      />
      <View {...spokenStatus} style={styles.state}>
        {state === 'asking' && (
          <>
            <ActivityIndicator size="small" color={colors.textAccent} />
            <Text style={styles.detail}>{t('common.loading')}</Text>
          </>
        )}
        {state === 'failed' && (
          <>
            <Text style={styles.detail}>{t('setupWizard.discoveryFailed')}</Text>
            <ActionButton look="quiet" label={t('common.retry')} onPress={ask} />
          </>
        )}
      </View>
    </SetupPage>
  );
}

interface ChoiceProps {
  Icon: (props: IconProps) => React.ReactNode;
  title: string;
  description: string;
  isHighlighted?: boolean;
  onPress: () => void;
}

function Choice({ Icon, title, description, isHighlighted = false, onPress }: ChoiceProps) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable
      role="button"
      onPress={onPress}
      style={[styles.choice, isHighlighted && styles.highlighted]}
    >
      <Icon size={28} color={colors.textAccent} />
      <View style={styles.words}>
        <Text style={styles.title}>{title}</Text>
        <Text style={styles.detail}>{description}</Text>
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    choice: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      minHeight: 72,
      padding: spacing.md,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    highlighted: { borderColor: colors.textAccent },
    words: { flex: 1, gap: 2 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { ...typography.caption, color: colors.textSecondary },
    // Holds its place, so that the choices don't move under a finger.
    state: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.sm,
      minHeight: 52,
    },
  }),
);
