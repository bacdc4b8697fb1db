import { DateTimePickerAndroid } from '@react-native-community/datetimepicker';
import type { AskForDateTime } from './dateTimePicker.types';

export const askForDateTime: AskForDateTime = async (question) => {
  const { positiveColor, negativeColor, ...options } = question;
  try {
    // A dialog that is still open would take the new values over and never answer.
    await DateTimePickerAndroid.dismiss(question.mode);
  } catch {
    // There was none.
  }
  return new Promise((resolve, reject) => {
    DateTimePickerAndroid.open({
      ...options,
      positiveButton: { textColor: positiveColor },
      negativeButton: { textColor: negativeColor },
      onValueChange: (_event, date) => resolve(date),
      onDismiss: () => resolve(null),
      onError: reject,
    });
  });
};
