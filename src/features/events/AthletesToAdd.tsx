import { useDeferredValue, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { AthleteSearch } from './AthleteSearch';
import { ChoiceOfAthlete } from './ChoiceOfAthlete';
import { type AthleteQuery, findAthletes } from './findAthletes';

interface Props {
  /** In the order in which they are offered. */
  athletes: readonly Athlete[];
  /** Ids of those who have been added. */
  added: ReadonlySet<string>;
  onAdd: (athleteId: string) => void;
  /** What is said once all are added; else that they are on the start list. */
  allAddedText?: string;
}

/** A whole squad is added with a tap each. */
export function AthletesToAdd({ athletes, added, onAdd, allAddedText }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [query, setQuery] = useState<AthleteQuery>({ search: '', teamId: null });
  const athleteTeams = useStore((state) => state.athleteTeams);
  const offered = useMemo(() => {
    const free = athletes.filter(({ id }) => !added.has(id));
    return findAthletes(free, athleteTeams, query);
  }, [athletes, added, athleteTeams, query]);
  // The next one moves below the finger.
  useCoverLastPress(offered.length);
  const add = (athleteId: string) => {
    onAdd(athleteId);
    // Nobody else has this name: the next one is looked for among all.
    if (query.search && offered.length === 1) setQuery({ ...query, search: '' });
  };
  // Of hundreds, those in sight are there first.
  const shown = useDeferredValue(offered, offered.slice(0, 15));
  return (
    <View style={styles.column}>
      <AthleteSearch athletes={offered} query={query} onChange={setQuery} />
      {shown.map((athlete) => (
        <ChoiceOfAthlete
          key={athlete.id}
          role="button"
          aria-label={`${t('common.add')} ${athleteName(athlete)}`}
          onPress={() => add(athlete.id)}
        >
          <AthleteAvatar athlete={athlete} size={40} />
          <Text numberOfLines={2} style={styles.name}>
            {athleteName(athlete) || t('common.unknown')}
          </Text>
          <PlusIcon size={20} color={colors.textAccent} />
        </ChoiceOfAthlete>
      ))}
      {offered.length === 0 && (
        <Text style={styles.none}>
          {query.search || query.teamId
            ? t('events.noAthletesMatch')
            : (allAddedText ?? t('events.allAthletesAssigned'))}
        </Text>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.sm },
    name: { flex: 1, ...typography.body, color: colors.text },
    none: { padding: spacing.md, textAlign: 'center', color: colors.textSecondary },
  }),
);
