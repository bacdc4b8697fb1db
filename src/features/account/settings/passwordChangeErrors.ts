import type { TextKey } from '@/i18n/textKey';
import { SHORTEST_PASSWORD } from '../model/validators';

interface PasswordChange {
  current: string;
  password: string;
  confirmation: string;
}

/** Text keys by field. What kinds of characters a password needs, the server says. */
type Errors = Partial<Record<keyof PasswordChange, TextKey>>;

export function passwordChangeErrors(change: PasswordChange): Errors {
  const { current, password, confirmation } = change;
  const errors: Errors = {};
  if (!current) errors.current = 'settings.currentPasswordRequired';
  if (!password) errors.password = 'settings.newPasswordRequired';
  else if (password.length < SHORTEST_PASSWORD) errors.password = 'auth.passwordTooShort';
  if (!confirmation) errors.confirmation = 'settings.confirmPasswordRequired';
  else if (confirmation !== password) errors.confirmation = 'auth.passwordMismatch';
  return errors;
}
