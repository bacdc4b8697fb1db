import { trainingPlans as cs } from '@/i18n/cs/trainingPlans';
import { trainingPlans as de } from '@/i18n/de/trainingPlans';
import { trainingPlans as en } from '@/i18n/en/trainingPlans';
import { trainingPlans as fr } from '@/i18n/fr/trainingPlans';
import type { Language } from '@/i18n/languages';
import { trainingPlans as pl } from '@/i18n/pl/trainingPlans';
import type { Texts } from '../http/refusal';

/** The app's own words. */
export const planTexts = { en, cs, de, pl, fr };

type PlanTexts = (typeof planTexts)[Language];

/** One of them in all languages. */
export const inAllLanguages = (text: (texts: PlanTexts) => string): Texts => ({
  en: text(en),
  cs: text(cs),
  de: text(de),
  pl: text(pl),
  fr: text(fr),
});
