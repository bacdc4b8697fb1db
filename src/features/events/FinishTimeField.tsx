import { useTranslation } from 'react-i18next';
import type { TextInputProps } from 'react-native';
import { finishTimeMsToString } from '@/shared/durations';
import { clockTyping, FormField } from '@/ui/components/FormField';
import { isDoubtfullyShort, parseFinishTime } from './model/finishTime';

interface Props extends Omit<TextInputProps, 'style'> {
  value: string;
  hint?: string;
}

/** A race time, as people type it. */
export function FinishTimeField({ hint, ...input }: Props) {
  const { t } = useTranslation();
  const isDoubtful = isDoubtfullyShort(input.value);
  const time = finishTimeMsToString(parseFinishTime(input.value));
  return (
    <FormField
      label={t('events.finishTime')}
      placeholder={t('events.finishTimePlaceholder')}
      {...clockTyping}
      isDoubtful={isDoubtful}
      hint={isDoubtful ? t('events.finishTimeShort', { time }) : hint}
      {...input}
    />
  );
}
