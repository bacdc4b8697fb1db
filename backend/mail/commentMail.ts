import type { Language } from '@/i18n/languages';
import { toTurnOff } from './toTurnOff';

interface Content {
  /** The reader's. */
  name: string;
  author: string;
  /** The entry's, in words. */
  day: string;
}

interface Letter {
  subject: string;
  text: (content: Content) => string;
}

/** Says that there is a comment, never what it says: a diary tells of someone's health. */
export const commentMail: Record<Language, Letter> = {
  en: {
    subject: 'New comment in the diary',
    text: ({ name, author, day }) => `Hello ${name},

${author} commented on the diary entry of ${day}. You can read it in Kestrova.

${toTurnOff.en}`,
  },
  cs: {
    subject: 'Nový komentář v deníku',
    text: ({ author, day }) => `Dobrý den,

${author} komentuje záznam v deníku z ${day}. Přečtete si to v Kestrově.

${toTurnOff.cs}`,
  },
  de: {
    subject: 'Neuer Kommentar im Tagebuch',
    text: ({ name, author, day }) => `Guten Tag ${name},

${author} hat den Tagebucheintrag vom ${day} kommentiert. Den Kommentar lesen Sie in Kestrova.

${toTurnOff.de}`,
  },
  pl: {
    subject: 'Nowy komentarz w dzienniku',
    text: ({ author, day }) => `Dzień dobry!

${author} komentuje wpis w dzienniku z dnia ${day}. Komentarz znajdziesz w aplikacji Kestrova.

${toTurnOff.pl}`,
  },
  fr: {
    subject: 'Nouveau commentaire dans le journal',
    text: ({ name, author, day }) => `Bonjour ${name},

${author} a commenté l’entrée du journal du ${day}. Vous pouvez lire le commentaire dans Kestrova.

${toTurnOff.fr}`,
  },
};
