import IconArrowDown from '@tabler/icons-react-native/IconArrowDown';
import IconArrowUp from '@tabler/icons-react-native/IconArrowUp';
import IconCopy from '@tabler/icons-react-native/IconCopy';
import type { ComponentType } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { TrashIcon } from '@/ui/icons/actionIcons';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import type { IconProps } from '@/ui/icons/IconFrame';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  visible: boolean;
  /** From 0. */
  weekIndex: number;
  totalWeeks: number;
  onDuplicate: () => void;
  onMoveUp: () => void;
  onMoveDown: () => void;
  onDelete: () => void;
  onClose: () => void;
}

export function WeekActionMenu(props: Props) {
  const { weekIndex, totalWeeks, onClose } = props;
  const { t } = useTranslation();
  const colors = useColors();
  const act = (action: () => void) => () => {
    action();
    onClose();
  };
  return (
    <FormModal
      visible={props.visible}
      hideSave
      narrow
      title={t('trainingPlans.weekActions.title', { week: weekIndex + 1 })}
      icon={<CalendarIcon color={colors.textAccent} />}
      onClose={onClose}
    >
      <Action
        Icon={IconCopy}
        label={t('trainingPlans.weekActions.duplicate')}
        onPress={act(props.onDuplicate)}
      />
      <Action
        Icon={IconArrowUp}
        label={t('trainingPlans.weekActions.moveUp')}
        disabled={weekIndex === 0}
        onPress={act(props.onMoveUp)}
      />
      <Action
        Icon={IconArrowDown}
        label={t('trainingPlans.weekActions.moveDown')}
        disabled={weekIndex === totalWeeks - 1}
        onPress={act(props.onMoveDown)}
      />
      <Action
        Icon={TrashIcon}
        label={t('trainingPlans.weekActions.delete')}
        isDestructive
        onPress={act(props.onDelete)}
      />
    </FormModal>
  );
}

interface ActionProps {
  Icon: ComponentType<IconProps>;
  label: string;
  disabled?: boolean;
  isDestructive?: boolean;
  onPress: () => void;
}

function Action({ Icon, label, disabled = false, isDestructive, onPress }: ActionProps) {
  const styles = useStyles();
  const colors = useColors();
  const color = isDestructive ? colors.error : disabled ? colors.textSecondary : colors.text;
  return (
    <Pressable
      role="button"
      disabled={disabled}
      onPress={onPress}
      style={[styles.action, disabled && styles.disabled]}
    >
      <Icon size={22} color={color} />
      <Text style={[styles.label, { color }]}>{label}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    action: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.md,
      minHeight: 56,
      marginBottom: spacing.sm,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    disabled: { opacity: 0.5 },
    label: { flex: 1, ...typography.body },
  }),
);
