import IconEdit from '@tabler/icons-react-native/IconEdit';
import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { FormField } from '@/ui/components/FormField';
import { FormModal } from '@/ui/components/FormModal';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { StopwatchLap } from './model/stopwatchState';

interface Props {
  /** Open while there is one. */
  lap: StopwatchLap | null;
  onSave: (lapNumber: number, note: string) => void;
  onClose: () => void;
}

const LONGEST_NOTE = 200;

export function LapNoteModal({ lap, onSave, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [note, setNote] = useState('');
  useEffect(() => setNote(lap?.note ?? ''), [lap]);
  const save = () => {
    if (lap) onSave(lap.lap_number, note.trim());
    onClose();
  };
  return (
    <FormModal
      narrow
      visible={lap !== null}
      onClose={onClose}
      onSave={save}
      title={t(lap?.note ? 'stopwatch.editNote' : 'stopwatch.addNote')}
      icon={<IconEdit color={colors.textAccent} />}
    >
      <Text style={styles.lap}>
        {t('stopwatch.lapNumber')} {lap?.lap_number}
      </Text>
      <FormField
        aria-label={t('stopwatch.note')}
        placeholder={t('stopwatch.note')}
        value={note}
        onChangeText={setNote}
        maxLength={LONGEST_NOTE}
        multiline
        autoFocus
        style={styles.field}
      />
    </FormModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    lap: {
      marginBottom: spacing.md,
      textAlign: 'center',
      ...typography.body,
      color: colors.textSecondary,
    },
    field: { minHeight: 100, textAlignVertical: 'top' },
  }),
);
