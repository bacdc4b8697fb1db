import type { Language } from '@/i18n/languages';

interface Person {
  name: string;
  link: string;
}

interface Letter {
  subject: string;
  text: (person: Person) => string;
}

/** To a new user, or one who asks for the link again. Nobody knows yet whether they typed this name. */
const verification: Record<Language, Letter> = {
  en: {
    subject: 'Confirm your e-mail address',
    text: ({ link }) => `Hello,

welcome to Kestrova! Please confirm your e-mail address here:

${link}

The link works for 24 hours. If you did not register, the same page deletes the account.`,
  },
  cs: {
    subject: 'Potvrďte svůj e-mail',
    text: ({ link }) => `Dobrý den,

vítejte v Kestrově! Potvrďte prosím svou e-mailovou adresu tady:

${link}

Odkaz platí 24 hodin. Pokud účet nezakládáte vy, můžete ho na stejné stránce smazat.`,
  },
  de: {
    subject: 'Bestätigen Sie Ihre E-Mail-Adresse',
    text: ({ link }) => `Guten Tag,

willkommen bei Kestrova! Bitte bestätigen Sie hier Ihre E-Mail-Adresse:

${link}

Der Link gilt 24 Stunden. Falls Sie sich nicht registriert haben, können Sie das Konto auf derselben Seite löschen.`,
  },
  pl: {
    subject: 'Potwierdź swój adres e-mail',
    text: ({ link }) => `Dzień dobry!

Witamy w aplikacji Kestrova! Potwierdź swój adres e-mail tutaj:

${link}

Link jest ważny 24 godziny. Jeśli to nie Ty zakładasz konto, możesz je usunąć na tej samej stronie.`,
  },
  fr: {
    subject: 'Confirmez votre adresse e-mail',
    text: ({ link }) => `Bonjour,

Bienvenue sur Kestrova ! Confirmez votre adresse e-mail ici :

${link}

Le lien est valable 24 heures. Si cette inscription ne vient pas de vous, vous pouvez supprimer le compte sur la même page.`,
  },
};

const newPassword: Record<Language, Letter> = {
  en: {
    subject: 'Choose a new password',
    text: ({ name, link }) => `Hello ${name},

you can choose a new password for Kestrova here:

${link}

The link works for one hour. If you did not ask for it, you need not do anything: your password stays as it is.`,
  },
  cs: {
    subject: 'Nastavte si nové heslo',
    text: ({ link }) => `Dobrý den,

nové heslo do Kestrovy si nastavíte tady:

${link}

Odkaz platí hodinu. Pokud žádost nepřišla od vás, nemusíte nic dělat: heslo zůstává stejné.`,
  },
  de: {
    subject: 'Wählen Sie ein neues Passwort',
    text: ({ name, link }) => `Guten Tag ${name},

hier können Sie ein neues Passwort für Kestrova wählen:

${link}

Der Link gilt eine Stunde. Falls Sie ihn nicht angefordert haben, brauchen Sie nichts zu tun: Ihr Passwort bleibt, wie es ist.`,
  },
  pl: {
    subject: 'Ustaw nowe hasło',
    text: ({ link }) => `Dzień dobry!

Nowe hasło do aplikacji Kestrova ustawisz tutaj:

${link}

Link jest ważny godzinę. Jeśli to nie była Twoja prośba, nie musisz nic robić: hasło się nie zmieni.`,
  },
  fr: {
    subject: 'Choisissez un nouveau mot de passe',
    text: ({ name, link }) => `Bonjour ${name},

Vous pouvez choisir un nouveau mot de passe pour Kestrova ici :

${link}

Le lien est valable une heure. Si vous ne l’avez pas demandé, vous n’avez rien à faire : votre mot de passe reste le même.`,
  },
};

