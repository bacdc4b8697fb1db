import { StyleSheet, Text } from 'react-native';
import { haptics } from '@/ui/haptics';
import { useSpokenField } from '@/ui/spokenField';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { CheckMark } from './CheckMark';
import { Pressable } from './Pressable';

interface Props {
  label: string;
  isOn: boolean;
  isWrong?: boolean;
  disabled?: boolean;
  onPress: () => void;
}

export function TickRow({ label, isOn, isWrong, disabled, onPress }: Props) {
  const styles = useStyles();
  const { spoken } = useSpokenField({ isWrong });
  return (
    <Pressable
      role="checkbox"
      aria-label={label}
      aria-checked={isOn}
      {...spoken}
      disabled={disabled}
      onPress={() => {
        haptics.light();
        onPress();
      }}
      style={[styles.row, isWrong && styles.wrong]}
    >
      <CheckMark isOn={isOn} />
      <Text style={styles.text}>{label}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 48,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: 'transparent',
    },
    wrong: { borderColor: colors.error },
    text: { flex: 1, minWidth: 0, ...typography.caption, color: colors.text },
  }),
);
