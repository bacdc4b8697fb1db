import { useState } from 'react';

export interface ValidationRule {
  required?: boolean;
  minLength?: number;
  maxLength?: number;
  pattern?: RegExp;
  /** Asked last; gives an error text or null. */
  custom?: (value: string) => string | null;
  /** Replaces the built-in messages, which are English in every language. */
  message?: string;
}

/** Checks a form's fields, each when it is left and all before saving. */
export function useFormValidation<Field extends string>(
  rules: Partial<Record<Field, ValidationRule>>,
) {
  const [errors, setErrors] = useState<Partial<Record<Field, string | null>>>({});
  const [touched, setTouched] = useState<Partial<Record<Field, boolean>>>({});

  /** Whether every field that has a rule is valid. */
  const validate = (values: Partial<Record<Field, string>>): boolean => {
    const found: typeof errors = {};
    for (const name of Object.keys(rules) as Field[]) {
      found[name] = errorOf(values[name] ?? '', rules[name]);
    }
    setErrors(found);
    return Object.values(found).every((error) => error === null);
  };

  const validateSingleField = (name: Field, value: string) =>
    setErrors((current) => ({ ...current, [name]: errorOf(value, rules[name]) }));

  const handleBlur = (name: Field, value: string) => {
    setTouched((current) => ({ ...current, [name]: true }));
    validateSingleField(name, value);
  };

  const clearErrors = () => {
    setErrors({});
    setTouched({});
  };

  /** A field that the user has not left yet shows no error. */
  const getError = (name: Field): string | null => (touched[name] && errors[name]) || null;

  return { errors, touched, validate, validateSingleField, handleBlur, clearErrors, getError };
}

function errorOf(value: string, rule: ValidationRule = {}): string | null {
  const { required, minLength, maxLength, pattern, custom, message } = rule;
  if (required && !value.trim()) return message || 'This field is required';
  if (minLength && value.length < minLength) return message || `Minimum ${minLength} characters`;
  if (maxLength && value.length > maxLength) return message || `Maximum ${maxLength} characters`;
  // Not `test`: with a "g" pattern that would go on where the last check ended.
  if (pattern && value.search(pattern) < 0) return message || 'Invalid format';
  return custom?.(value) ?? null;
}