/** To a parent; `name` is the child's. */
const parentalConsent: Record<Language, Letter> = {
  en: {
    subject: 'Your child needs your consent',
    text: ({ name, link }) => `Hello,

${name} would like to use Kestrova, an app in which biathletes record their shooting and training, and gave your address as that of a parent or guardian. Under the age of 16 this needs your consent.

You can give it here:

${link}

The link works for 7 days. If you do not agree, you need not do anything: the account stays closed.

If you agree, please keep this e-mail. Until your child is 16, you can withdraw your consent with the same link.`,
  },
  cs: {
    subject: 'Vaše dítě potřebuje váš souhlas',
    text: ({ name, link }) => `Dobrý den,

${name} chce používat Kestrovu, aplikaci, do které si biatlonisté zapisují střelbu a trénink, a jako adresa rodiče nebo zákonného zástupce je uvedena ta vaše. Do 16 let je k tomu potřeba váš souhlas.

Udělit ho můžete tady:

${link}

Odkaz platí 7 dní. Pokud nesouhlasíte, nemusíte nic dělat: účet zůstane uzavřený.

Pokud souhlasíte, nechte si prosím tento e-mail. Dokud vašemu dítěti nebude 16 let, můžete souhlas stejným odkazem odvolat.`,
  },
  de: {
    subject: 'Ihr Kind braucht Ihre Einwilligung',
    text: ({ name, link }) => `Guten Tag,

${name} möchte Kestrova nutzen, eine App, in der Biathletinnen und Biathleten ihr Schießen und ihr Training festhalten, und hat Ihre Adresse als die eines Elternteils oder Sorgeberechtigten angegeben. Unter 16 Jahren ist dafür Ihre Einwilligung nötig.

Hier können Sie sie geben:

${link}

Der Link gilt 7 Tage. Wenn Sie nicht einverstanden sind, brauchen Sie nichts zu tun: Das Konto bleibt gesperrt.

Wenn Sie einwilligen, heben Sie diese E-Mail bitte auf. Bis Ihr Kind 16 ist, können Sie die Einwilligung über denselben Link widerrufen.`,
  },
  pl: {
    subject: 'Twoje dziecko potrzebuje Twojej zgody',
    text: ({ name, link }) => `Dzień dobry!

${name} chce korzystać z aplikacji Kestrova, w której biathloniści zapisują strzelanie i treningi, i podaje ten adres jako adres rodzica lub opiekuna prawnego. Poniżej 16 lat potrzebna jest do tego Twoja zgoda.

Możesz jej udzielić tutaj:

${link}

Link jest ważny 7 dni. Jeśli się nie zgadzasz, nie musisz nic robić: konto pozostanie zablokowane.

Jeśli się zgadzasz, zachowaj tę wiadomość. Dopóki Twoje dziecko nie skończy 16 lat, tym samym linkiem możesz wycofać zgodę.`,
  },
  fr: {
    subject: 'Votre enfant a besoin de votre consentement',
    text: ({ name, link }) => `Bonjour,

${name} souhaite utiliser Kestrova, une application où les biathlètes notent leurs tirs et leurs entraînements, et a indiqué votre adresse comme celle d’un parent ou représentant légal. Avant 16 ans, votre consentement est nécessaire.

Vous pouvez le donner ici :

${link}

Le lien est valable 7 jours. Si vous n’êtes pas d’accord, vous n’avez rien à faire : le compte reste bloqué.

Si vous êtes d’accord, gardez cet e-mail. Jusqu’aux 16 ans de votre enfant, vous pouvez retirer votre consentement avec le même lien.`,
  },
};

