import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { confirm } from '@/shared/dialogs';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { Pressable } from '@/ui/components/Pressable';
import { useEndOnBack } from '@/ui/hooks/useEndOnBack';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import { CheckIcon, CloseIcon, DownloadIcon, TrashIcon } from '@/ui/icons/actionIcons';
import type { IconProps } from '@/ui/icons/IconFrame';
import { spokenStatus } from '@/ui/spokenNotice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  selectedCount: number;
  /** Of the entries that "All" selects. */
  totalCount: number;
  onSelectAll: () => void;
  onDeselectAll: () => void;
  /** Once the user has agreed. */
  onDelete: () => void;
  onExport: () => void;
  onCancel: () => void;
  isDeleting: boolean;
  isExporting: boolean;
}

/** From this width on the buttons have words. */
const WIDE = 520;

/** What can be done to the selected entries; floats above their list. */
export function BulkSelectionBar(props: Props) {
  const { selectedCount: count, totalCount, isDeleting, isExporting } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { width, onLayout } = useMeasuredWidth();
  const areAllSelected = count > 0 && count === totalCount;
  const isBusy = isDeleting || isExporting;
  useEndOnBack(props.onCancel, isBusy);
  const askToDelete = async () => {
    const isSure = await confirm({
      title: t('diary.bulk.deleteTitle'),
      message: t('diary.bulk.deleteMessage', { count }),
      confirmText: t('common.delete'),
      isDestructive: true,
    });
    if (isSure) props.onDelete();
  };
  const common = { showsLabel: width >= WIDE, color: colors.text, disabled: isBusy };
  return (
    <ContentColumn style={styles.floating}>
      <View testID="diary-selection-bar" onLayout={onLayout} style={styles.bar}>
        <Text {...spokenStatus} numberOfLines={1} style={styles.count}>
          {t('common.labelled', { label: t('common.selected'), value: count })}
        </Text>
        <BarButton
          {...common}
          Icon={CheckIcon}
          label={t(areAllSelected ? 'diary.bulk.deselectAll' : 'diary.bulk.selectAll')}
          color={areAllSelected ? colors.textAccent : colors.text}
          onPress={areAllSelected ? props.onDeselectAll : props.onSelectAll}
        />
        <BarButton
          {...common}
          Icon={DownloadIcon}
          label={t(isExporting ? 'settings.exporting' : 'diary.bulk.export')}
          color={colors.textAccent}
          disabled={isBusy || count === 0}
          isBusy={isExporting}
          onPress={props.onExport}
        />
        <BarButton
          {...common}
          Icon={TrashIcon}
          label={t(isDeleting ? 'common.loading' : 'common.delete')}
          color={colors.error}
          disabled={isBusy || count === 0}
          isBusy={isDeleting}
          onPress={() => void askToDelete()}
        />
        <BarButton
          {...common}
          Icon={CloseIcon}
          label={t('common.cancel')}
          showsLabel={false}
          onPress={props.onCancel}
        />
      </View>
    </ContentColumn>
  );
}

interface ButtonProps {
  Icon: (props: IconProps) => ReactNode;
  label: string;
  showsLabel: boolean;
  color: string;
  disabled: boolean;
  /** A spinner takes the icon's place. */
  isBusy?: boolean;
  onPress: () => void;
}

function BarButton({ Icon, label, showsLabel, color, disabled, isBusy, onPress }: ButtonProps) {
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={isBusy}
      disabled={disabled}
      onPress={onPress}
      style={[styles.button, disabled && styles.off]}
    >
      {isBusy ? <ActivityIndicator size="small" color={color} /> : <Icon size={22} color={color} />}
      {showsLabel && <Text style={[styles.label, { color }]}>{label}</Text>}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    floating: {
      position: 'absolute',
      bottom: spacing.lg,
      marginBottom: 0,
      pointerEvents: 'box-none',
    },
    bar: {
      flexDirection: 'row',
      alignItems: 'center',
      minHeight: 56,
      paddingLeft: spacing.md,
      paddingRight: spacing.xs,
      borderWidth: 1,
      borderColor: colors.border,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surfaceLight,
      boxShadow: '0 4px 12px rgba(0, 0, 0, 0.35)',
    },
    count: { ...typography.caption, flex: 1, color: colors.text },
    button: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 6,
      minWidth: 48,
      minHeight: 48,
      paddingHorizontal: spacing.sm,
    },
    off: { opacity: 0.5 },
    label: { ...typography.caption, fontWeight: typography.weights.semibold },
  }),
);
