import IconClock from '@tabler/icons-react-native/IconClock';
import { useTranslation } from 'react-i18next';
import { formatClock, formatDateDigits } from '@/shared/dateFormat';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { openAndroidPicker } from './openAndroidPicker';
import { PickerField } from './PickerField';

type Mode = 'date' | 'time' | 'datetime';

interface Props {
  label?: string;
  /** See `PickerField`. */
  about?: string;
  value?: Date | null;
  onChange: (date: Date) => void;
  mode?: Mode;
  error?: string;
  /** Gives way to the error. */
  hint?: string;
  required?: boolean;
  /** For the date only. */
  minimumDate?: Date;
  maximumDate?: Date;
  disabled?: boolean;
  placeholder?: string;
  /** Shown pale while nothing is chosen; the choice begins there. */
  example?: Date | null;
  /** Where the choice of a date begins while there is none; without it, today. */
  usualDate?: Date;
  /** For dense rows. */
  compact?: boolean;
}

/** The form control for a date, a time or both. */
export function DatePickerField(props: Props) {
  const { label, onChange, mode = 'date', error, hint, disabled = false, compact } = props;
  const { t } = useTranslation();
  const colors = useColors();
  const value = props.value && !Number.isNaN(props.value.getTime()) ? props.value : null;
  const invitation = props.placeholder ?? t('stats.selectDate');
  const shown = value ?? props.example;
  const Icon = mode === 'time' ? IconClock : CalendarIcon;

  const open = () => {
    const dialog = {
      minimumDate: props.minimumDate,
      maximumDate: props.maximumDate,
      positiveColor: colors.primary,
      negativeColor: colors.textSecondary,
    };
    const pickTime = (date: Date | null) =>
      openAndroidPicker({ ...dialog, mode: 'time', value: date, onPicked: onChange });
    if (mode === 'time') pickTime(shown ?? null);
    else {
      const onPicked = mode === 'datetime' ? pickTime : onChange;
      openAndroidPicker({ ...dialog, mode: 'date', value: value ?? props.usualDate, onPicked });
    }
  };

  return (
    <PickerField
      label={label}
      about={props.about}
      required={props.required}
      text={shown ? written(shown, mode) : invitation}
      spokenText={value ? undefined : invitation}
      isEmpty={!value}
      icon={<Icon size={compact ? 16 : 20} color={colors.textSecondary} />}
      error={error}
      hint={hint}
      spokenHint={hint ?? (mode === 'time' ? undefined : t('stats.selectDate'))}
      disabled={disabled}
      compact={compact}
      onPress={open}
    />
  );
}

function written(value: Date, mode: Mode): string {
  if (mode === 'time') return formatClock(value);
  const date = formatDateDigits(value);
  return mode === 'datetime' ? `${date} ${formatClock(value)}` : date;
}
