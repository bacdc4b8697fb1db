import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { AthleteAvatar } from '@/features/athletes/components/AthleteAvatar';
import { athleteName } from '@/features/athletes/model/athleteName';
import { isFromStartList } from '@/features/athletes/model/guests';
import { compareRosterEntries } from '@/features/athletes/model/rosterOrder';
import { AthleteSearch } from '@/features/events/AthleteSearch';
import { type AthleteQuery, findAthletes } from '@/features/events/findAthletes';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { useGrowingPart } from '@/ui/hooks/useGrowingPart';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  visible: boolean;
  /** Of both sides; who stands on one can't be chosen again. */
  chosenIds: readonly (string | undefined)[];
  onClose: () => void;
  onChoose: (id: string) => void;
}

export function ComparedAthletePicker({ visible, onClose, ...list }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <FormModal
      hideSave
      narrow
      visible={visible}
      onClose={onClose}
      title={t('stats.selectAthlete')}
      icon={<AthletesIcon color={colors.textAccent} />}
    >
      <AthleteList {...list} />
    </FormModal>
  );
}

function AthleteList({ chosenIds, onChoose }: Pick<Props, 'chosenIds' | 'onChoose'>) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const known = useStore((state) => state.athletes);
  const athleteTeams = useStore((state) => state.athleteTeams);
  const [query, setQuery] = useState<AthleteQuery>({ search: '', teamId: null });
  const athletes = useMemo(() => known.filter((athlete) => !isFromStartList(athlete)), [known]);
  const found = useMemo(
    () =>
      findAthletes(athletes, athleteTeams, query).sort((one, other) =>
        compareRosterEntries(one, other, 'lastname'),
      ),
    [athletes, athleteTeams, query],
  );
  const drawn = useGrowingPart(found);
  if (athletes.length === 0) return <Text style={styles.name}>{t('athletes.noAthletes')}</Text>;
  const rows = drawn.map((athlete) => {
    const side = chosenIds.indexOf(athlete.id);
    const isChosen = side >= 0;
    const ground = side === 0 ? colors.textAccent : colors.success;
    return (
      <Pressable
        key={athlete.id}
        role="button"
        disabled={isChosen}
        onPress={() => onChoose(athlete.id)}
        style={[styles.row, isChosen && styles.chosen]}
      >
        <AthleteAvatar athlete={athlete} size={40} />
        <Text numberOfLines={2} style={[styles.name, isChosen && styles.chosenName]}>
          {athleteName(athlete)}
        </Text>
        {isChosen && (
          <View style={[styles.badge, { backgroundColor: ground }]}>
            <Text style={[styles.badgeText, { color: getContrastTextColor(ground) }]}>
              {side + 1}
            </Text>
          </View>
        )}
      </Pressable>
    );
  });
  return (
    <>
      <AthleteSearch athletes={athletes} query={query} onChange={setQuery} />
      {rows}
      {found.length === 0 && <Text style={styles.name}>{t('events.noAthletesMatch')}</Text>}
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 56 },
    chosen: { opacity: 0.5 },
    name: { flex: 1, ...typography.body, color: colors.text },
    chosenName: { color: colors.textSecondary },
    badge: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 24,
      height: 24,
      marginRight: spacing.xs,
      borderRadius: borderRadius.full,
    },
    badgeText: { ...typography.small, fontWeight: typography.weights.bold },
  }),
);
