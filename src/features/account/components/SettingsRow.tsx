import { type ReactNode, useRef } from 'react';
import { StyleSheet, Switch, Text, View } from 'react-native';
import { DOUBLE_TAP } from '@/platform/heldBackPresses';
import { Pressable } from '@/ui/components/Pressable';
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
  /** For fingers alone, which miss the small control at the end. */
  onTouch?: () => void;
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
  const { hasChevron, end, onTouch } = props;
  const styles = useStyles();
  const colors = useColors();
  const content = (
    <>
      {Icon && <Icon size={22} color={colors.textAccent} />}
      <View style={styles.texts}>
        <Text style={[styles.title, isDestructive && styles.destructive]}>{title}</Text>
        {description && <Text style={styles.description}>{description}</Text>}
      </View>
      {end}
      {hasChevron && <ChevronRightIcon size={20} color={colors.textSecondary} />}
    </>
  );
  if (onTouch) {
    return (
      <Pressable accessible={false} focusable={false} onPress={onTouch} style={styles.row}>
        {content}
      </Pressable>
    );
  }
  if (!onPress) return <View style={[styles.row, isWarning && styles.warning]}>{content}</View>;
  return (
    <Pressable
      role="button"
      aria-label={[title, description].filter(Boolean).join(', ')}
      disabled={disabled}
      onPress={onPress}
      style={[styles.row, isWarning && styles.warning, disabled && styles.disabled]}
    >
      {content}
    </Pressable>
  );
}

interface SwitchProps extends Pick<Props, 'Icon' | 'title' | 'description'> {
  value: boolean;
  disabled?: boolean;
  onValueChange: (value: boolean) => void;
}

export function SettingsSwitch(props: SwitchProps) {
  const { value, disabled, onValueChange, ...row } = props;
  const colors = useColors();
  const changedAt = useRef(0);
  /** A double tap would share again what was just made private, and a browser tells the row of the switch's press. */
  const change = (isOn: boolean) => {
    const now = Date.now();
    if (now - changedAt.current <= DOUBLE_TAP.ms) return;
    changedAt.current = now;
    onValueChange(isOn);
  };
  return (
    <SettingsRow
      {...row}
      onTouch={disabled ? undefined : () => change(!value)}
      end={
        <Switch
          aria-label={row.title}
          value={value}
          disabled={disabled}
          onValueChange={change}
          trackColor={{ false: colors.surfaceLight, true: colors.primary }}
          thumbColor={value ? colors.text : colors.textSecondary}
          // A browser's switch keeps its own colour otherwise.
          {...{ activeThumbColor: colors.text }}
        />
      }
    />
  );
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
