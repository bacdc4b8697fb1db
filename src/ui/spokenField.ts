import { createContext, useContext, useId } from 'react';
import { useTranslation } from 'react-i18next';

/** The id of the sentence above a form that tells what is wrong in its fields. */
export const FormNoticeId = createContext<string | undefined>(undefined);

interface Field {
  isRequired?: boolean;
  isWrong?: boolean;
  /** What stands below the field. */
  note?: string | null | false;
}

/** What is said of a field beyond its label: Android reads a hint, browsers the note itself. */
export function useSpokenField({ isRequired, isWrong, note }: Field) {
  const { t } = useTranslation();
  const noteId = useId();
  const formNoticeId = useContext(FormNoticeId);
  const hint = [isRequired && t('common.required'), note].filter(Boolean).join('. ');
  const spoken = {
    accessibilityHint: hint || undefined,
    'aria-required': isRequired || undefined,
    'aria-invalid': isWrong || undefined,
    'aria-describedby': note ? noteId : isWrong ? formNoticeId : undefined,
  };
  return { spoken, noteId };
}
