import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { ActionButton } from '@/ui/components/ActionButton';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { byUse, signalSteps } from '../model/deviceOrder';
import type { LedPanelDiscoveredDevice } from '../model/ledPanelDevice';
import { connectPanel, findPanels } from '../panelConnection';

/** Looks for Bluetooth devices around; a press on one connects it. */
export function DeviceScanner() {
  const { t } = useTranslation();
  const styles = useStyles();
  const isScanning = useStore((state) => state.ledPanelScanning);
  const devices = useStore((state) => state.ledPanelDiscoveredDevices);
  const [hasLooked, setHasLooked] = useState(false);
  const look = async () => {
    await findPanels();
    setHasLooked(true);
  };
  return (
    <View style={styles.section}>
      <ActionButton
        label={t(isScanning ? 'ledPanel.scanning' : 'ledPanel.scanForDevices')}
        disabled={isScanning}
        onPress={look}
      />
      {devices.length > 0 && (
        <>
          <Text role="heading" aria-level={2} style={styles.title}>
            {`${t('ledPanel.foundDevices')} (${devices.length})`}
          </Text>
          {byUse(devices).map((device) => (
            <DeviceRow key={device.id} device={device} />
          ))}
        </>
      )}
      {devices.length === 0 && !isScanning && (
        <View style={styles.none}>
          {hasLooked && <Text style={styles.name}>{t('ledPanel.noBleDevicesFound')}</Text>}
          <Text style={styles.hint}>
            {t(hasLooked ? 'ledPanel.noBleDevicesHint' : 'ledPanel.scanHint')}
          </Text>
        </View>
      )}
    </View>
  );
}

function DeviceRow({ device }: { device: LedPanelDiscoveredDevice }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const isConnecting = useStore((state) => state.ledPanelConnectingId === device.id);
  const name = device.name || t('ledPanel.unknownDevice');
  const remark = device.isKnownPanel ? null : t('ledPanel.notAPanel');
  const signal = device.rssi == null ? null : `${device.rssi} dBm`;
  const services = device.serviceUuids?.join(', ');
  return (
    <Pressable
      role="button"
      aria-busy={isConnecting}
      aria-label={[name, remark, device.id, services, signal].filter(Boolean).join(', ')}
      onPress={() => void connectPanel(device)}
      style={styles.row}
    >
      <View style={styles.texts}>
        <Text style={styles.name}>{name}</Text>
        {remark && <Text style={styles.remark}>{remark}</Text>}
        <Text numberOfLines={1} style={styles.detail}>
          {device.id}
        </Text>
        {services ? (
          <Text numberOfLines={2} style={styles.detail}>
            {services}
          </Text>
        ) : null}
      </View>
      {isConnecting ? (
        <ActivityIndicator size="small" color={colors.textAccent} />
      ) : (
        signal && (
          <View style={styles.signal}>
            <SignalBar rssi={device.rssi!} />
            <Text style={styles.detail}>{signal}</Text>
          </View>
        )
      )}
    </Pressable>
  );
}

function SignalBar({ rssi }: { rssi: number }) {
  const styles = useStyles();
  const colors = useColors();
  const backgroundColor =
    rssi >= -60 ? colors.success : rssi >= -75 ? colors.warning : colors.error;
  return <View style={[styles.bar, { backgroundColor, height: 4 + 4 * signalSteps(rssi) }]} />;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { gap: spacing.sm },
    hint: { ...typography.caption, color: colors.textSecondary },
    title: { ...typography.label, marginTop: spacing.md, color: colors.textSecondary },
    none: { gap: spacing.xs, padding: spacing.md },
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      minHeight: 64,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    texts: { flex: 1, gap: 2 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    remark: { ...typography.label, color: colors.textWarning },
    detail: { ...typography.small, color: colors.textSecondary },
    signal: { alignItems: 'flex-end', gap: spacing.xs },
    bar: { width: 8, borderRadius: 2 },
  }),
);
