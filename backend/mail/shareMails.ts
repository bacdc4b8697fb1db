import type { ShareableType } from '@/features/sharing/model/shares';
import type { Language } from '@/i18n/languages';
import type { Mail } from './sendMail';
import { toTurnOff } from './toTurnOff';

type Letter = Omit<Mail, 'to'>;

interface Share {
  /** The reader's. */
  name: string;
  sharer: string;
  item: string;
  link: string;
}

interface Invitation {
  sharer: string;
  kind: ShareableType;
  link: string;
}

/** To somebody with an account, who sees the item from now on. */
export const shareMail = (language: Language, share: Share): Letter => shares[language](share);

/** To an address without one. */
export const invitationMail = (language: Language, { sharer, kind, link }: Invitation): Letter =>
  invitations[language]({ sharer, what: kinds[language][kind], link });

const shares: Record<Language, (share: Share) => Letter> = {
  en: ({ name, sharer, item, link }) => ({
    subject: `${sharer} has shared something with you`,
    text: `Hello ${name},

${sharer} has shared “${item}” with you. You will find it in Kestrova:

${link}

${toTurnOff.en}`,
  }),
  cs: ({ sharer, item, link }) => ({
    subject: `${sharer} s vámi něco sdílí`,
    text: `Dobrý den,

${sharer} s vámi sdílí „${item}“. Najdete to v Kestrově:

${link}

${toTurnOff.cs}`,
  }),
  de: ({ name, sharer, item, link }) => ({
    subject: `${sharer} teilt etwas mit Ihnen`,
    text: `Guten Tag ${name},

${sharer} teilt „${item}“ mit Ihnen. Sie finden es in Kestrova:

${link}

${toTurnOff.de}`,
  }),
  pl: ({ sharer, item, link }) => ({
    subject: `${sharer} coś Ci udostępnia`,
    text: `Dzień dobry!

${sharer} udostępnia Ci „${item}”. Znajdziesz to w aplikacji Kestrova:

${link}

${toTurnOff.pl}`,
  }),
  fr: ({ name, sharer, item, link }) => ({
    subject: `${sharer} partage quelque chose avec vous`,
    text: `Bonjour ${name},

${sharer} partage « ${item} » avec vous. Vous le trouvez dans Kestrova :

${link}

${toTurnOff.fr}`,
  }),
};

const kinds: Record<Language, Record<ShareableType, string>> = {
  en: {
    athlete: 'an athlete’s profile',
    event: 'an event',
    team: 'a team',
    equipment: 'equipment',
  },
  cs: { athlete: 'profil sportovce', event: 'akci', team: 'tým', equipment: 'vybavení' },
  de: {
    athlete: 'ein Athletenprofil',
    event: 'einen Termin',
    team: 'ein Team',
    equipment: 'Ausrüstung',
  },
  pl: { athlete: 'profil zawodnika', event: 'wydarzenie', team: 'drużynę', equipment: 'sprzęt' },
  fr: {
    athlete: 'un profil d’athlète',
    event: 'un événement',
    team: 'une équipe',
    equipment: 'du matériel',
  },
};

const invitations: Record<
  Language,
  (invitation: { sharer: string; what: string; link: string }) => Letter
> = {
  en: ({ sharer, what, link }) => ({
    subject: `${sharer} invites you to Kestrova`,
    text: `Hello,

${sharer} would like to share ${what} with you in Kestrova, the app for biathletes and their coaches. Register with this e-mail address and confirm it, and you will see it:

${link}

The invitation is good for 30 days. If you don’t know ${sharer}, just ignore this e-mail.`,
  }),
  cs: ({ sharer, what, link }) => ({
    subject: `${sharer} vás zve do Kestrovy`,
    text: `Dobrý den,

${sharer} s vámi chce sdílet ${what} v Kestrově, aplikaci pro biatlonisty a jejich trenéry. Zaregistrujte se s touto e-mailovou adresou, potvrďte ji a uvidíte to:

${link}

Pozvánka platí 30 dní. Pokud odesílatele neznáte, nemusíte nic dělat.`,
  }),
  de: ({ sharer, what, link }) => ({
    subject: `${sharer} lädt Sie zu Kestrova ein`,
    text: `Guten Tag,

${sharer} möchte ${what} mit Ihnen teilen, und zwar in Kestrova, der App für Biathleten und ihre Trainer. Registrieren Sie sich mit dieser E-Mail-Adresse und bestätigen Sie sie, dann sehen Sie es:

${link}

Die Einladung gilt 30 Tage. Wenn Sie den Absender nicht kennen, brauchen Sie nichts zu tun.`,
  }),
  pl: ({ sharer, what, link }) => ({
    subject: `${sharer} zaprasza do aplikacji Kestrova`,
    text: `Dzień dobry!

${sharer} chce udostępnić Ci ${what} w Kestrovie, aplikacji dla biathlonistów i ich trenerów. Zarejestruj się z tym adresem e-mail i potwierdź go, aby to zobaczyć:

${link}

Zaproszenie jest ważne 30 dni. Jeśli nie znasz nadawcy, po prostu zignoruj tę wiadomość.`,
  }),
  fr: ({ sharer, what, link }) => ({
    subject: `${sharer} vous invite sur Kestrova`,
    text: `Bonjour,

${sharer} souhaite partager ${what} avec vous sur Kestrova, l’application des biathlètes et de leurs entraîneurs. Inscrivez-vous avec cette adresse e-mail et confirmez-la pour le voir :

${link}

L’invitation est valable 30 jours. Si vous ne connaissez pas cette personne, ignorez simplement cet e-mail.`,
  }),
};
