import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { DispersionPanel } from '@/features/shooting/components/DispersionPanel';
import { DryFireBoard } from '@/features/shooting/components/DryFireBoard';
import { PendingChangesWarningBanner } from '@/features/shooting/components/PendingChangesWarningBanner';
import { SessionEditModal } from '@/features/shooting/components/SessionEditModal';
import { WeatherInput } from '@/features/shooting/components/WeatherInput';
import { ZeroingLanesPanel } from '@/features/shooting/components/ZeroingLanesPanel';
import { type Board, toggleSlot } from '@/features/shooting/model/dryFireBoard';
import type { Shot } from '@/features/shooting/model/shot';
import type { WeatherValue } from '@/features/shooting/model/weather';
import { DraggablePanel } from '@/features/shooting/recorder/DraggablePanel';
import { defaultDisplaySettings } from '@/features/shooting/recorder/displaySettings';
import {
  blankTarget,
  isSameTarget,
  type TargetKey,
} from '@/features/shooting/recorder/engine/recorderTarget';
import { DisplaySettingsModal } from '@/features/shooting/recorder/settings/DisplaySettingsModal';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing } from '@/ui/theme/tokens';
import { SampleButton } from './SampleButton';

const shotsAt = (...places: [number, number][]): Shot[] =>
  places.map(([position_x, position_y], index) => ({
    id: String(index),
    shooting_session_id: 'sample',
    target_number: 1,
    shot_number: index + 1,
    position_x,
    position_y,
  }));
const low = shotsAt([58, 62], [60, 66], [61, 61], [57, 64], [62, 63], [15, 20]);
const centred = shotsAt([50, 51], [49, 50], [51, 49]);

const record = { is_dirty: false, synced_at: null };
const athletes = ['Anna Berg', 'Karl Ek', 'Lucie Malá', 'Ida Norén'].map((name, index) => {
  const [firstname, lastname] = name.split(' ') as [string, string];
  return { ...record, id: String(index), user_id: '', firstname, lastname };
});
const groups = [
  { ...record, id: 'a', event_id: 'e', name: 'Bahn 1-5', rows: 2, columns: 5 },
  { ...record, id: 'b', event_id: 'e', name: ' ', rows: 10, columns: 10 },
];
const cells = [
  { column: 0, athlete_ids: ['0'] },
  { column: 1, athlete_ids: ['1'] },
  { column: 3, athlete_ids: ['2', '3'] },
  { column: 4, athlete_ids: ['3'] },
].map((cell) => ({ ...record, ...cell, id: String(cell.column), row: 0, zeroing_group_id: 'a' }));
const entries = [
  { ...record, id: 'entry', event_id: 'e', athlete_id: '1', bib_number: '127' },
] as never[];

const targets = Array.from({ length: 300 }, (_, index) => ({
  ...blankTarget(`session-${index}`, { type: index % 3 === 0 ? 'race' : 'training' }),
  shots: index % 2 === 0 ? centred : low,
}));

/** What the shooting recorder lays around and over its target. */
export function RecorderPanelSamples() {
  const styles = useStyles();
  const [hits, setHits] = useState<Board>([true, false, true, true, false]);
  const [weather, setWeather] = useState<WeatherValue>({ temperature: -7, conditions: 'snow' });
  const [time, setTime] = useState('10:15');
  const [notes, setNotes] = useState('');
  const [settings, setSettings] = useState(defaultDisplaySettings);
  const [compared, setCompared] = useState<readonly TargetKey[]>([]);
  const [size, setSize] = useState({ width: 0, height: 0 });
  const [collapsed, setCollapsed] = useState(false);
  const [folded, setFolded] = useState<ReadonlySet<string>>(new Set());
  const [athleteId, setAthleteId] = useState('0');
  const [place, setPlace] = useState({ row: 0, column: 0 });
  const [open, setOpen] = useState<'edit' | 'settings' | null>(null);
  const close = () => setOpen(null);
  return (
    <View style={styles.samples}>
      <SampleButton label="Shooting" onPress={() => setOpen('edit')} />
      <SampleButton label="Display settings" onPress={() => setOpen('settings')} />
      <SampleButton
        label="Waiting changes"
        onPress={() => useStore.getState().setPendingChangesCount(812)}
      />
      <PendingChangesWarningBanner onSyncPress={() => {}} />
      <DispersionPanel shots={low} clickValueMm={4} clickSource="rifle" rifleName="Wettkampf" />
      <DispersionPanel shots={[]} clickSource="default" />
      <DryFireBoard hits={hits} onToggle={(slot) => setHits(toggleSlot(hits, slot))} />
      <DryFireBoard hits={hits} order={[5, 4, 3, 2, 1]} editable={false} onToggle={() => {}} />
      <WeatherInput compact value={weather} onChange={setWeather} />
      <View
        style={styles.area}
        onLayout={({ nativeEvent: { layout } }) => setSize(layout)}
        testID="panel-area"
      >
        <ZeroingLanesPanel
          groups={groups}
          cells={cells}
          athletes={athletes as never[]}
          eventAthletes={entries}
          eventId="e"
          currentAthleteId={athleteId}
          currentRow={place.row}
          currentColumn={place.column}
          containerSize={size}
          collapsed={collapsed}
          onCollapsedChange={setCollapsed}
          collapsedGroupIds={folded}
          onToggleGroup={(id) => setFolded(folded.has(id) ? new Set() : new Set([id]))}
          onCellPress={(id, row, column) => {
            setAthleteId(id);
            setPlace({ row, column });
          }}
        />
        <DraggablePanel panelId="shooting:dispersion" containerSize={size} style={styles.floating}>
          <DispersionPanel floating shots={centred} clickSource="default" />
        </DraggablePanel>
      </View>
      <SessionEditModal
        visible={open === 'edit'}
        onClose={close}
        targetTime={time}
        onTargetTimeChange={setTime}
        notes={notes}
        onNotesChange={setNotes}
        weather={weather}
        onWeatherChange={setWeather}
        onDelete={close}
      />
      <DisplaySettingsModal
        visible={open === 'settings'}
        onClose={close}
        settings={settings}
        onChange={(changes) => setSettings({ ...settings, ...changes })}
        hasEvent={false}
        compareTargets={targets}
        compared={compared}
        onToggleCompared={(target) =>
          setCompared(
            compared.some((key) => isSameTarget(key, target))
              ? compared.filter((key) => !isSameTarget(key, target))
              : [...compared, target],
          )
        }
        onClearCompared={() => setCompared([])}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    samples: { gap: spacing.md },
    area: { height: 420, backgroundColor: colors.surface },
    floating: { position: 'absolute', top: 260, left: 8 },
  }),
);
