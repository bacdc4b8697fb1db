import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { type ReactNode, useCallback, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { Athlete } from '@/features/athletes/model/athlete';
import { sortedRoster } from '@/features/athletes/model/roster';
import type { AthletesRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { AddButton } from '@/ui/components/AddButton';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { titleLine } from '@/ui/components/titleLine';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { askToRemoveMember } from '../commands';
import { membersOfTeam } from '../members';
import type { Team } from '../model/team';
import { AddMembersModal } from './AddMembersModal';
import { MemberRow } from './MemberRow';
import { TeamFigures } from './TeamFigures';

interface Props {
  team: Team;
  canEdit: boolean;
  isGoing: boolean;
  /** Deletes the team, or gives a shared one back. */
  endLabel: string;
  onEnd?: () => void;
  /** Between the members and the page's end. */
  children: ReactNode;
}

export function TeamPage({ team, canEdit, isGoing, endLabel, onEnd, children }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { id: teamId } = team;
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const athletes = useSeenState((state) => state.athletes);
  const athleteTeams = useSeenState((state) => state.athleteTeams);
  const members = useMemo(
    () => sortedRoster(membersOfTeam({ athletes, athleteTeams }, teamId)),
    [athletes, athleteTeams, teamId],
  );
  const [isAdding, setIsAdding] = useState(false);
  const { notice, ...refresh } = useRefresh();
  const open = useCallback(
    (athleteId: string) => navigation.navigate('AthleteDetail', { athleteId }),
    [navigation],
  );
  const remove = useCallback(
    (athlete: Athlete) => void askToRemoveMember(teamId, athlete),
    [teamId],
  );
  return (
    <>
      <RefreshFailedNotice {...notice} />
      <RefreshableList
        {...refresh}
        data={members}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <MemberRow athlete={item} onPress={open} onRemove={canEdit ? remove : undefined} />
        )}
        ListHeaderComponent={
          <View style={styles.header}>
            <About team={team} />
            {members.length > 0 && <TeamFigures teamId={teamId} onPressAthlete={open} />}
            <View style={[titleLine.line, styles.titleLine]}>
              <View style={[styles.dot, { backgroundColor: team.color || colors.primary }]} />
              <Text role="heading" aria-level={2} style={[titleLine.title, styles.title]}>
                {t('teams.athletes')}
              </Text>
              {canEdit && <AddButton label={t('common.add')} onPress={() => setIsAdding(true)} />}
            </View>
          </View>
        }
        ListEmptyComponent={<Text style={styles.none}>{t('teams.noAthletes')}</Text>}
        ListFooterComponent={
          <View style={styles.end}>
            {children}
            {onEnd && (
              <ActionButton look="remove" label={endLabel} isBusy={isGoing} onPress={onEnd} />
            )}
          </View>
        }
      />
      {isAdding && canEdit && (
        <AddMembersModal teamId={teamId} onClose={() => setIsAdding(false)} />
      )}
    </>
  );
}

function About({ team: { is_shared, owner_name, description } }: { team: Team }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const isShared = is_shared && owner_name;
  if (!isShared && !description) return null;
  return (
    <View style={styles.about}>
      {isShared && <Text style={styles.owner}>{t('teams.sharedBy', { name: owner_name })}</Text>}
      {description && <Text style={styles.description}>{description}</Text>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { gap: spacing.md, marginBottom: spacing.sm },
    about: { gap: 2 },
    dot: { width: 24, height: 24, borderRadius: borderRadius.full },
    owner: { ...typography.caption, lineHeight: 24, color: colors.textSecondary },
    description: { ...typography.body, lineHeight: 24, color: colors.text },
    titleLine: { minHeight: 44 },
    title: { flex: 1, ...typography.h3, color: colors.text },
    none: {
      padding: spacing.md,
      textAlign: 'center',
      fontStyle: 'italic',
      color: colors.textSecondary,
    },
    end: { gap: spacing.lg, marginTop: spacing.lg },
  }),
);
