import { Appearance } from 'react-native';
import { askForDateTime } from '@/platform/dateTimePicker';
import type { DateTimeQuestion } from '@/platform/dateTimePicker.types';
import { parseDate } from '@/shared/days';
import { logger } from '@/shared/logger';
import { isLightColor } from '@/ui/theme/tokens';

interface Options extends Omit<DateTimeQuestion, 'value'> {
  /** Now when it is missing or invalid. */
  value?: Date | null;
  /** Not called when the user cancels. */
  onPicked: (date: Date) => void;
  /** The caller's tag in the log. */
  source?: string;
}

/** Opens the system's date or time dialog; in a browser the app's own. The bounds are for dates. */
export function openAndroidPicker(options: Options): void {
  const { mode, onPicked, minimumDate, maximumDate, source = 'DatePickerField' } = options;
  const value = parseDate(options.value);
  askForDateTime({
    mode,
    value,
    ...(mode === 'date' && { minimumDate, maximumDate }),
    positiveColor: ifReadable(options.positiveColor),
    negativeColor: ifReadable(options.negativeColor),
  }).then(
    (picked) => {
      if (picked) onPicked(picked);
    },
    (error) => logger.warn(`[${source}] Android picker failed to open`, mode, error),
  );
  logger.debug(`[${source}] opened Android picker`, mode, value.toISOString());
}

/** What stands out from the dialog, which is as light or dark as the app. */
function ifReadable(color?: string): string | undefined {
  const isDialogDark = Appearance.getColorScheme() === 'dark';
  return color && isLightColor(color) === isDialogDark ? color : undefined;
}
