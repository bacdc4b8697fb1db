import { useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { formatLongDate } from '@/shared/dateFormat';
import { FormModal } from '@/ui/components/FormModal';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { PickerField } from '@/ui/components/PickerField';
import { Wheel } from '@/ui/components/Wheel';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import {
  applyWheelChange,
  birthYearOptions,
  clampToBounds,
  daysInMonth,
  defaultBirthDate,
  fromYearMonthDay,
  monthLabels,
  toYearMonthDay,
  type YearMonthDay,
} from '../model/birthDate';

interface Props {
  label?: string;
  value: Date | null;
  onChange: (date: Date) => void;
  error?: string | null;
  /** Gives way to the error. */
  hint?: string;
  required?: boolean;
  minimumDate?: Date;
  maximumDate?: Date;
  disabled?: boolean;
  placeholder?: string;
  testID?: string;
}

/** Decades back are quicker to reach on wheels than in a calendar. */
export function BirthDateField(props: Props) {
  const { label, value, onChange, error, hint, minimumDate, maximumDate, disabled = false } = props;
  const { t } = useTranslation();
  const fieldStyles = useFieldStyles();
  const colors = useColors();
  const [wheels, setWheels] = useState<YearMonthDay | null>(null);
  // A wheel takes its time to come to rest, and "Done" may be pressed before.
  const passing = useRef<Partial<YearMonthDay>>({});
  const text = value ? formatLongDate(value) : (props.placeholder ?? t('auth.selectBirthDate'));

  const open = () => {
    passing.current = {};
    setWheels(toYearMonthDay(value ?? defaultBirthDate(minimumDate, maximumDate)));
  };
  const turn = (change: Partial<YearMonthDay>) => {
    passing.current = {};
    setWheels((before) => before && applyWheelChange(before, change));
  };
  const close = () => setWheels(null);
  const accept = () => {
    if (wheels) {
      const date = fromYearMonthDay(applyWheelChange(wheels, passing.current));
      onChange(clampToBounds(date, minimumDate, maximumDate));
    }
    close();
  };

  return (
    <>
      <PickerField
        label={label}
        required={props.required}
        text={text}
        isEmpty={!value}
        icon={<CalendarIcon size={20} color={colors.textSecondary} />}
        error={error}
        hint={hint}
        disabled={disabled}
        onPress={open}
        testID={props.testID}
        style={styles.field}
        boxStyle={fieldStyles.button}
      />
      <FormModal
        visible={wheels !== null}
        title={label ?? t('auth.birthDate')}
        icon={<CalendarIcon color={colors.textAccent} />}
        saveLabel={t('common.done')}
        onSave={accept}
        onClose={close}
        narrow
      >
        {wheels && (
          <Wheels
            wheels={wheels}
            years={birthYearOptions(minimumDate, maximumDate)}
            onTurn={turn}
            onPass={(change) => {
              passing.current = change;
            }}
          />
        )}
      </FormModal>
    </>
  );
}

interface WheelsProps {
  wheels: YearMonthDay;
  years: number[];
  onTurn: (change: Partial<YearMonthDay>) => void;
  onPass: (change: Partial<YearMonthDay>) => void;
}

function Wheels({ wheels, years, onTurn, onPass }: WheelsProps) {
  const { t, i18n } = useTranslation();
  const { year, month, day } = wheels;
  const days = Array.from({ length: daysInMonth(year, month) }, (_, index) => index + 1);
  const months = monthLabels(i18n.language || 'en');
  const asDigits = (value: number) => ({ value, label: String(value) });
  return (
    <View style={styles.wheels}>
      <Wheel
        label={t('common.year')}
        options={years.map(asDigits)}
        value={year}
        onChange={(chosen) => onTurn({ year: chosen })}
        onPass={(passed) => onPass({ year: passed })}
        testID="birth-date-year"
      />
      <Wheel
        label={t('common.month')}
        options={months.map((label, index) => ({ value: index + 1, label }))}
        value={month}
        onChange={(chosen) => onTurn({ month: chosen })}
        onPass={(passed) => onPass({ month: passed })}
        testID="birth-date-month"
      />
      <Wheel
        label={t('common.day')}
        options={days.map(asDigits)}
        value={day}
        onChange={(chosen) => onTurn({ day: chosen })}
        onPass={(passed) => onPass({ day: passed })}
        testID="birth-date-day"
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { marginBottom: 0 },
  wheels: { flexDirection: 'row', gap: spacing.sm },
});
