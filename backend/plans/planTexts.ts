import { trainingPlans as cs } from '@/i18n/cs/trainingPlans';
import { trainingPlans as de } from '@/i18n/de/trainingPlans';
import { trainingPlans as en } from '@/i18n/en/trainingPlans';
import { trainingPlans as fr } from '@/i18n/fr/trainingPlans';
import { trainingPlans as pl } from '@/i18n/pl/trainingPlans';
import type { Texts } from '../http/refusal';

type PlanTexts = Pick<typeof en, 'statusErrors'>;

/** One of the app's own texts. */
export const inAllLanguages = (text: (texts: PlanTexts) => string): Texts => ({
  en: text(en),
  cs: text(cs),
  de: text(de),
  pl: text(pl),
  fr: text(fr),
});
