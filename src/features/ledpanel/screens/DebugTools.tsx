import { useReducer, useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { shareText } from '@/platform/shareText';
import { showDialog } from '@/shared/dialogs';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { IPIXEL_UUIDS } from '../model/iPixelProtocol';
import { describeGeometry } from '../model/panelGeometry';
import { debugLogs } from '../service/debugLog';
import { useDebugStyles } from './debugStyles';
import { ProtocolTests } from './ProtocolTests';

/** For whoever finds out how an unknown panel talks. As such reports are read everywhere, it is English alone. */
const texts = {
  show: 'Show Debug Tools',
  hide: 'Hide Debug Tools',
  log: (count: number) => `Debug Log (${count} entries)`,
  refresh: 'Refresh',
  share: 'Share',
  clear: 'Clear',
  noLogs: 'No logs yet. Try scanning or connecting.',
  copied: 'The log was copied.',
  notShared: 'Could not share logs',
};

export function DebugTools() {
  const [areVisible, setAreVisible] = useState(false);
  const isConnected = useStore((state) => state.ledPanelConnected);
  // The log changes too often to be watched.
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  return (
    <View style={styles.column}>
      <ActionButton
        look="quiet"
        label={areVisible ? texts.hide : texts.show}
        onPress={() => setAreVisible(!areVisible)}
      />
      {areVisible && isConnected && <ProtocolTests onLog={redraw} />}
      {areVisible && <DebugLog onChange={redraw} />}
    </View>
  );
}

function DebugLog({ onChange }: { onChange: () => void }) {
  const debug = useDebugStyles();
  const clear = () => {
    debugLogs.length = 0;
    onChange();
  };
  return (
    <Card>
      <Text role="heading" style={debug.title}>
        {texts.log(debugLogs.length)}
      </Text>
      <View style={debug.buttons}>
        <ActionButton look="choice" label={texts.refresh} onPress={onChange} />
        <ActionButton look="choice" label={texts.share} onPress={shareLog} />
        <ActionButton look="choice" label={texts.clear} onPress={clear} />
      </View>
      <ScrollView nestedScrollEnabled style={styles.log}>
        {debugLogs.length === 0 && <Text style={debug.text}>{texts.noLogs}</Text>}
        {debugLogs.map((line, index) => (
          <Text key={debugLogs.length - index} selectable style={debug.code}>
            {line}
          </Text>
        ))}
      </ScrollView>
    </Card>
  );
}

async function shareLog(): Promise<void> {
  const { ledPanelDevice: panel } = useStore.getState();
  const lines = [
    '=== LED Panel Debug Log ===',
    `Time: ${new Date().toISOString()}`,
    `Connected: ${panel ? 'YES' : 'NO'}`,
    `Device: ${panel?.name ?? 'none'}`,
    `Device ID: ${panel?.id ?? 'none'}`,
    `Panel size: ${panel ? describeGeometry(panel.geometry) : 'unknown'}`,
    `Expected Service: ${IPIXEL_UUIDS.SERVICE}`,
    `Expected Write Char: ${IPIXEL_UUIDS.WRITE_CHAR}`,
    '=== Log Entries ===',
    ...debugLogs,
  ];
  try {
    const outcome = await shareText(lines.join('\n'));
    if (outcome === 'copied') showDialog({ title: texts.copied });
  } catch {
    showDialog({ title: 'Error', message: texts.notShared });
  }
}

const styles = StyleSheet.create({ column: { gap: 16 }, log: { maxHeight: 320 } });
