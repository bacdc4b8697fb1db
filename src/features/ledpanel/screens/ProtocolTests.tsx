/*
 * Lets a developer send preset or typed bytes to a panel, draw test pictures and listen to what
 * the panel says. Every send and test runs through `attempt`, which logs the start and the
 * outcome. Pressing a characteristic in the list of services sets the write target, the listener
 * or both; with no target, commands take the service's default route. The write target is state of
 * the component, while `useListening` keeps the one running listener and its way to stop. `onLog`
 * tells the parent each time that there is something new to show.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, TextInput, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { showDialog } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { formatHex, isIledColorOtaUuid, parseHexCommand } from '../model/ledColorProtocol';
import type { PanelGeometry, PanelServiceInfo } from '../model/ledPanelDevice';
import { DEFAULT_GEOMETRY } from '../model/panelGeometry';
import { debugLog } from '../service/debugLog';
import { ledPanelService } from '../service/ledPanelService';
import { CharacteristicRow, canWrite } from './CharacteristicRow';
import { useDebugStyles } from './debugStyles';

const texts = {
  title: 'Protocol Testing',
  presets: 'Quick Test Commands (iPixel format):',
  tests: 'Test Display:',
  custom: 'Custom Hex Command:',
  defaultTarget: '→ default (iPixel fa02) — tap a [W] characteristic to retarget',
  example: 'e.g. 01 07 01',
  send: 'Send',
  services: 'Discovered Services:',
  servicesHint:
    'Tap a [W]/[WnR] characteristic to aim Send at it, or an [N] one to listen. Firmware-update characteristics are listed but cannot be selected.',
};

/**
 * Each label says what its bytes are meant to do. In the three brightness commands the last byte
 * is the percentage in hex: 64 is 100, 32 is 50 and 0a is 10.
 */
const presets: [label: string, hex: string][] = [
  ['Power ON', '05 00 07 01 01'],
  ['Power OFF', '05 00 07 01 00'],
  ['Brightness 100%', '05 00 04 80 64'],
  ['Brightness 50%', '05 00 04 80 32'],
  ['Brightness 10%', '05 00 04 80 0a'],
  ['Clock 24h', '05 00 06 01 01'],
  ['Clock 12h', '05 00 06 01 00'],
  ['DIY Mode', '05 00 04 01 01'],
];

/**
 * `start` is logged before the test and `outcome` in front of its result, so the second entry ends
 * as "PNG Result: OK" or "PNG Result: FAILED".
 */
const tests = [
  {
    label: 'Test Pixels',
    start: 'Testing individual pixels...',
    outcome: 'Pixel test',
    // Takes no size, unlike the other two: the pixels of this pattern have fixed places.
    run: () => ledPanelService.drawTestPattern(),
  },
  {
    label: 'Test PNG',
    start: 'Testing target display (PNG format)...',
    outcome: 'PNG Result',
    run: (size: PanelGeometry) => ledPanelService.displayTarget([], 'prone', size),
  },
  {
    label: 'Test Clean',
    start: 'Testing clean target display...',
    outcome: 'Clean Target Result',
    run: (size: PanelGeometry) => ledPanelService.displayTargetClean([], 'prone', size),
  },
];

type Characteristic = PanelServiceInfo['characteristics'][number];

/**
 * A characteristic together with its service, as both UUIDs are needed to write to it or to
 * listen.
 */
interface Aim {
  service: string;
  characteristic: Characteristic;
}

/**
 * Compares UUIDs, not objects, because `getServices` builds new objects at each call and a stored
 * aim would never be identical to a fresh one. The service counts too, since two services may hold
 * a characteristic with the same UUID. No aim matches nothing.
 */
const isAimedAt = (aim: Aim | null, service: string, { uuid }: Characteristic) =>
  aim?.service === service && aim.characteristic.uuid === uuid;

const shortOf = (uuid: string) => uuid.slice(0, 8);