/** To a parent who has agreed, and whose link has expired since; `name` is the child's. */
export const agreedParent: Record<Language, Letter> = {
  en: {
    subject: 'How to withdraw your consent',
    text: ({ name, link }) => `Hello,

${name} uses Kestrova with your consent. There is nothing you need to do.

Should you change your mind, you can withdraw your consent here until your child is 16:

${link}

Please keep this e-mail: your earlier link has expired.`,
  },
  cs: {
    subject: 'Jak odvolat váš souhlas',
    text: ({ name, link }) => `Dobrý den,

${name} používá Kestrovu s vaším souhlasem. Nic teď dělat nemusíte.

Kdybyste si to rozmysleli, můžete souhlas odvolat tady, dokud vašemu dítěti nebude 16 let:

${link}

Nechte si prosím tento e-mail: dřívější odkaz už neplatí.`,
  },
  de: {
    subject: 'So können Sie Ihre Einwilligung widerrufen',
    text: ({ name, link }) => `Guten Tag,

${name} nutzt Kestrova mit Ihrer Einwilligung. Sie brauchen jetzt nichts zu tun.

Falls Sie es sich anders überlegen, können Sie die Einwilligung hier widerrufen, bis Ihr Kind 16 ist:

${link}

Bitte heben Sie diese E-Mail auf: Ihr früherer Link ist abgelaufen.`,
  },
  pl: {
    subject: 'Jak wycofać zgodę',
    text: ({ name, link }) => `Dzień dobry!

${name} korzysta z aplikacji Kestrova za Twoją zgodą. Nie musisz teraz nic robić.

Jeśli zmienisz zdanie, możesz wycofać zgodę tutaj, dopóki Twoje dziecko nie skończy 16 lat:

${link}

Zachowaj tę wiadomość: wcześniejszy link wygasł.`,
  },
  fr: {
    subject: 'Comment retirer votre consentement',
    text: ({ name, link }) => `Bonjour,

${name} utilise Kestrova avec votre consentement. Vous n’avez rien à faire pour l’instant.

Si vous changez d’avis, vous pouvez retirer votre consentement ici, jusqu’aux 16 ans de votre enfant :

${link}

Gardez cet e-mail : votre lien précédent a expiré.`,
  },
};

/** To the child, whose app can't tell a deleted account from a wrong password. The address may be a stranger's. */
export const parentRefused: Record<Language, { subject: string; text: string }> = {
  en: {
    subject: 'Your account was not approved',
    text: `Hello,

the parent or guardian whose address you gave did not agree to your using Kestrova. Your account has been deleted.

If you have talked it over and they change their mind, you can simply register again.`,
  },
  cs: {
    subject: 'Váš účet nebyl schválen',
    text: `Dobrý den,

rodič nebo zákonný zástupce, jehož adresu jste uvedli, s používáním Kestrovy nesouhlasil. Váš účet je proto smazaný.

Pokud si to spolu promluvíte a rozmyslí si to, stačí se zaregistrovat znovu.`,
  },
  de: {
    subject: 'Ihr Konto wurde nicht genehmigt',
    text: `Guten Tag,

der Elternteil oder die sorgeberechtigte Person, deren Adresse Sie angegeben haben, ist nicht damit einverstanden, dass Sie Kestrova nutzen. Ihr Konto ist deshalb gelöscht.

Wenn Sie darüber gesprochen haben und doch eine Einwilligung bekommen, können Sie sich einfach neu registrieren.`,
  },
  pl: {
    subject: 'Twoje konto nie zostało zatwierdzone',
    text: `Dzień dobry!

Rodzic lub opiekun prawny, którego adres został podany, nie wyraził zgody na korzystanie z aplikacji Kestrova. Konto zostało usunięte.

Jeśli po rozmowie zmieni zdanie, wystarczy zarejestrować się ponownie.`,
  },
  fr: {
    subject: 'Votre compte n’a pas été approuvé',
    text: `Bonjour,

Le parent ou représentant légal dont vous avez donné l’adresse n’a pas accepté que vous utilisiez Kestrova. Votre compte a été supprimé.

Si vous en reparlez et qu’il change d’avis, il vous suffit de vous inscrire à nouveau.`,
  },
};

/** By the link that each of them brings. */
export const accountMails = {
  'verify-email': verification,
  'reset-password': newPassword,
  'parental-consent': parentalConsent,
};
