import type { Texts } from '../http/refusal';

/** How mails end that the user can do without. */
export const toTurnOff: Texts = {
  en: 'If you don’t want these e-mails, turn them off in the app under “Personal Settings”.',
  cs: 'Pokud tyto e-maily nechcete dostávat, vypněte je v aplikaci pod „Osobní nastavení“.',
  de: 'Wenn Sie diese E-Mails nicht möchten, schalten Sie sie in der App unter „Persönliche Einstellungen“ aus.',
  pl: 'Jeśli nie chcesz dostawać tych e-maili, wyłącz je w aplikacji w sekcji „Ustawienia osobiste”.',
  fr: 'Si vous ne souhaitez plus recevoir ces e-mails, désactivez-les dans l’application, sous « Paramètres personnels ».',
};
