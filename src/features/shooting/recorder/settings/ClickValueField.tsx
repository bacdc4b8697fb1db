import { useEffect, useEffectEvent, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, TextInput } from 'react-native';
import { selectOnFocus } from '@/platform/selectOnFocus';
import { numberForField } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { DEFAULT_CLICK_VALUE_MM, readClickValueMm } from '../../model/rifles';

interface Props {
  value: number;
  onChange: (millimetres: number) => void;
}

/** Takes what was written once the user has finished, and shows what it made of it. */
export function ClickValueField({ value, onChange }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const [text, setText] = useState(numberForField(value));
  const commit = () => {
    const read = readClickValueMm(text);
    setText(numberForField(read));
    if (read !== value) onChange(read);
  };
  // The back key closes the settings without taking the focus from the field first.
  const commitAtEnd = useEffectEvent(commit);
  useEffect(() => () => commitAtEnd(), []);
  return (
    <TextInput
      aria-label={t('shooting.defaultClickValue')}
      inputMode="decimal"
      placeholder={numberForField(DEFAULT_CLICK_VALUE_MM)}
      placeholderTextColor={colors.textSecondary}
      {...selectOnFocus()}
      value={text}
      onChangeText={setText}
      onBlur={commit}
      style={styles.input}
    />
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    input: {
      ...typography.body,
      alignSelf: 'flex-start',
      minWidth: 72,
      width: 96,
      textAlign: 'center',
      minHeight: 48,
      borderRadius: borderRadius.md,
      borderWidth: 2,
      borderColor: colors.surfaceLight,
      color: colors.text,
      backgroundColor: colors.background,
    },
  }),
);
