import IconTable from '@tabler/icons-react-native/IconTable';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { selectOnFocus } from '@/platform/selectOnFocus';
import { confirm } from '@/shared/dialogs';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { Pressable } from '@/ui/components/Pressable';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { mayEditEvent } from '../useEventAccess';
import { type BoardDetails, isCutOff, saveBoard } from './boardCommands';

interface Props {
  eventId: string;
  /** Without one it makes a new board. */
  boardId?: string;
  onClose: () => void;
}

/** A board's name and size; there only while it is open. */
export function ZeroingGroupFormModal({ eventId, boardId, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { fields, text, ...form } = useRecordForm({
    collection: 'zeroingGroups',
    id: boardId,
    fieldsOf: (board) => ({
      name: board?.name ?? '',
      rows: String(board?.rows ?? 1),
      columns: String(board?.columns ?? 5),
    }),
    valuesOf: ({ name, rows, columns }): BoardDetails => ({
      name: name.trim(),
      rows: Number.parseInt(rows, 10),
      columns: Number.parseInt(columns, 10),
    }),
    problemIn: ({ name, rows, columns }) => {
      if (!name.trim()) return t('zeroing.enterGroupName');
      if (!isSize(rows)) return t('zeroing.invalidRows');
      return !isSize(columns) && t('zeroing.invalidColumns');
    },
    canEdit: () => mayEditEvent(eventId),
    askToSave: async ({ id, changes }) => {
      const count = countCutOff(id, changes);
      const title = t('zeroing.editGroup');
      const message = t('zeroing.shrinkConfirm', { count });
      const confirmText = t('common.save');
      return count === 0 || confirm({ title, message, confirmText, isDestructive: true });
    },
    save: (edit) => saveBoard(eventId, edit),
    goneText: t('zeroing.saveFailed'),
    onClose,
  });
  const isNameless = fields.name.trim() === '';
  return (
    <FormModal
      visible
      narrow
      title={t(boardId ? 'zeroing.editGroup' : 'zeroing.addGroup')}
      icon={<IconTable color={colors.textAccent} />}
      {...form.modal}
      saveDisabled={isNameless}
    >
      <View style={styles.column}>
        <FormField
          {...text('name')}
          required
          autoFocus
          label={t('zeroing.groupName')}
          placeholder={t('zeroing.groupNamePlaceholder')}
          returnKeyType="done"
          onSubmitEditing={isNameless ? undefined : form.save}
        />
        <View style={styles.size}>
          <SizeField label={t('zeroing.rows')} {...text('rows')} />
          <SizeField label={t('zeroing.columns')} {...text('columns')} />
        </View>
        <Text style={styles.hint}>
          {t('zeroing.gridSizeHint', {
            rows: Number.parseInt(fields.rows, 10) || 1,
            columns: Number.parseInt(fields.columns, 10) || 5,
          })}
        </Text>
      </View>
    </FormModal>
  );
}

const MAX_SIZE = 10;

function isSize(text: string): boolean {
  const size = Number.parseInt(text, 10);
  return size >= 1 && size <= MAX_SIZE;
}

/** How many athletes a board's new size would leave without their place. */
function countCutOff(boardId: string, changes: Partial<BoardDetails>): number {
  const cells = rowsBy(useStore.getState().zeroingCells, 'zeroing_group_id', boardId);
  const lost = cells.filter((cell) => isCutOff(cell, changes));
  return new Set(lost.flatMap((cell) => cell.athlete_ids ?? [])).size;
}

interface SizeFieldProps {
  label: string;
  value: string;
  onChangeText: (text: string) => void;
}

/** A small number, to be typed or stepped through. */
function SizeField({ label, value, onChangeText }: SizeFieldProps) {
  const styles = useStyles();
  const size = Number.parseInt(value, 10) || 0;
  const step = (sign: string, next: number) => (
    <Pressable
      role="button"
      aria-label={`${label} ${sign}`}
      onPress={() => onChangeText(String(next))}
      style={({ pressed }) => [styles.step, pressed && styles.pressed]}
    >
      <Text style={styles.sign}>{sign}</Text>
    </Pressable>
  );
  return (
    <View style={styles.sizeField}>
      <Text aria-hidden style={styles.hint}>
        {label}
      </Text>
      <View style={styles.steps}>
        {step('−', Math.max(1, size - 1))}
        <View style={styles.fill}>
          <FormField
            aria-label={label}
            value={value}
            // Browsers let letters through.
            onChangeText={(text) => onChangeText(text.replace(/\D/g, ''))}
            inputMode="numeric"
            maxLength={2}
            {...selectOnFocus()}
            style={styles.number}
          />
        </View>
        {step('+', Math.min(MAX_SIZE, size + 1))}
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    fill: { flex: 1 },
    column: { gap: spacing.md },
    size: { flexDirection: 'row', gap: spacing.md },
    sizeField: { flex: 1, gap: spacing.xs },
    steps: { flexDirection: 'row', gap: spacing.xs },
    step: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 48,
      minHeight: 52,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    pressed: { opacity: 0.7 },
    sign: { ...typography.h3, color: colors.text },
    number: { paddingHorizontal: 0, textAlign: 'center' },
    hint: { ...typography.caption, color: colors.textSecondary },
  }),
);
