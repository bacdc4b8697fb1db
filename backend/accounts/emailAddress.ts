import { z } from 'zod';
import { EMAIL_PATTERN } from '@/features/account/model/validators';

/**
 * As accounts have them. It holds nothing from which mail programs make names, lists and comments:
 * "a1<eva@x.org>" and "a2<eva@x.org>" would both go to Eva, past the limits for one address.
 */
export const emailAddress = z.email({ pattern: EMAIL_PATTERN }).max(254);

/** Somebody else's, in the form in which accounts are found by it. */
export const typedEmail = z.string().trim().toLowerCase().pipe(emailAddress);
