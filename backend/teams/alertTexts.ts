import type { Language } from '@/i18n/languages';

type Sentence = Record<Language, (figure: number, other: number) => string>;

/** Whole percent each; the days are never few. */
export const alertTexts = {
  declined: {
    en: (before, now) => `Accuracy fell from ${before}% to ${now}%.`,
    cs: (before, now) => `Úspěšnost klesla z ${before} % na ${now} %.`,
    de: (before, now) => `Die Trefferquote ist von ${before} % auf ${now} % gesunken.`,
    pl: (before, now) => `Skuteczność spadła z ${before}% do ${now}%.`,
    fr: (before, now) => `La réussite est passée de ${before} % à ${now} %.`,
  },
  /** True as well for somebody who has never shot, or whose shooting was only ticked off. */
  inactive: {
    en: (days) => `No shots recorded in the last ${days} days.`,
    cs: (days) => `Posledních ${days} dní bez zaznamenané rány.`,
    de: (days) => `In den letzten ${days} Tagen keine Schüsse aufgezeichnet.`,
    pl: (days) => `Brak zapisanych strzałów w ostatnich ${days} dniach.`,
    fr: (days) => `Aucun tir enregistré ces ${days} derniers jours.`,
  },
  stances: {
    en: (prone, standing) => `Prone ${prone}%, standing ${standing}%.`,
    cs: (prone, standing) => `Vleže ${prone} %, vstoje ${standing} %.`,
    de: (prone, standing) => `Liegend ${prone} %, stehend ${standing} %.`,
    pl: (prone, standing) => `Leżąc ${prone}%, stojąc ${standing}%.`,
    fr: (prone, standing) => `Couché ${prone} %, debout ${standing} %.`,
  },
  ramp: {
    en: (percent) => `In the last 4 weeks load rose by ${percent}% from one week to the next.`,
    cs: (percent) => `Za poslední 4 týdny stoupla zátěž mezi dvěma týdny o ${percent} %.`,
    de: (percent) =>
      `In den letzten 4 Wochen stieg die Belastung von einer Woche zur nächsten um ${percent} %.`,
    pl: (percent) =>
      `W ostatnich 4 tygodniach obciążenie wzrosło z tygodnia na tydzień o ${percent}%.`,
    fr: (percent) =>
      `Ces 4 dernières semaines, la charge a augmenté de ${percent} % d’une semaine à l’autre.`,
  },
  spike: {
    en: (percent) => `The last 7 days brought ${percent}% of a usual week’s load.`,
    cs: (percent) => `Posledních 7 dní přineslo ${percent} % zátěže běžného týdne.`,
    de: (percent) => `Die letzten 7 Tage brachten ${percent} % der Belastung einer üblichen Woche.`,
    pl: (percent) => `Ostatnie 7 dni to ${percent}% obciążenia zwykłego tygodnia.`,
    fr: (percent) =>
      `Les 7 derniers jours représentent ${percent} % de la charge d’une semaine normale.`,
  },
  monotony: {
    en: () => 'The last 7 days were all about equally hard.',
    cs: () => 'Posledních 7 dní bylo zhruba stejně těžkých.',
    de: () => 'Die letzten 7 Tage waren alle etwa gleich anstrengend.',
    pl: () => 'W ostatnim tygodniu każdy dzień był mniej więcej tak samo ciężki.',
    fr: () => 'Les 7 derniers jours ont tous été à peu près aussi durs.',
  },
} satisfies Record<string, Sentence>;
