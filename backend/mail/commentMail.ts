import type { Language } from '@/i18n/languages';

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

If you don’t want these e-mails, turn them off in the app under “Personal Settings”.`,
  },
  cs: {
    subject: 'Nový komentář v deníku',
    text: ({ author, day }) => `Dobrý den,

${author} komentuje záznam v deníku z ${day}. Přečtete si to v Kestrově.

Pokud tyto e-maily nechcete dostávat, vypněte je v aplikaci pod „Osobní nastavení“.`,
  },
  de: {
    subject: 'Neuer Kommentar im Tagebuch',
    text: ({ name, author, day }) => `Guten Tag ${name},

${author} hat den Tagebucheintrag vom ${day} kommentiert. Den Kommentar lesen Sie in Kestrova.

Wenn Sie diese E-Mails nicht möchten, schalten Sie sie in der App unter „Persönliche Einstellungen“ aus.`,
  },
  pl: {
    subject: 'Nowy komentarz w dzienniku',
    text: ({ author, day }) => `Dzień dobry!

${author} komentuje wpis w dzienniku z dnia ${day}. Komentarz znajdziesz w aplikacji Kestrova.

Jeśli nie chcesz dostawać tych e-maili, wyłącz je w aplikacji w sekcji „Ustawienia osobiste”.`,
  },
  fr: {
    subject: 'Nouveau commentaire dans le journal',
    text: ({ name, author, day }) => `Bonjour ${name},

${author} a commenté l’entrée du journal du ${day}. Vous pouvez lire le commentaire dans Kestrova.

Si vous ne souhaitez plus recevoir ces e-mails, désactivez-les dans l’application, sous « Paramètres personnels ».`,
  },
};
