import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, successFill, typography } from '@/ui/theme/tokens';
import { askToRetrySave } from './commands';
import { IconPress } from './controls/IconPress';
import type { SaveState } from './engine/StoredTargets';
import { useBookState, useTargetBook } from './useRecorder';

const signs = { saving: '↻', saved: '✓', error: '!' } as const;
const labels = {
  saving: 'common.saving',
  saved: 'common.saved',
  error: 'shooting.saveFailed',
} as const satisfies Record<Exclude<SaveState, 'idle'>, string>;

/** Of the targets that are open around it. What it calls saved lies on the device. */
export function SaveIndicator() {
  const { t } = useTranslation();
  const styles = useStyles();
  const book = useTargetBook();
  const saveState = useBookState((state) => state.saveState);
  if (saveState === 'idle') return null;
  return (
    <IconPress
      testID="recorder-save-state"
      label={t(labels[saveState])}
      disabled={saveState !== 'error'}
      onPress={() => askToRetrySave(book)}
      style={styles.saveArea}
    >
      <View style={[styles.save, styles[saveState]]}>
        <Text allowFontScaling={false} style={styles.sign}>
          {signs[saveState]}
        </Text>
      </View>
    </IconPress>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    saveArea: { width: 44, height: 44 },
    save: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 18,
      height: 18,
      borderRadius: borderRadius.full,
    },
    saving: { backgroundColor: colors.warning },
    saved: { backgroundColor: successFill },
    error: { backgroundColor: colors.error },
    sign: { fontSize: 10, fontWeight: typography.weights.bold, color: colors.textDark },
  }),
);
