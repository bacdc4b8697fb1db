import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { isSupportedLanguage, type Language } from '@/i18n/languages';
import type { TextKey } from '@/i18n/textKey';
import type { ApiError } from '@/server/apiError';
import { authService } from '@/server/auth/authService';
import { getServerMessage } from '@/server/errorMessages';
import { toDateString } from '@/shared/days';
import { tellSuccess } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import { haptics } from '@/ui/haptics';
import { isMinor } from '../model/ageOfConsent';
import { isValidEmail, isValidPassword, SHORTEST_PASSWORD } from '../model/validators';
import { mayReplaceLastUser } from './mayReplaceLastUser';
import { isParentAwaited, type WaitingAccount, waitingAccount } from './PendingApproval';

type RegistrationField =
  | 'name'
  | 'email'
  | 'birthDate'
  | 'password'
  | 'confirmPassword'
  | 'parentEmail'
  | 'parentalConsent'
  | 'terms';

interface Fields {
  name: string;
  email: string;
  password: string;
  confirmPassword: string;
  birthDate: Date | null;
  parentEmail: string;
  hasParentsConsent: boolean;
  language: Language;
  hasAcceptedTerms: boolean;
}

/** What the user changes to put each right. */
const inputs: Record<RegistrationField, keyof Fields> = {
  name: 'name',
  email: 'email',
  birthDate: 'birthDate',
  password: 'password',
  confirmPassword: 'confirmPassword',
  parentEmail: 'parentEmail',
  parentalConsent: 'hasParentsConsent',
  terms: 'hasAcceptedTerms',
};

export type Registering = ReturnType<typeof useRegistration>;

/** The first thing that is wrong, and where. */
interface Problem {
  message: TextKey;
  fields: RegistrationField[];
}

export function useRegistration() {
  const { t, i18n } = useTranslation();
  const [fields, setFields] = useState<Fields>({
    name: '',
    email: '',
    password: '',
    confirmPassword: '',
    birthDate: null,
    parentEmail: '',
    hasParentsConsent: false,
    language: isSupportedLanguage(i18n.language) ? i18n.language : 'en',
    hasAcceptedTerms: false,
  });
  const [wrong, setWrong] = useState<ReadonlySet<RegistrationField>>(new Set());
  /** A new one for each press, though it may say the same. */
  const [message, setMessage] = useState({ text: '' });
  const [isBusy, setIsBusy] = useState(false);
  /** A minor, whose account opens when a parent has agreed. */
  const [waiting, setWaiting] = useState<WaitingAccount | null>(null);
  const isUnderAge = fields.birthDate !== null && isMinor(toDateString(fields.birthDate));

  const change = (changes: Partial<Fields>) => {
    // A password manager fills several at once.
    setFields((before) => ({ ...before, ...changes }));
    const stillWrong = [...wrong].filter((field) => !(inputs[field] in changes));
    if (stillWrong.length === wrong.size) return;
    setWrong(new Set(stillWrong));
    setMessage({ text: '' });
  };

  const register = async () => {
    haptics.medium();
    const problem = findProblem(fields, isUnderAge);
    setWrong(new Set(problem?.fields));
    if (problem) return setMessage({ text: t(problem.message) });
    const { name, email, password, language, birthDate, parentEmail } = fields;
    setIsBusy(true);
    setMessage({ text: '' });
    try {
      if (!(await mayReplaceLastUser(email))) return setIsBusy(false);
      const born = toDateString(birthDate!);
      const parent = isUnderAge ? parentEmail : null;
      const isConsentGiven = isUnderAge || undefined;
      await authService.register(name, email, password, language, born, parent, isConsentGiven);
      // The next screen asks for the address to be confirmed, and says what was sent.
      if (useStore.getState().user?.email_verified !== false) {
        tellSuccess(t('auth.registrationSuccess'));
      }
    } catch (failure) {
      if (isParentAwaited(failure as ApiError)) {
        return setWaiting({ ...waitingAccount(email, password, failure as ApiError), parentEmail });
      }
      logger.error('[RegisterScreen] Registration failed:', (failure as ApiError).message);
      const { errors } = failure as ApiError;
      setMessage({
        text:
          (errors ? Object.values(errors).flat()[0] : getServerMessage(failure)) ||
          t('common.error'),
      });
    }
    setIsBusy(false);
  };

  return { fields, change, wrong, isBusy, isUnderAge, message, register, waiting };
}

export function findProblem(fields: Fields, isUnderAge: boolean): Problem | null {
  const { email, password, parentEmail } = fields;
  const missing = (['name', 'email', 'password', 'birthDate'] as const).filter(
    (name) => !fields[name],
  );
  if (missing.length > 0) {
    const message = missing.includes('birthDate') ? 'auth.birthDateRequired' : 'auth.fillAllFields';
    return { message, fields: missing };
  }
  if (!isValidEmail(email)) return { message: 'auth.invalidEmail', fields: ['email'] };
  if (password !== fields.confirmPassword) {
    return { message: 'auth.passwordMismatch', fields: ['password', 'confirmPassword'] };
  }
  if (password.length < SHORTEST_PASSWORD) {
    return { message: 'auth.passwordTooShort', fields: ['password'] };
  }
  if (!isValidPassword(password)) return { message: 'auth.passwordWeak', fields: ['password'] };
  if (isUnderAge) {
    const parentProblem = !parentEmail
      ? 'auth.parentEmailRequired'
      : !isValidEmail(parentEmail)
        ? 'auth.invalidEmail'
        : parentEmail.toLowerCase() === email.toLowerCase()
          ? 'auth.parentEmailDifferent'
          : null;
    if (parentProblem) return { message: parentProblem, fields: ['parentEmail'] };
    if (!fields.hasParentsConsent) {
      return { message: 'auth.parentalConsentMissing', fields: ['parentalConsent'] };
    }
  }
  return fields.hasAcceptedTerms ? null : { message: 'consent.termsRequired', fields: ['terms'] };
}
