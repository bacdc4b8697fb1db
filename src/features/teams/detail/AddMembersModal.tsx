import IconUserPlus from '@tabler/icons-react-native/IconUserPlus';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { sortedRoster } from '@/features/athletes/model/roster';
import { AthletesToAdd } from '@/features/events/AthletesToAdd';
import { FormModal } from '@/ui/components/FormModal';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { addMember } from '../commands';
import { isForTeams, memberIds } from '../members';

/** Stays open, so that a whole team is put together with a tap each. */
export function AddMembersModal({ teamId, onClose }: { teamId: string; onClose: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const athletes = useStore((state) => state.athletes);
  const athleteTeams = useStore((state) => state.athleteTeams);
  const userId = useStore((state) => state.user?.id);
  const offered = useMemo(
    () => sortedRoster(athletes.filter((athlete) => isForTeams(athlete, userId))),
    [athletes, userId],
  );
  const added = useMemo(() => memberIds(athleteTeams, teamId), [athleteTeams, teamId]);
  return (
    <FormModal
      visible
      title={t('teams.selectAthletes')}
      icon={<IconUserPlus color={colors.textAccent} />}
      saveLabel={t('common.done')}
      onSave={onClose}
      onClose={onClose}
    >
      <Text style={styles.hint}>{t('teams.tapToAdd')}</Text>
      <AthletesToAdd
        athletes={offered}
        added={added}
        onAdd={(athleteId) => void addMember(teamId, athleteId)}
      />
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    hint: { ...typography.caption, marginBottom: spacing.md, color: colors.textSecondary },
  }),
);
