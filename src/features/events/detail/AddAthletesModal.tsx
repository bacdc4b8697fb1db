import IconUserPlus from '@tabler/icons-react-native/IconUserPlus';
import { useDeferredValue, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import { athleteName } from '@/features/athletes/model/athleteName';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { AthleteSearch } from '../AthleteSearch';
import { ChoiceOfAthlete } from '../ChoiceOfAthlete';
import type { AthleteQuery } from '../findAthletes';
import { athletesToAdd } from './athletesToAdd';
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
  const [query, setQuery] = useState<AthleteQuery>({ search: '', teamId: null });
  const athletes = useStore((state) => state.athletes);
  const athleteTeams = useStore((state) => state.athleteTeams);
  const entries = useStore((state) => rowsBy(state.eventAthletes, 'event_id', eventId));
  const regular = useMemo(() => athletes.filter(({ is_guest }) => !is_guest), [athletes]);
  const offered = useMemo(
    () => athletesToAdd({ athletes, athleteTeams, entries }, query),
    [athletes, athleteTeams, entries, query],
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
        <AthleteSearch athletes={regular} query={query} onChange={setQuery} />
        {shown.map((athlete) => (
          <ChoiceOfAthlete
            key={athlete.id}
            role="button"
            aria-label={`${t('common.add')} ${athleteName(athlete)}`}
            onPress={() => void addToEvent(eventId, athlete.id)}
          >
            <AthleteAvatar athlete={athlete} size={40} />
            <Text numberOfLines={1} style={styles.name}>
              {athleteName(athlete) || t('common.unknown')}
            </Text>
            <PlusIcon size={20} color={colors.textAccent} />
          </ChoiceOfAthlete>
        ))}
        {offered.length === 0 && (
          <Text style={styles.none}>
            {t(
              query.search || query.teamId
                ? 'events.noAthletesMatch'
                : 'events.allAthletesAssigned',
            )}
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
    name: { flex: 1, ...typography.body, color: colors.text },
    none: { padding: spacing.md, textAlign: 'center', color: colors.textSecondary },
  }),
);
