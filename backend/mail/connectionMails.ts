import type { Language } from '@/i18n/languages';
import type { Mail } from './sendMail';
import { toTurnOff } from './toTurnOff';

type Letter = Omit<Mail, 'to'>;

interface Invitation {
  coach: string;
  link: string;
}

interface Request {
  coach: string;
  /** Who asks. Anybody can choose a name, so the address stands beside it. */
  name: string;
  email: string;
  athlete: string;
  link: string;
}

/** A coach asks somebody to connect their account with the profile that the coach keeps. */
export const invitationMail = (language: Language, invitation: Invitation): Letter =>
  invitations[language](invitation);

/** Somebody asks a coach to be connected with a profile. */
export const requestMail = (language: Language, request: Request): Letter =>
  requests[language](request);

const invitations: Record<Language, (invitation: Invitation) => Letter> = {
  en: ({ coach, link }) => ({
    subject: `${coach} invites you to your athlete profile`,
    text: `Hello,

${coach} keeps an athlete profile of you in Kestrova, the app for biathletes and their coaches. Accept the invitation to see and manage it from your own account:

${link}

The link works for 30 days. If you don’t know ${coach}, just ignore this e-mail.`,
  }),
  cs: ({ coach, link }) => ({
    subject: `${coach} vás zve k vašemu profilu sportovce`,
    text: `Dobrý den,

${coach} vede váš profil sportovce v Kestrově, aplikaci pro biatlonisty a jejich trenéry. Přijměte pozvánku a profil povedete ze svého účtu:

${link}

Odkaz platí 30 dní. Pokud odesílatele neznáte, nemusíte nic dělat.`,
  }),
  de: ({ coach, link }) => ({
    subject: `${coach} lädt Sie zu Ihrem Athletenprofil ein`,
    text: `Guten Tag,

${coach} führt ein Athletenprofil von Ihnen in Kestrova, der App für Biathleten und ihre Trainer. Nehmen Sie die Einladung an, dann sehen und führen Sie es mit Ihrem eigenen Konto:

${link}

Der Link gilt 30 Tage. Wenn Sie den Absender nicht kennen, brauchen Sie nichts zu tun.`,
  }),
  pl: ({ coach, link }) => ({
    subject: `${coach} zaprasza Cię do Twojego profilu zawodnika`,
    text: `Dzień dobry!

${coach} prowadzi Twój profil zawodnika w Kestrovie, aplikacji dla biathlonistów i ich trenerów. Przyjmij zaproszenie, aby zobaczyć go i prowadzić ze swojego konta:

${link}

Link jest ważny 30 dni. Jeśli nie znasz nadawcy, po prostu zignoruj tę wiadomość.`,
  }),
  fr: ({ coach, link }) => ({
    subject: `${coach} vous invite à votre profil d’athlète`,
    text: `Bonjour,

${coach} tient un profil d’athlète à votre nom sur Kestrova, l’application des biathlètes et de leurs entraîneurs. Acceptez l’invitation pour le voir et le tenir avec votre propre compte :

${link}

Le lien est valable 30 jours. Si vous ne connaissez pas cette personne, ignorez simplement cet e-mail.`,
  }),
};

const requests: Record<Language, (request: Request) => Letter> = {
  en: ({ coach, name, email, athlete, link }) => ({
    subject: `${name} asks for a profile`,
    text: `Hello ${coach},

${name} (${email}) would like to be connected with the profile of ${athlete}. If you know this address, approve the request on the athlete’s page in Kestrova:

${link}

${toTurnOff.en}`,
  }),
  cs: ({ name, email, athlete, link }) => ({
    subject: `${name} žádá o profil`,
    text: `Dobrý den,

${name} (${email}) se chce propojit s profilem: ${athlete}. Pokud tu adresu znáte, potvrďte žádost na stránce sportovce v Kestrově:

${link}

${toTurnOff.cs}`,
  }),
  de: ({ coach, name, email, athlete, link }) => ({
    subject: `${name} fragt nach einem Profil`,
    text: `Guten Tag ${coach},

${name} (${email}) möchte mit dem Profil von ${athlete} verbunden werden. Wenn Sie diese Adresse kennen, bestätigen Sie die Anfrage in Kestrova auf der Seite des Athleten:

${link}

${toTurnOff.de}`,
  }),
  pl: ({ name, email, athlete, link }) => ({
    subject: `${name} prosi o profil`,
    text: `Dzień dobry!

${name} (${email}) chce połączyć się z profilem: ${athlete}. Jeśli znasz ten adres, potwierdź prośbę na stronie zawodnika w aplikacji Kestrova:

${link}

${toTurnOff.pl}`,
  }),
  fr: ({ coach, name, email, athlete, link }) => ({
    subject: `${name} demande un profil`,
    text: `Bonjour ${coach},

${name} (${email}) souhaite être relié au profil de ${athlete}. Si vous connaissez cette adresse, acceptez la demande sur la page de l’athlète dans Kestrova :

${link}

${toTurnOff.fr}`,
  }),
};
