import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { appStore } from '@/data/store/appStore';
import { ConflictResolutionModal } from '@/features/account/components/ConflictResolutionModal';
import type { SyncConflict, SyncReason } from '@/shared/syncConflict';
import {
  makeAthlete,
  makeDailySleep,
  makeDiaryEntry,
  makeEquipment,
  makeEvent,
  makeShootingSession,
  makeShot,
  makeTeam,
  makeZeroingCell,
} from '@/testing/factories';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { SampleButton } from './SampleButton';

const others = ['Lukáš Beran', 'Ida Sørensen'].map((name, index) => {
  const [firstname, lastname] = name.split(' ') as [string, string];
  return makeAthlete({ id: `athlete-${index}`, firstname, lastname });
});
const idsOf = (...numbers: number[]) => numbers.map((number) => others[number]!.id);

/** The server has the record as the factory makes it, with the second set of changes. */
function conflict<Row extends { id: string }>(
  type: string,
  make: (changes: Partial<Row>) => Row,
  mine: Partial<Row> & object,
  theirs: Partial<Row> & object = {},
  reason: SyncReason = 'modified_on_server',
): SyncConflict {
  const [local, server] = [{ ...make(mine) }, { ...make(theirs) }];
  return { type, id: local.id, reason, local, server };
}

const shots = [1, 2, 3, 4, 5].map((shot_number) => makeShot({ id: `${shot_number}`, shot_number }));
const session = conflict('shooting_session', makeShootingSession, {
  notes: 'Wind from the left after the second target, corrected by two clicks',
  session_time: '10:20',
});
session.local!.shots = shots;
session.server!.shots = [...shots.slice(1), { ...shots[0], position_x: 95 }];

const all: SyncConflict[] = [
  conflict('athlete', makeAthlete, { weight: 60.8, notes: 'Skis 192 cm' }, { weight: 61 }),
  session,
  conflict('daily_sleep', makeDailySleep, { sleep_hours: 7.5, notes: 'Woke up twice' }),
  conflict('event', makeEvent, { location: 'Nové Město' }, {}, 'event_readonly'),
  conflict('equipment', makeEquipment, { brand: 'Fjellvik', model: 'Sprint 22' }),
  conflict('team', makeTeam, { name: 'Juniors A' }, { color: '#1976D2' }),
  conflict('diary_entry', makeDiaryEntry, { mood: 4, content: 'Legs were heavy' }, { mood: 3 }),
  conflict(
    'zeroing_cell',
    makeZeroingCell,
    { athlete_ids: idsOf(0, 1) },
    { athlete_ids: idsOf(1) },
    'not_known_here' as SyncReason,
  ),
];

export function ConflictSamples() {
  const styles = useStyles();
  const [conflicts, setConflicts] = useState<SyncConflict[]>([]);
  const [isOpen, setIsOpen] = useState(false);
  const [log, setLog] = useState<string[]>([]);

  useEffect(() => {
    const { setAthletes, setEvents } = appStore.getState();
    setAthletes([makeAthlete(), ...others]);
    setEvents([makeEvent()]);
    return () => {
      setAthletes([]);
      setEvents([]);
    };
  }, []);

  const open = (count: number) => {
    setConflicts(all.slice(0, count));
    setIsOpen(true);
  };
  const settle = async (strategy: string, isSettled: (conflict: SyncConflict) => boolean) => {
    await new Promise((resolve) => setTimeout(resolve, 800));
    setConflicts((before) => before.filter((one) => !isSettled(one)));
    setLog((before) => [
      ...before,
      ...conflicts.filter(isSettled).map((one) => `${one.type}: ${strategy}`),
    ]);
  };

  return (
    <View style={styles.samples}>
      {[1, 3, all.length].map((count) => (
        <SampleButton key={count} label={`Conflicts: ${count}`} onPress={() => open(count)} />
      ))}
      <Text style={styles.text}>{log.join('\n')}</Text>
      <ConflictResolutionModal
        visible={isOpen}
        conflicts={conflicts}
        onResolve={(_, strategy, conflict) => settle(strategy, (one) => one === conflict)}
        onResolveAll={(strategy) => settle(strategy, () => true)}
        onClose={() => setIsOpen(false)}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    samples: { gap: spacing.md },
    text: { ...typography.body, color: colors.text },
  }),
);
