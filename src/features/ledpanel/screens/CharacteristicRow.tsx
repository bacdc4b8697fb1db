import { StyleSheet, Text } from 'react-native';
import type { DeviceCharacteristic } from '@/platform/bluetooth.types';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing } from '@/ui/theme/tokens';
import type { PanelServiceInfo } from '../model/ledPanelDevice';
import { useDebugStyles } from './debugStyles';

const FIRMWARE = '⚠ FIRMWARE — do not write';

export const canWrite = (characteristic: DeviceCharacteristic) =>
  characteristic.canWrite || characteristic.canWriteWithoutResponse;

interface Props {
  characteristic: PanelServiceInfo['characteristics'][number];
  /** It takes new firmware. */
  isBlocked: boolean;
  isTarget: boolean;
  isHeard: boolean;
  onPress: () => void;
}

export function CharacteristicRow(props: Props) {
  const { characteristic, isBlocked, isTarget, isHeard, onPress } = props;
  const debug = useDebugStyles();
  const styles = useStyles();
  const sign = isTarget ? '▶' : isHeard ? '◀' : '└';
  const name = `${sign} ${characteristic.uuid.slice(0, 13)}... [${characteristic.props}]`;
  const canPress = !isBlocked && (canWrite(characteristic) || characteristic.notifies);
  return (
    <Pressable
      role="button"
      aria-pressed={isTarget || isHeard}
      disabled={!canPress}
      onPress={onPress}
      style={[styles.row, (isTarget || isHeard) && styles.chosen]}
    >
      <Text style={[debug.code, isBlocked && styles.blocked]}>
        {isBlocked ? `${name}  ${FIRMWARE}` : name}
      </Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: spacing.sm,
      borderRadius: borderRadius.sm,
    },
    chosen: { backgroundColor: colors.surfaceLight },
    blocked: { color: colors.textError },
  }),
);
