import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { type OpenQuestion, useDateTimeQuestion } from '@/platform/dateTimePicker.web';
import { addDays, daysBetween, toDateString } from '@/shared/days';
import { wholeWords } from '@/ui/hooks/useWordRoom';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { AppModal } from './AppModal';
import { clampDay } from './datePicker/calendarDays';
import { DateChooser } from './datePicker/DateChooser';
import { TimeChooser } from './datePicker/TimeChooser';
import { Pressable } from './Pressable';

/** Shows the date and time dialogs in a browser; mounted once, beside the navigator. */
export function DatePickerHost() {
  const question = useDateTimeQuestion();
  return question && <OpenDialog key={question.id} question={question} />;
}

function OpenDialog({ question }: { question: OpenQuestion }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { mode, value, minimumDate, maximumDate, answer } = question;
  // The years that Android's dialog offers too.
  const bounds = {
    first: minimumDate ? toDateString(minimumDate) : '1900-01-01',
    last: maximumDate ? toDateString(maximumDate) : '2100-12-31',
  };
  const moveTo = (date: Date, day: string) => addDays(date, daysBetween(date, day));
  const [picked, setPicked] = useState(() => {
    const start = moveTo(value, clampDay(toDateString(value), bounds));
    start.setSeconds(0, 0);
    return start;
  });
  const confirm = () => answer(picked);

  return (
    <AppModal
      visible
      placement="center"
      label={t(mode === 'date' ? 'stats.selectDate' : 'shooting.time')}
      onClose={() => answer(null)}
    >
      <ScrollView style={styles.chooser}>
        {mode === 'date' ? (
          <DateChooser
            day={toDateString(picked)}
            bounds={bounds}
            onChange={(day) => setPicked(moveTo(picked, day))}
            onConfirm={confirm}
          />
        ) : (
          <TimeChooser time={picked} onChange={setPicked} onConfirm={confirm} />
        )}
      </ScrollView>
      <View style={styles.buttons}>
        <Pressable
          role="button"
          onPress={() => answer(null)}
          style={[styles.button, styles.cancel]}
        >
          <Text style={[styles.buttonText, styles.cancelText]}>{t('common.cancel')}</Text>
        </Pressable>
        <Pressable role="button" onPress={confirm} style={[styles.button, styles.confirm]}>
          <Text style={styles.buttonText}>{t('common.ok')}</Text>
        </Pressable>
      </View>
    </AppModal>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    chooser: { flexGrow: 0 },
    buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    button: {
      flex: 1,
      ...wholeWords,
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 52,
      paddingHorizontal: spacing.sm,
      borderRadius: borderRadius.md,
    },
    cancel: { borderWidth: 1, borderColor: colors.surfaceLight },
    confirm: { backgroundColor: colors.primary },
    buttonText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textDark,
    },
    cancelText: { color: colors.text },
  }),
);