/** Raw commands and test pictures; they go to the panel whichever tool owns it. */
export function ProtocolTests({ onLog }: { onLog: () => void }) {
  const debug = useDebugStyles();
  const [target, setTarget] = useState<Aim | null>(null);
  const { heard, listenTo } = useListening(onLog);
  // The line is handed to `debugLog` before the parent is told, so a parent that redraws at once
  // can already find it.
  const log = (message: string) => {
    debugLog(message);
    onLog();
  };
  // The second line waits for `work` to settle, so other lines logged meanwhile stand between
  // start and outcome.
  const attempt = async (start: string, outcome: string, work: () => Promise<boolean>) => {
    log(start);
    log(`${outcome}: ${(await work()) ? 'OK' : 'FAILED'}`);
  };
  const send = (label: string, hex: string) =>
    attempt(`-> ${label}: ${hex}`, 'Result', () => {
      // The default route names no kind of write, so the service tries either.
      if (!target) return ledPanelService.sendRawCommand(hex);
      const { uuid, canWriteWithoutResponse } = target.characteristic;
      // The last argument asks for a response. A characteristic that can do without gets `false`,
      // even if it could also answer; one that is only [W] gets `true`.
      return ledPanelService.sendRawCommandTo(target.service, uuid, hex, !canWriteWithoutResponse);
    });
  // Writing and listening are two separate switches, and one press moves both if the
  // characteristic can do both. Pressing the current write target again returns to the default.
  // Whatever is chosen here, the service itself refuses the firmware channel.
  const press = (service: string, characteristic: Characteristic) => {
    if (canWrite(characteristic)) {
      const isSame = isAimedAt(target, service, characteristic);
      setTarget(isSame ? null : { service, characteristic });
      log(`Write target: ${isSame ? 'default' : shortOf(characteristic.uuid)}`);
    }
    if (characteristic.notifies) listenTo({ service, characteristic });
  };

  // Without a known panel the tests still get a size, the default one.
  const geometry = useStore((state) => state.ledPanelDevice?.geometry) ?? DEFAULT_GEOMETRY;
  // A plain call and no subscription: the list is as fresh as the last render. It is empty without
  // a connection, which also hides the heading and the hint.
  const services = ledPanelService.getServices();
  return (
    <Card isWide>
      <Text role="heading" style={debug.title}>
        {texts.title}
      </Text>
      <Text style={debug.text}>{texts.presets}</Text>
      <View style={debug.buttons}>
        {presets.map(([label, hex]) => (
          <ActionButton
            key={label}
            look="choice"
            label={`${label}\n${hex}`}
            onPress={() => void send(label, hex)}
          />
        ))}
      </View>
      <Text style={debug.text}>{texts.tests}</Text>
      <View style={debug.buttons}>
        {tests.map(({ label, start, outcome, run }) => (
          <ActionButton
            key={label}
            look="choice"
            label={label}
            onPress={() => void attempt(start, outcome, () => run(geometry))}
          />
        ))}
      </View>
      <Text style={debug.text}>{texts.custom}</Text>
      <Text style={debug.text}>
        {target
          ? `→ ${shortOf(target.characteristic.uuid)} [${target.characteristic.props}]`
          : texts.defaultTarget}
      </Text>
      <CustomCommand onSend={(hex) => void send('custom', hex)} onLog={log} />
      {services.length > 0 && (
        <>
          <Text style={debug.text}>{texts.services}</Text>
          <Text style={debug.text}>{texts.servicesHint}</Text>
        </>
      )}
      {services.map(({ uuid: service, characteristics }) => (
        <View key={service}>
          <Text selectable style={debug.code}>
            {service}
          </Text>
          {characteristics.map((characteristic) => (
            <CharacteristicRow
              key={characteristic.uuid}
              characteristic={characteristic}
              isBlocked={[service, characteristic.uuid].some(isIledColorOtaUuid)}
              isTarget={isAimedAt(target, service, characteristic)}
              isHeard={isAimedAt(heard, service, characteristic)}
              onPress={() => press(service, characteristic)}
            />
          ))}
        </View>
      ))}
    </Card>
  );
}

/** To one characteristic at a time, until the screen or the connection goes. */
function useListening(onLog: () => void) {
  const [heard, setHeard] = useState<Aim | null>(null);
  // A ref and not state: changing it need not redraw, and the cleanup below must find the latest
  // function, not the one from the first render.
  const stop = useRef<(() => void) | null>(null);
  // Does nothing at the start; the inner function runs when the component goes, and ends a
  // listener that is still on.
  useEffect(() => () => stop.current?.(), []);
  const listenTo = (next: Aim) => {
    // The old listener is ended before anything else, which keeps it to one at a time. This also
    // covers a second press on the same characteristic: it is stopped here and not started again
    // below.
    stop.current?.();
    stop.current = null;
    const isSame = isAimedAt(heard, next.service, next.characteristic);
    setHeard(isSame ? null : next);
    if (!isSame) {
      // The way to stop comes back at once, although the subscription may still be under way.
      // `onLog` needs no value, because `monitorRaw` has already logged the bytes.
      stop.current = ledPanelService.monitorRaw(next.service, next.characteristic.uuid, onLog);
    }
    onLog();
  };
  return { heard, listenTo };
}

/**
 * The draft is kept here and not in the parent, so typing redraws this row alone and not the whole
 * list of services.
 */
function CustomCommand(props: { onSend: (hex: string) => void; onLog: (text: string) => void }) {
  const field = useFieldStyles();
  const colors = useColors();
  const [text, setText] = useState('');
  // Serves both the button and the submit key of the keyboard. Text that cannot be parsed never
  // reaches `onSend`; its error goes to the log and into a dialog, and the draft stays for
  // correction.
  const send = () => {
    const command = parseHexCommand(text);
    if (command.ok) {
      // The parsed bytes are written out again, so the log shows them in one uniform form however
      // they were typed.
      props.onSend(formatHex(command.bytes));
      return;
    }
    props.onLog(`Not sent: ${command.error}`);
    showDialog({ title: 'Bad command', message: command.error });
  };
  return (
    <View style={styles.line}>
      <TextInput
        aria-label={texts.custom}
        placeholder={texts.example}
        placeholderTextColor={colors.textSecondary}
        autoCapitalize="none"
        autoCorrect={false}
        value={text}
        onChangeText={setText}
        onSubmitEditing={send}
        style={[field.input, styles.field]}
      />
      <ActionButton look="choice" label={texts.send} onPress={send} />
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', gap: spacing.sm },
  field: { flex: 1, minWidth: 0 },
});
