import IconUserPlus from '@tabler/icons-react-native/IconUserPlus';
import { useDeferredValue, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import { isGuest } from '@/features/athletes/model/guests';
import { type AthleteSortOrder, compareRosterEntries } from '@/features/athletes/model/rosterOrder';
import { ActionButton } from '@/ui/components/ActionButton';
import { CheckMark } from '@/ui/components/CheckMark';
import { FormModal } from '@/ui/components/FormModal';
import { haptics } from '@/ui/haptics';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { AthleteOrderChips } from '../AthleteOrderChips';
import { AthleteSearch } from '../AthleteSearch';
import { ChoiceOfAthlete } from '../ChoiceOfAthlete';
import { BibBadge } from '../detail/EntryFacts';
import { type AthleteQuery, findAthletes } from '../findAthletes';
import type { ZeroingGroup } from '../model/zeroingBoard';
import { mayEditEvent } from '../useEventAccess';
import { assignAthletes } from './boardCommands';
import { useBoardAthletes } from './useBoardAthletes';
import type { ZeroingTile } from './zeroingTiles';

interface Props {
  board: ZeroingGroup;
  tile: ZeroingTile;
  onClose: () => void;
}

/** Who shoots on one target in one wave; there only while it is open. */
export function AthleteAssignmentModal({ board, tile, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { row, column } = tile;
  const { athletes, bibs } = useBoardAthletes(board.event_id);
  const athleteTeams = useStore((state) => state.athleteTeams);
  const [query, setQuery] = useState<AthleteQuery>({ search: '', teamId: null });
  const [order, setOrder] = useState<AthleteSortOrder>('bib');
  const { fields, change, ...form } = useRecordForm({
    collection: 'zeroingGroups',
    id: board.id,
    fieldsOf: () => ({ ids: tile.athletes.map(({ id }) => id) }),
    // The board itself stays as it is.
    valuesOf: () => ({}),
    canEdit: () => mayEditEvent(board.event_id),
    save: (_, { ids }, before) =>
      assignAthletes({
        eventId: board.event_id,
        boardId: board.id,
        place: { row, column },
        before: before?.ids ?? [],
        ids,
      }),
    goneText: t('zeroing.saveFailed'),
    onClose,
  });
  const found = useMemo(() => {
    const entryOf = ({ id, firstname, lastname }: (typeof athletes)[number]) => ({
      bib: bibs.get(id),
      firstname,
      lastname,
    });
    return findAthletes(athletes, athleteTeams, query).sort(
      (one, other) =>
        Number(isGuest(one)) - Number(isGuest(other)) ||
        compareRosterEntries(entryOf(one), entryOf(other), order),
    );
  }, [athletes, athleteTeams, bibs, query, order]);
  // Of hundreds, those in sight are there first.
  const shown = useDeferredValue(found, found.slice(0, 15));
  const toggle = (id: string) => {
    haptics.light();
    const { ids } = fields;
    change({ ids: ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id] });
  };
  return (
    <FormModal
      visible
      title={t('zeroing.assignAthletes')}
      icon={<IconUserPlus color={colors.textAccent} />}
      {...form.modal}
      footer={
        <ActionButton
          look="plain"
          label={t('zeroing.clearSelection')}
          disabled={fields.ids.length === 0}
          onPress={() => change({ ids: [] })}
        />
      }
    >
      <View style={styles.column}>
        <View>
          {board.rows > 1 && <Text style={styles.quiet}>{`${t('zeroing.wave')} ${row + 1}`}</Text>}
          <Text style={styles.place}>{t('zeroing.cellLabel', { column: column + 1 })}</Text>
        </View>
        <AthleteSearch athletes={athletes} query={query} onChange={setQuery} />
        {athletes.length > 1 && <AthleteOrderChips order={order} onOrder={setOrder} />}
        <Text style={styles.quiet}>{t('zeroing.selectedCount', { count: fields.ids.length })}</Text>
        {shown.map((athlete) => {
          const isSelected = fields.ids.includes(athlete.id);
          return (
            <ChoiceOfAthlete
              key={athlete.id}
              role="checkbox"
              aria-checked={isSelected}
              onPress={() => toggle(athlete.id)}
            >
              <CheckMark isOn={isSelected} />
              <BibBadge bib={bibs.get(athlete.id)} />
              <View style={styles.texts}>
                <Text numberOfLines={2} style={styles.name}>
                  {athleteName(athlete) || t('common.unknown')}
                </Text>
                {isGuest(athlete) && <Text style={styles.quiet}>{t('athletes.guest')}</Text>}
              </View>
            </ChoiceOfAthlete>
          );
        })}
        {found.length === 0 && (
          <Text style={styles.none}>
            {t(query.search || query.teamId ? 'events.noAthletesMatch' : 'zeroing.noAthletes')}
          </Text>
        )}
      </View>
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.sm },
    place: { ...typography.h3, color: colors.text },
    quiet: { ...typography.caption, color: colors.textSecondary },
    texts: { flex: 1 },
    name: { ...typography.body, color: colors.text },
    none: { padding: spacing.md, textAlign: 'center', color: colors.textSecondary },
  }),
);
