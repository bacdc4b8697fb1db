import { toDateString } from '@/shared/days';

export const EMAIL_PATTERN =
  /^[a-zA-Z0-9.!#$%&'*+/=?^_`{|}~-]+@[a-zA-Z0-9](?:[a-zA-Z0-9-]{0,61}[a-zA-Z0-9])?(?:\.[a-zA-Z0-9](?:[a-zA-Z0-9-]{0,61}[a-zA-Z0-9])?)+$/;

export const SHORTEST_PASSWORD = 8;

const PASSWORD_CLASSES = [/[A-Z]/, /[a-z]/, /[0-9]/, /[!@#$%^&*()_+\-=[\]{};':"\\|,.<>/?]/];

/** The texts for the user, by their keys. */
export const validationMessages = {
  emailInvalid: 'auth.invalidEmail',
  passwordTooShort: 'auth.passwordTooShort',
  passwordWeak: 'auth.passwordWeak',
  passwordMismatch: 'auth.passwordMismatch',
  fieldRequired: 'auth.fieldRequired',
} as const;

export interface ValidationResult {
  isValid: boolean;
  error: (typeof validationMessages)[keyof typeof validationMessages] | null;
}

const valid: ValidationResult = { isValid: true, error: null };
const invalid = (name: keyof typeof validationMessages): ValidationResult => ({
  isValid: false,
  error: validationMessages[name],
});

/** Nothing is trimmed: callers who accept blanks around an address take them off. */
export function isValidEmail(text: string): boolean {
  return EMAIL_PATTERN.test(text);
}

export function isValidPassword(password: string): boolean {
  return (
    password.length >= SHORTEST_PASSWORD && PASSWORD_CLASSES.every((kind) => kind.test(password))
  );
}

export function isRequired(text?: string | null): boolean {
  return Boolean(text?.trim());
}

export function validateEmail(text?: string | null): ValidationResult {
  if (!text || !isRequired(text)) return invalid('fieldRequired');
  return isValidEmail(text) ? valid : invalid('emailInvalid');
}

export function validatePassword(password?: string | null): ValidationResult {
  if (!password || !isRequired(password)) return invalid('fieldRequired');
  if (password.length < SHORTEST_PASSWORD) return invalid('passwordTooShort');
  return isValidPassword(password) ? valid : invalid('passwordWeak');
}

export function validatePasswordMatch(password: string, confirmation: string): ValidationResult {
  return password === confirmation ? valid : invalid('passwordMismatch');
}

/** Both bounds belong to the range; what is left out is in any. */
export function isInRange(value: number | null | undefined, min: number, max: number): boolean {
  return value == null || (value >= min && value <= max);
}

export function isValidWeight(kilograms?: number | null): boolean {
  return isInRange(kilograms, 20, 200);
}

export function isValidHeight(centimetres?: number | null): boolean {
  return isInRange(centimetres, 50, 250);
}

/** `date` is a day as records store it, or an instant. */
export function isNotFutureDate(date?: string | null, now: Date = new Date()): boolean {
  if (!date) return true;
  return !Number.isNaN(Date.parse(date)) && toDateString(date) <= toDateString(now);
}
