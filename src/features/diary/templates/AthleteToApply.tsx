/*
 * Lets the user search for an athlete and pick one with a tap. The query is kept here and handed
 * to `AthleteSearch`; each change of it filters and sorts the athletes anew, and the rows are
 * drawn from a deferred copy of that result so that typing stays quick. The choice itself is not
 * kept but goes to `onChoose`.
 */
import { useDeferredValue, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { compareRosterEntries } from '@/features/athletes/model/rosterOrder';
import { AthleteSearch } from '@/features/events/AthleteSearch';
import { ChoiceOfAthlete } from '@/features/events/ChoiceOfAthlete';
import { type AthleteQuery, findAthletes } from '@/features/events/findAthletes';
import { EmptyState } from '@/ui/components/EmptyState';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  athletes: readonly Athlete[];
  onChoose: (athlete: Athlete) => void;
}

export function AthleteToApply({ athletes, onChoose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const athleteTeams = useStore((state) => state.athleteTeams);
  const [query, setQuery] = useState<AthleteQuery>({ search: '', teamId: null });
  // `sort` works in place, so this relies on `findAthletes` returning an array of its own and not
  // the `athletes` it was given. The memo also gives `useDeferredValue` the same array until an
  // input changes; a new one at each render would start a deferred render every time.
  const found = useMemo(
    () =>
      findAthletes(athletes, athleteTeams, query).sort((one, other) =>
        compareRosterEntries(one, other, 'lastname'),
      ),
    [athletes, athleteTeams, query],
  );
  // Of hundreds, those in sight are there first.
  const shown = useDeferredValue(found, found.slice(0, 15));
  // Comes after the hooks, which must run in the same order at every render.
  if (athletes.length === 0) return <EmptyState title={t('diary.templates.noAthletes')} />;
  // With 300 found, the first render draws 15 rows and a deferred one adds the rest. The text for
  // no match looks at `found` and not `shown`, so it does not wait for the deferred rows.
  return (
    <View style={styles.column}>
      <AthleteSearch athletes={athletes} query={query} onChange={setQuery} />
      {shown.map((athlete) => (
        <ChoiceOfAthlete key={athlete.id} role="button" onPress={() => onChoose(athlete)}>
          <AthleteAvatar athlete={athlete} size={40} />
          <Text numberOfLines={2} style={styles.name}>
            {athleteName(athlete) || t('common.unknown')}
          </Text>
        </ChoiceOfAthlete>
      ))}
      {found.length === 0 && <Text style={styles.none}>{t('events.noAthletesMatch')}</Text>}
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
