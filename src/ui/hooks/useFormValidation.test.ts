/*
 * Tests the rules one by one through the hook, then when a field may show its error, and last the
 * ready-made patterns with texts they must accept or refuse.
 */
import { act, renderHook } from '@testing-library/react';
import { useFormValidation, type ValidationRule } from './useFormValidation';
import { validationPatterns } from './validationPatterns';

/**
 * Shared by three rows below. A "g" pattern remembers its place when used with `test`, so it could
 * carry that from one check to the next.
 */
const letters: ValidationRule = { pattern: /[a-z]/g };

// Spaces count towards the length, so "ab " has three characters, but they don't fill a required
// field. A `maxLength` of 0 sets no limit. A custom rule's own text wins over `message`, yet it is
// asked only when the rules before it pass.
test.each<[ValidationRule, string | undefined, string | null]>([
  [{ required: true }, '  ', 'This field is required'],
  [{ required: true }, undefined, 'This field is required'],
  [{ minLength: 3 }, 'ab ', null],
  [{ minLength: 3 }, 'ab', 'Minimum 3 characters'],
  [{ maxLength: 3 }, 'abcd', 'Maximum 3 characters'],
  [{ maxLength: 0 }, 'abcd', null],
  [letters, '12', 'Invalid format'],
  [letters, 'ab', null],
  [letters, 'ab', null],
  [{ minLength: 3, message: 'Zu kurz' }, 'ab', 'Zu kurz'],
  [{ required: true, custom: (value) => `no ${value}`, message: 'Fehlt' }, 'x', 'no x'],
  [{ required: true, custom: () => 'never asked', message: 'Fehlt' }, '', 'Fehlt'],
])('%j finds in "%s" the error %s', (rule, value, error) => {
  const { result } = renderHook(() => useFormValidation({ name: rule }));
  let isValid: boolean | undefined;
  act(() => {
    isValid = result.current.validate({ name: value });
  });
  expect(result.current.errors.name).toBe(error);
  expect(isValid).toBe(error === null);
});

test('a field shows its error once the user has left it', () => {
  const { result } = renderHook(() => useFormValidation({ name: { required: true } }));
  act(() => {
    result.current.validate({});
  });
  // `validate` has found the error, but only leaving the field marks it as touched.
  expect(result.current.getError('name')).toBeNull();
  act(() => result.current.handleBlur('name', ''));
  expect(result.current.getError('name')).toBe('This field is required');
  act(() => result.current.clearErrors());
  expect(result.current.getError('name')).toBeNull();
});

/**
 * The longest part of a domain name that passes; `a${label}` has 64 characters and is refused.
 */
const label = 'a'.repeat(63);

// Each row has a pattern's name, the texts it accepts and those it refuses. The date pattern looks
// at the form only, so the 31st of February passes.
test.each<[keyof typeof validationPatterns, string[], string[]]>([
  [
    'email',
    ["o'neil+{range}@ski-club.example", `x@${label}.example`],
    ['x@club', 'x@-club.example', 'x@club-.example', `x@a${label}.example`, 'x y@club.example'],
  ],
  ['phone', ['+1234567', '123456789012345'], ['123456', '1234567890123456', '+420 123 456 789']],
  ['date', ['2026-02-31'], ['2026-2-3', '2026-02-03T00:00']],
  ['time', ['7:05', '07:05', '23:59'], ['24:00', '7:5', '7:60']],
  ['number', ['0', '60'], ['', '-1', '1.5']],
  ['decimal', ['7', '7.25'], ['.5', '7.', '1.2.3']],
])('%s', (name, accepted, refused) => {
  const accepts = (text: string) => validationPatterns[name].test(text);
  // One comparison covers both lists: a text wrongly refused would be missing, and one wrongly
  // accepted would be left over at the end.
  expect([...accepted, ...refused].filter(accepts)).toEqual(accepted);
});
