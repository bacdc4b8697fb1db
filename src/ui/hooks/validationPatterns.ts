import { EMAIL_PATTERN } from '@/features/account/model/validators';

/** For the `pattern` of a form's rules; each describes the whole text. */
export const validationPatterns = {
  email: EMAIL_PATTERN,
  phone: /^\+?\d{7,15}$/,
  /** Only the form YYYY-MM-DD, not whether there is such a day. */
  date: /^\d{4}-\d{2}-\d{2}$/,
  time: /^([01]?\d|2[0-3]):[0-5]\d$/,
  number: /^\d+$/,
  decimal: /^\d+(\.\d+)?$/,
};
