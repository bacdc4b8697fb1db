/*
 * Shows the state of the panel connection and switches between two layouts: without a connection
 * the scanner is offered, with one the brightness slider and a usage note. `Status` and
 * `Brightness` take no props but follow the shared store, so a change there redraws them wherever
 * it came from. User actions go the other way, through functions of `panelConnection` or the
 * store's own setter. The debug tools stay at the bottom in both layouts.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { formatPercent } from '@/shared/formatNumber';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { Slider } from '@/ui/components/Slider';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { describeGeometry } from '../model/panelGeometry';
import { askToDisconnect, keepBrightness, prepareBluetooth } from '../panelConnection';
import { DebugTools } from './DebugTools';
import { DeviceScanner } from './DeviceScanner';

/** The one place where a panel is connected, for all tools that use it. */
export function LedPanelScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation();
  const isConnected = useStore((state) => state.ledPanelConnected);
  // The empty list lets this run once, when the screen opens. `void` drops the promise, since an
  // effect may return nothing but a cleanup function.
  useEffect(() => void prepareBluetooth(), []);
  return (
    <ScreenFrame needsNoRecords scrolls title={t('ledPanel.title')} onBack={navigation.goBack}>
      <View style={styles.column}>
        <Status />
        {isConnected ? (
          <>
            <Brightness />
            <Text style={styles.usage}>{t('ledPanel.usageInfo')}</Text>
          </>
        ) : (
          <DeviceScanner />
        )}
        <DebugTools />
      </View>
    </ScreenFrame>
  );
}

/**
 * Follows the device object, while the screen's choice between scanner and slider follows the
 * separate connected flag. Without a device the dot keeps its muted colour and the disconnect
 * button is gone.
 */
function Status() {
  const { t } = useTranslation();
  const styles = useStyles();
  const panel = useStore((state) => state.ledPanelDevice);
  return (
    <Card isWide>
      <View style={styles.line}>
        <View style={[styles.dot, panel && styles.connected]} />
        <Text style={styles.status}>
          {panel
            ? t('common.labelled', {
                label: t('ledPanel.connectedTo'),
                value: `${panel.name} (${describeGeometry(panel.geometry)})`,
              })
            : t('ledPanel.notConnected')}
        </Text>
      </View>
      {panel && (
        <ActionButton look="remove" label={t('ledPanel.disconnect')} onPress={askToDisconnect} />
      )}
    </Card>
  );
}

/**
 * The slider is controlled: each change goes into the store and comes back from there as `value`.
 * Letting go is handled apart, by `keepBrightness`.
 */
function Brightness() {
  const { t } = useTranslation();
  const styles = useStyles();
  // A fraction in the store is rounded before the slider and the text get it, so 49.6 is shown as
  // 50 in both.
  const percent = Math.round(useStore((state) => state.ledPanelBrightness));
  const { setLedPanelBrightness } = useStore.getState();
  const label = t('ledPanel.brightness');
  return (
    <Card>
      <View style={styles.line}>
        <Text role="heading" aria-level={2} style={styles.heading}>
          {label}
        </Text>
        <Text style={styles.percent}>{formatPercent(percent)}</Text>
      </View>
      <View style={styles.line}>
        <Slider
          label={label}
          value={percent}
          valueText={formatPercent(percent)}
          minimum={0}
          maximum={100}
          step={1}
          onChange={setLedPanelBrightness}
          onRelease={keepBrightness}
        />
      </View>
    </Card>
  );
}

/**
 * `connected` holds only a colour because it is laid over `dot` in a style array, where the later
 * entry wins. Digits of equal width keep the percentage from jittering while the slider moves.
 */
const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    dot: {
      width: 12,
      height: 12,
      borderRadius: borderRadius.full,
      backgroundColor: colors.textSecondary,
    },
    connected: { backgroundColor: colors.success },
    status: { flex: 1, ...typography.body, color: colors.text },
    heading: {
      flex: 1,
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    percent: { ...typography.body, fontVariant: ['tabular-nums'], color: colors.text },
    usage: { ...typography.caption, color: colors.textSecondary },
  }),
);
