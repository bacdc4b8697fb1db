import { type ReactNode, useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { DOUBLE_TAP } from '@/platform/heldBackPresses';
import { Pressable } from '@/ui/components/Pressable';
import { SwitchTrack } from '@/ui/components/SwitchTrack';
import { ChevronRightIcon } from '@/ui/icons/arrowIcons';
import type { IconProps } from '@/ui/icons/IconFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  Icon?: (props: IconProps) => ReactNode;
  title: string;
  description?: string;
  /** A row without it only tells something. */
  onPress?: () => void;
  /** Only for a row that is a switch. */
  isOn?: boolean;
  disabled?: boolean;
  isDestructive?: boolean;
  /** It tells of something that the user should look after. */
  isWarning?: boolean;
  /** It leads somewhere. */
  hasChevron?: boolean;
  end?: ReactNode;
}

export function SettingsRow(props: Props) {
  const { Icon, title, description, onPress, disabled, isDestructive, isWarning } = props;
  const { hasChevron, isOn, end } = props;
  const styles = useStyles();
  const colors = useColors();
  const isSwitch = isOn !== undefined;
  const content = (
    <>
      {Icon && <Icon size={22} color={colors.textAccent} />}
      <View style={styles.texts}>
        <Text style={[styles.title, isDestructive && styles.destructive]}>{title}</Text>
        {description && <Text style={styles.description}>{description}</Text>}
      </View>
      {end}
      {isSwitch && <SwitchTrack isOn={isOn} />}
      {hasChevron && <ChevronRightIcon size={20} color={colors.textSecondary} />}
    </>
  );
  if (!onPress) return <View style={[styles.row, isWarning && styles.warning]}>{content}</View>;
  return (
    <Pressable
      role={isSwitch ? 'switch' : 'button'}
      aria-checked={isOn}
      aria-label={[title, description].filter(Boolean).join(', ')}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, isWarning && styles.warning, disabled && styles.disabled]}
    >
      {content}
    </Pressable>
  );
}

interface SwitchProps extends Pick<Props, 'Icon' | 'title' | 'description' | 'disabled'> {
  value: boolean;
  onValueChange: (value: boolean) => void;
}

/** A press anywhere on the row switches it: gloves don't hit a small switch. */
export function SettingsSwitch({ value, onValueChange, ...row }: SwitchProps) {
  const last = useRef({ isOn: value, at: 0 });
  /** A double tap would share again what was just made private. */
  const change = () => {
    const [isOn, now] = [!value, Date.now()];
    // The clock may have been set back since.
    const gap = Math.abs(now - last.current.at);
    if (isOn !== last.current.isOn && gap <= DOUBLE_TAP.ms) return;
    last.current = { isOn, at: now };
    onValueChange(isOn);
  };
  return <SettingsRow {...row} isOn={value} onPress={change} />;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      minHeight: 56,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.sm,
    },
    // As text the colour is too light to read on a light card.
    warning: { backgroundColor: `${colors.warning}20` },
    disabled: { opacity: 0.5 },
    texts: { flex: 1, gap: 2 },
    title: { ...typography.body, color: colors.text },
    destructive: { color: colors.textError },
    description: { ...typography.caption, color: colors.textSecondary },
  }),
);
