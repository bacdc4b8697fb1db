import IconUserPlus from '@tabler/icons-react-native/IconUserPlus';
import { useDeferredValue, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import { athleteName } from '@/features/athletes/model/athleteName';
import { ActionButton } from '@/ui/components/ActionButton';
import { FilterChips } from '@/ui/components/FilterChips';
import { FormModal } from '@/ui/components/FormModal';
import { SearchBar } from '@/ui/components/SearchBar';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { athletesToAdd, teamsOfAthletes } from './athletesToAdd';
import { addToEvent } from './rosterCommands';

interface Props {
  eventId: string;
  onClose: () => void;
  onAddGuest: () => void;
}

/** Stays open, so that a whole squad is entered with a tap each. */
export function AddAthletesModal({ eventId, onClose, onAddGuest }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [search, setSearch] = useState('');
  const [teamId, setTeamId] = useState<string | null>(null);
  const athletes = useStore((state) => state.athletes);
  const athleteTeams = useStore((state) => state.athleteTeams);
  const allTeams = useStore((state) => state.teams);
  const entries = useStore((state) => rowsBy(state.eventAthletes, 'event_id', eventId));
  const teams = useMemo(
    () => teamsOfAthletes(allTeams, athleteTeams, athletes),
    [allTeams, athleteTeams, athletes],
  );
  const offered = useMemo(
    () => athletesToAdd({ athletes, athleteTeams, entries }, { search, teamId }),
    [athletes, athleteTeams, entries, search, teamId],
  );
  // Of hundreds, those in sight are there first.
  const shown = useDeferredValue(offered, offered.slice(0, 15));
  return (
    <FormModal
      visible
      hideSave
      title={t('events.addAthletes')}
      icon={<IconUserPlus color={colors.textAccent} />}
      onClose={onClose}
    >
      <View style={styles.column}>
        <SearchBar
          value={search}
          onChangeText={setSearch}
          placeholder={t('events.searchAthletes')}
        />
        {teams.length > 0 && (
          <FilterChips
            options={[
              { key: null, label: t('common.all') },
              ...teams.map(({ id, name, color }) => ({
                key: id,
                label: name,
                color: color ?? undefined,
              })),
            ]}
            selectedKey={teamId}
            onSelect={setTeamId}
          />
        )}
        {shown.map((athlete) => (
          <Pressable
            key={athlete.id}
            role="button"
            aria-label={`${t('common.add')} ${athleteName(athlete)}`}
            onPress={() => void addToEvent(eventId, athlete.id)}
            style={({ pressed }) => [styles.row, pressed && styles.pressed]}
          >
            <AthleteAvatar athlete={athlete} size={40} />
            <Text numberOfLines={1} style={styles.name}>
              {athleteName(athlete) || t('common.unknown')}
            </Text>
            <PlusIcon size={20} color={colors.textAccent} />
          </Pressable>
        ))}
        {offered.length === 0 && (
          <Text style={styles.none}>
            {t(search || teamId ? 'events.noAthletesMatch' : 'events.allAthletesAssigned')}
          </Text>
        )}
        <ActionButton look="plain" label={`+ ${t('events.addGuest')}`} onPress={onAddGuest} />
      </View>
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.sm },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingHorizontal: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
    name: { flex: 1, ...typography.body, color: colors.text },
    none: { padding: spacing.md, textAlign: 'center', color: colors.textSecondary },
  }),
);
