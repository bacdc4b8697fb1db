import { auth as csAuth } from '@/i18n/cs/auth';
import { security as csSecurity } from '@/i18n/cs/security';
import { auth as deAuth } from '@/i18n/de/auth';
import { security as deSecurity } from '@/i18n/de/security';
import { auth as enAuth } from '@/i18n/en/auth';
import { security as enSecurity } from '@/i18n/en/security';
import { auth as frAuth } from '@/i18n/fr/auth';
import { security as frSecurity } from '@/i18n/fr/security';
import { auth as plAuth } from '@/i18n/pl/auth';
import { security as plSecurity } from '@/i18n/pl/security';
import type { Texts } from '../http/refusal';

const en = { ...enSecurity, ...enAuth };
const cs: typeof en = { ...csSecurity, ...csAuth };
const de: typeof en = { ...deSecurity, ...deAuth };
const pl: typeof en = { ...plSecurity, ...plAuth };
const fr: typeof en = { ...frSecurity, ...frAuth };

/** The words of the app's own sign-in screens, for refusals that say the same. */
export function appText(key: keyof typeof en): Texts {
  return { en: en[key], cs: cs[key], de: de[key], pl: pl[key], fr: fr[key] };
}
