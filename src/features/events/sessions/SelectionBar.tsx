import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { SHOOTING_TYPES } from '@/features/shooting/components/TypeChips';
import type { ShootingSessionType } from '@/features/shooting/model/shootingSession';
import { ActionButton } from '@/ui/components/ActionButton';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { FormModal } from '@/ui/components/FormModal';
import { haptics } from '@/ui/haptics';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { TypeBadge } from './TypeBadge';
import type { SessionSelection } from './useSessionSelection';

interface Props {
  selection: SessionSelection;
  /** The type that all the selected sessions have. */
  commonType?: ShootingSessionType;
}

/** What can be done to the selected sessions. */
export function SelectionBar({ selection, commonType }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [isChoosing, setIsChoosing] = useState(false);
  const { selected, canDelete, areAllSelected, isBusy, toggleAll } = selection;
  const count = selected.length;
  return (
    <View testID="event-sessions-selection-bar" style={styles.bar}>
      <ContentColumn style={styles.content}>
        <View style={styles.line}>
          <Text role="status" style={styles.count}>
            {t('shooting.selectedCount', { count })}
          </Text>
          <ActionButton
            look="quiet"
            label={t(areAllSelected ? 'common.clear' : 'shooting.selectAll')}
            disabled={isBusy}
            onPress={() => {
              haptics.light();
              toggleAll();
            }}
          />
        </View>
        <View style={styles.line}>
          <View testID="event-sessions-bulk-change-type" style={styles.fill}>
            <ActionButton
              label={t('shooting.bulk.changeType')}
              disabled={isBusy}
              onPress={() => setIsChoosing(true)}
            />
          </View>
          <View testID="event-sessions-bulk-delete" style={styles.fill}>
            <ActionButton
              look="danger"
              label={t('common.delete')}
              disabled={isBusy || !canDelete}
              onPress={() => void selection.remove()}
            />
          </View>
        </View>
      </ContentColumn>
      <FormModal
        narrow
        hideSave
        visible={isChoosing}
        onClose={() => setIsChoosing(false)}
        title={t('shooting.bulk.changeType')}
        testID="event-sessions-type-chooser"
      >
        <Text style={styles.hint}>{t('shooting.bulk.changeTypeHint', { count })}</Text>
        {SHOOTING_TYPES.map((type) => (
          <TypeOption
            key={type}
            type={type}
            isSelected={type === commonType}
            onPress={() => {
              setIsChoosing(false);
              void selection.changeType(type);
            }}
          />
        ))}
      </FormModal>
    </View>
  );
}

interface OptionProps {
  type: ShootingSessionType;
  isSelected: boolean;
  onPress: () => void;
}

function TypeOption({ type, isSelected, onPress }: OptionProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable
      role="button"
      aria-pressed={isSelected}
      testID={`event-sessions-type-${type}`}
      onPress={onPress}
      style={styles.option}
    >
      <TypeBadge type={type} />
      <Text style={styles.optionLabel}>{t(`shooting.types.${type}`)}</Text>
      {isSelected && <CheckIcon size={20} color={colors.textAccent} />}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    bar: {
      borderTopWidth: 1,
      borderTopColor: colors.surfaceLight,
      backgroundColor: colors.surface,
    },
    content: { gap: spacing.xs, marginBottom: 0, paddingBottom: spacing.md },
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    fill: { flex: 1 },
    count: { flex: 1, ...typography.body, color: colors.text },
    hint: { ...typography.caption, marginBottom: spacing.md, color: colors.textSecondary },
    option: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingHorizontal: spacing.sm,
      borderRadius: borderRadius.md,
    },
    optionLabel: { flex: 1, ...typography.body, color: colors.text },
  }),
);
