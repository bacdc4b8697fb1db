import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ShootingSelectionBar } from '@/features/shooting/components/ShootingSelectionBar';
import { SHOOTING_TYPES } from '@/features/shooting/components/TypeChips';
import type { ShootingSessionType } from '@/features/shooting/model/shootingSession';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { TypeBadge } from './TypeBadge';
import type { SessionSelection } from './useSessionSelection';

interface Props {
  selection: SessionSelection;
  /** The type that all the selected sessions have that can get another one. */
  commonType?: ShootingSessionType;
}

/** What can be done to the selected sessions. */
export function SelectionBar({ selection, commonType }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const [isChoosing, setIsChoosing] = useState(false);
  const { selected, changeable, canDelete, areAllSelected, isBusy, toggleAll } = selection;
  const count = selected.length;
  const staying = count - changeable.length;
  return (
    <ShootingSelectionBar
      testID="event-sessions-selection-bar"
      count={count}
      areAllSelected={areAllSelected}
      isBusy={isBusy}
      onToggleAll={toggleAll}
      onEnd={selection.end}
    >
      <View style={styles.line}>
        <View testID="event-sessions-bulk-change-type" style={styles.fill}>
          <ActionButton
            label={t('shooting.bulk.changeType')}
            disabled={isBusy || changeable.length === 0}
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
      <FormModal
        narrow
        hideSave
        visible={isChoosing}
        onClose={() => setIsChoosing(false)}
        title={t('shooting.bulk.changeType')}
        testID="event-sessions-type-chooser"
      >
        <Text style={styles.hint}>
          {[
            t('shooting.bulk.changeTypeHint', { count: changeable.length }),
            ...(staying > 0 ? [t('shooting.bulk.notChangeable', { count: staying })] : []),
          ].join('\n\n')}
        </Text>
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
    </ShootingSelectionBar>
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
      {...spokenChoice(isSelected)}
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
    line: { flexDirection: 'row', gap: spacing.sm },
    fill: { flex: 1 },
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
