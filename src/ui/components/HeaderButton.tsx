import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { IconProps } from '@/ui/icons/IconFrame';
import { spokenChoice } from '@/ui/spokenChoice';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';
import { HEADER_BUTTON, useHeaderRoom } from './headerRoom';
import { Pressable } from './Pressable';

interface Props {
  Icon: (props: IconProps) => ReactNode;
  label: string;
  /** A spinner takes the icon's place, and the button can't be pressed. */
  isBusy?: boolean;
  disabled?: boolean;
  isDestructive?: boolean;
  /** Whether what it switches is on; left out where it switches nothing. */
  isOn?: boolean;
  onPress: () => void;
  testID?: string;
}

const ICON_SIZE = 28;
/** Makes 48 points to touch. */
const REACH = 10;

/** One of a screen's `actions`. */
export function HeaderButton(props: Props) {
  const { Icon, label, isBusy = false, isDestructive = false, isOn, onPress, testID } = props;
  const colors = useColors();
  useHeaderRoom(HEADER_BUTTON);
  const isOff = isBusy || props.disabled;
  const color = isDestructive ? colors.error : isOn ? colors.textDark : colors.textAccent;
  return (
    <Pressable
      {...(isOn === undefined ? { role: 'button' } : spokenChoice(isOn))}
      aria-label={label}
      aria-busy={isBusy}
      disabled={isOff}
      onPress={onPress}
      testID={testID}
      style={[
        styles.button,
        isOn && { backgroundColor: colors.primary },
        isOff && !isBusy && styles.off,
      ]}
    >
      <View style={isBusy && styles.hidden}>
        <Icon size={ICON_SIZE} color={color} />
      </View>
      {isBusy && <ActivityIndicator size="small" color={color} style={StyleSheet.absoluteFill} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // The last one's icon stands in line with the content below.
  button: { marginRight: -REACH, padding: REACH, borderRadius: borderRadius.full },
  off: { opacity: 0.5 },
  hidden: { opacity: 0 },
});
