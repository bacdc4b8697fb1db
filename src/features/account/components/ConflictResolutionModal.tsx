import { useTranslation } from 'react-i18next';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { TextKey } from '@/i18n/textKey';
import type { ConflictStrategy } from '@/server/conflictRules';
import { canKeepBoth } from '@/server/sync/keepBoth';
import { questionKey } from '@/server/sync/questionsOf';
import type { SyncConflict } from '@/shared/syncConflict';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { ChevronLeftIcon, ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, successFill, typography } from '@/ui/theme/tokens';
import { ConflictComparison } from './ConflictComparison';
import { deletedSide } from './conflictRows';
import { type ConflictHandlers, useConflictDialog } from './useConflictDialog';

interface Props extends ConflictHandlers {
  visible: boolean;
  onClose: () => void;
}

interface Choice {
  strategy: ConflictStrategy;
  label: TextKey;
  look: 'primary' | 'success' | 'outlined' | 'amber' | 'green';
}

const choices: Choice[] = [
  { strategy: 'keep_local', label: 'sync.keepLocal', look: 'primary' },
  { strategy: 'keep_server', label: 'sync.keepServer', look: 'success' },
  { strategy: 'keep_both', label: 'sync.keepBoth', look: 'outlined' },
];
const choicesIfDeleted: Record<'local' | 'server', Choice[]> = {
  server: [
    { strategy: 'keep_local', label: 'sync.keepLocal', look: 'primary' },
    { strategy: 'keep_server', label: 'common.delete', look: 'outlined' },
  ],
  local: [
    { strategy: 'keep_server', label: 'sync.keepServer', look: 'primary' },
    { strategy: 'keep_local', label: 'common.delete', look: 'outlined' },
  ],
};
const choicesForAll: Choice[] = [
  { strategy: 'keep_local', label: 'sync.allLocal', look: 'amber' },
  { strategy: 'keep_server', label: 'sync.allServer', look: 'green' },
];

function choicesFor(conflict: SyncConflict): Choice[] {
  const deleted = deletedSide(conflict);
  if (deleted) return choicesIfDeleted[deleted];
  const hasRoomForBoth = canKeepBoth(conflict);
  return choices.filter(({ strategy }) => strategy !== 'keep_both' || hasRoomForBoth);
}

/** Has the user decide, one conflict at a time, whose version stays. */
export function ConflictResolutionModal({ visible, onClose, ...handlers }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const dialog = useConflictDialog(handlers);
  const { position, show, isSettling, isSettlingAll } = dialog;
  const count = handlers.conflicts.length;
  const conflict = handlers.conflicts[position];
  if (!conflict) return null;
  const possible = choicesFor(conflict);
  // Each deletion is looked at by itself.
  const deleting = new Set(handlers.conflicts.map((each) => `keep_${deletedSide(each)}`));
  const possibleForAll = choicesForAll.filter(({ strategy }) => !deleting.has(strategy));

  const footer = (
    <View style={styles.footer}>
      {count > 1 && (
        <View style={styles.steps}>
          <Step way="previous" isEnd={position === 0} onPress={() => show(position - 1)} />
          <Step way="next" isEnd={position === count - 1} onPress={() => show(position + 1)} />
        </View>
      )}
      {isSettling ? (
        <Busy label={t('common.loading')} />
      ) : (
        <Choices choices={possible} disabled={isSettlingAll} onChoose={dialog.settle} />
      )}
      {count > 1 && possibleForAll.length > 0 && (
        <View style={styles.all}>
          {!isSettling && (
            <>
              <Text style={styles.label}>{`${t('sync.resolveAll')} (${count})`}</Text>
              {isSettlingAll ? (
                <Busy />
              ) : (
                <Choices
                  choices={possibleForAll}
                  disabled={dialog.isBusy}
                  onChoose={dialog.settleAll}
                />
              )}
            </>
          )}
        </View>
      )}
    </View>
  );

  return (
    <FormModal
      visible={visible}
      onClose={onClose}
      title={t('sync.conflictDetected') + (count > 1 ? ` (${position + 1}/${count})` : '')}
      icon={<WarningIcon color={colors.warning} />}
      hideSave
      step={questionKey(conflict)}
      footer={footer}
    >
      <ConflictComparison conflict={conflict} />
    </FormModal>
  );
}

function Step(props: { way: 'previous' | 'next'; isEnd: boolean; onPress: () => void }) {
  const { way, isEnd, onPress } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const color = isEnd ? colors.textSecondary : colors.text;
  return (
    <Pressable
      role="button"
      disabled={isEnd}
      onPress={onPress}
      style={[styles.step, isEnd && styles.disabled]}
    >
      {way === 'previous' && <ChevronLeftIcon size={20} color={color} />}
      <Text style={[styles.stepText, { color }]}>{t(`common.${way}`)}</Text>
      {way === 'next' && <ChevronRightIcon size={20} color={color} />}
    </Pressable>
  );
}

function Choices(props: {
  choices: Choice[];
  disabled: boolean;
  onChoose: (strategy: ConflictStrategy) => void;
}) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.choices}>
      {props.choices.map(({ strategy, label, look }) => (
        <Pressable
          key={strategy}
          role="button"
          disabled={props.disabled}
          onPress={() => props.onChoose(strategy)}
          style={[styles.choice, styles[look], props.disabled && styles.disabled]}
        >
          <Text
            style={[
              styles.choiceText,
              look === 'primary' && styles.onPrimary,
              look === 'success' && styles.onSuccess,
            ]}
          >
            {t(label)}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

function Busy({ label }: { label?: string }) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={styles.busy}>
      <ActivityIndicator size="small" color={colors.textAccent} />
      {label && <Text style={styles.busyText}>{label}</Text>}
    </View>
  );
}

const CHOICE_HEIGHT = 48;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    footer: { gap: spacing.sm },
    // The arrows stand in line with the buttons below.
    steps: { flexDirection: 'row', justifyContent: 'space-between', marginHorizontal: -6 },
    step: { flexDirection: 'row', alignItems: 'center', gap: spacing.xs, minHeight: 44 },
    stepText: { ...typography.body },
    choices: { flexDirection: 'row', gap: spacing.sm },
    choice: {
      flex: 1,
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: CHOICE_HEIGHT,
      padding: spacing.xs,
      borderRadius: borderRadius.md,
    },
    choiceText: {
      ...typography.caption,
      textAlign: 'center',
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    primary: { backgroundColor: colors.primary },
    onPrimary: { color: colors.textDark },
    success: { backgroundColor: successFill },
    onSuccess: { color: colors.textDark },
    outlined: { borderWidth: 1, borderColor: colors.textSecondary },
    amber: { backgroundColor: `${colors.warning}30` },
    green: { backgroundColor: `${colors.success}30` },
    disabled: { opacity: 0.5 },
    // Keeps its place while it is empty, so that no button moves under a finger.
    all: { gap: spacing.sm, minHeight: CHOICE_HEIGHT + 26 },
    label: { ...typography.label, lineHeight: 14, marginTop: 4, color: colors.textSecondary },
    busy: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.sm,
      minHeight: CHOICE_HEIGHT,
    },
    busyText: { ...typography.body, color: colors.textSecondary },
  }),
);
