import type { Language } from '@/i18n/languages';
import type { Texts } from '../http/refusal';

interface Asked {
  name: string;
  email: string;
  /** When the account was opened. */
  when: string;
}

interface PageTexts {
  title: string;
  question: (user: Asked) => string;
  button: string;
  done: string;
  /** Ends the account, as long as nobody has said yes. */
  refuse: string;
  refused: string;
}

/** By the links that open these pages. */
export const pageTexts: Record<'verify-email' | 'parental-consent', Record<Language, PageTexts>> = {
  'verify-email': {
    en: {
      title: 'Confirm your e-mail address',
      question: ({ name, email, when }) =>
        `On ${when} “${name}” opened an account with the address ${email}.\n\nWas that you?`,
      button: 'Yes, confirm it',
      done: 'Thank you, your address is confirmed. You can go back to the app.',
      refuse: 'It wasn’t me: delete the account',
      refused: 'The account is deleted. There is nothing else to do.',
    },
    cs: {
      title: 'Potvrzení e-mailové adresy',
      question: ({ name, email, when }) =>
        `Pod jménem „${name}“ byl ${when} založen účet s adresou ${email}.\n\nZakládali jste ho vy?`,
      button: 'Ano, potvrdit',
      done: 'Děkujeme, adresa je potvrzená. Můžete se vrátit do aplikace.',
      refuse: 'Ne, účet smazat',
      refused: 'Účet je smazaný. Nic dalšího dělat nemusíte.',
    },
    de: {
      title: 'E-Mail-Adresse bestätigen',
      question: ({ name, email, when }) =>
        `Am ${when} hat „${name}“ ein Konto mit der Adresse ${email} eröffnet.\n\nWaren Sie das?`,
      button: 'Ja, bestätigen',
      done: 'Danke, Ihre Adresse ist bestätigt. Sie können zur App zurückkehren.',
      refuse: 'Das war ich nicht: Konto löschen',
      refused: 'Das Konto ist gelöscht. Sie brauchen nichts weiter zu tun.',
    },
    pl: {
      title: 'Potwierdzenie adresu e-mail',
      question: ({ name, email, when }) =>
        `${when} założono konto z adresem ${email}, podając nazwę „${name}”.\n\nCzy to Ty?`,
      button: 'Tak, potwierdzam',
      done: 'Dziękujemy, adres jest potwierdzony. Możesz wrócić do aplikacji.',
      refuse: 'To nie ja: usuń konto',
      refused: 'Konto zostało usunięte. Nie musisz robić nic więcej.',
    },
    fr: {
      title: 'Confirmer l’adresse e-mail',
      question: ({ name, email, when }) =>
        `Le ${when}, « ${name} » a ouvert un compte avec l’adresse ${email}.\n\nÉtait-ce vous ?`,
      button: 'Oui, confirmer',
      done: 'Merci, votre adresse est confirmée. Vous pouvez revenir à l’application.',
      refuse: 'Ce n’était pas moi : supprimer le compte',
      refused: 'Le compte est supprimé. Vous n’avez rien d’autre à faire.',
    },
  },
  'parental-consent': {
    en: {
      title: 'Consent for your child',
      question: ({ name, email }) =>
        `${name} (${email}) is under 16 and would like to use Kestrova.\n\nAs a parent or guardian, do you agree that the account is opened and that the app keeps your child’s training data, and health and cycle data where your child adds them?`,
      button: 'Yes, I agree',
      done: 'Thank you. Your child can sign in now.',
      refuse: 'No, delete the account',
      refused: 'The account is deleted.',
    },
    cs: {
      title: 'Souhlas pro vaše dítě',
      question: ({ name, email }) =>
        `${name} (${email}) ještě nemá 16 let a chce používat Kestrovu.\n\nSouhlasíte jako rodič nebo zákonný zástupce s otevřením účtu a s tím, že aplikace bude uchovávat údaje o tréninku vašeho dítěte, a pokud je dítě bude přidávat, i zdravotní data a data o cyklu?`,
      button: 'Ano, souhlasím',
      done: 'Děkujeme. Vaše dítě se teď může přihlásit.',
      refuse: 'Nesouhlasím, účet smazat',
      refused: 'Účet je smazaný.',
    },
    de: {
      title: 'Einwilligung für Ihr Kind',
      question: ({ name, email }) =>
        `${name} (${email}) ist unter 16 und möchte Kestrova nutzen.\n\nSind Sie als Elternteil oder Sorgeberechtigte(r) damit einverstanden, dass das Konto eröffnet wird und die App die Trainingsdaten Ihres Kindes speichert, und auch Gesundheits- und Zyklusdaten, wenn Ihr Kind welche erfasst?`,
      button: 'Ja, ich bin einverstanden',
      done: 'Danke. Ihr Kind kann sich jetzt anmelden.',
      refuse: 'Nein, Konto löschen',
      refused: 'Das Konto ist gelöscht.',
    },
    pl: {
      title: 'Zgoda dla Twojego dziecka',
      question: ({ name, email }) =>
        `${name} (${email}) nie ma jeszcze 16 lat i chce korzystać z aplikacji Kestrova.\n\nCzy jako rodzic lub opiekun prawny zgadzasz się na otwarcie konta i na to, że aplikacja będzie przechowywać dane treningowe Twojego dziecka, a także dane zdrowotne i dane o cyklu, jeśli dziecko je doda?`,
      button: 'Tak, zgadzam się',
      done: 'Dziękujemy. Twoje dziecko może się teraz zalogować.',
      refuse: 'Nie zgadzam się, usuń konto',
      refused: 'Konto zostało usunięte.',
    },
    fr: {
      title: 'Consentement pour votre enfant',
      question: ({ name, email }) =>
        `${name} (${email}) a moins de 16 ans et souhaite utiliser Kestrova.\n\nEn tant que parent ou représentant légal, consentez-vous à ce que le compte soit ouvert et à ce que l’application conserve les données d’entraînement de votre enfant, ainsi que les données de santé et de cycle qu’il y ajouterait ?`,
      button: 'Oui, j’accepte',
      done: 'Merci. Votre enfant peut maintenant se connecter.',
      refuse: 'Non, supprimer le compte',
      refused: 'Le compte est supprimé.',
    },
  },
};

interface WithdrawalTexts {
  /** Below the thanks to a parent who has agreed. */
  offer: string;
  link: string;
  title: string;
  question: (child: Pick<Asked, 'name' | 'email'>) => string;
  button: string;
  done: string;
  /** To the page that asks for the consent. */
  back: string;
}

export const withdrawalTexts: Record<Language, WithdrawalTexts> = {
  en: {
    offer:
      'You can withdraw your consent at any time until your child is 16. Please keep the e-mail: its link leads back here.',
    link: 'Withdraw my consent',
    title: 'Withdraw your consent',
    question: ({ name, email }) =>
      `Without your consent ${name} (${email}) can’t use Kestrova any more. The account is signed out everywhere, and its health and cycle data are deleted for good.\n\nEverything else stays stored, also what the diary says about sleep and mood, and coaches still see what was shared with them. You can then have the account deleted, too.`,
    button: 'Withdraw my consent',
    done: 'Your consent is withdrawn. The account is closed, and its health and cycle data are deleted.',
    back: 'Agree again, or delete the account',
  },
  cs: {
    offer:
      'Dokud vašemu dítěti nebude 16 let, můžete souhlas kdykoli odvolat. E-mail si prosím nechte: odkaz v něm vede zpátky sem.',
    link: 'Odvolat souhlas',
    title: 'Odvolání souhlasu',
    question: ({ name, email }) =>
      `Bez vašeho souhlasu už ${name} (${email}) nebude moci Kestrovu používat. Účet se na všech zařízeních odhlásí a zdravotní data i data o cyklu se nenávratně smažou.\n\nVše ostatní zůstane uložené, i to, co je v deníku o spánku a náladě, a trenéři budou dál vidět, co s nimi bylo sdíleno. Účet pak můžete nechat i smazat.`,
    button: 'Odvolat souhlas',
    done: 'Souhlas je odvolaný. Účet je uzavřený a zdravotní data i data o cyklu jsou smazaná.',
    back: 'Znovu souhlasit nebo účet smazat',
  },
  de: {
    offer:
      'Bis Ihr Kind 16 ist, können Sie Ihre Einwilligung jederzeit widerrufen. Bitte heben Sie die E-Mail auf: Der Link darin führt hierher zurück.',
    link: 'Einwilligung widerrufen',
    title: 'Einwilligung widerrufen',
    question: ({ name, email }) =>
      `Ohne Ihre Einwilligung kann ${name} (${email}) Kestrova nicht mehr nutzen. Das Konto wird auf allen Geräten abgemeldet, und die Gesundheits- und Zyklusdaten werden endgültig gelöscht.\n\nAlles andere bleibt gespeichert, auch was im Tagebuch über Schlaf und Stimmung steht, und Trainer sehen weiter, was mit ihnen geteilt wurde. Danach können Sie das Konto auch löschen lassen.`,
    button: 'Einwilligung widerrufen',
    done: 'Ihre Einwilligung ist widerrufen. Das Konto ist gesperrt, und die Gesundheits- und Zyklusdaten sind gelöscht.',
    back: 'Wieder einwilligen oder das Konto löschen',
  },
  pl: {
    offer:
      'Dopóki Twoje dziecko nie skończy 16 lat, możesz w każdej chwili wycofać zgodę. Zachowaj tę wiadomość e-mail: link z niej prowadzi z powrotem tutaj.',
    link: 'Wycofaj zgodę',
    title: 'Wycofanie zgody',
    question: ({ name, email }) =>
      `Bez Twojej zgody ${name} (${email}) nie może dalej korzystać z aplikacji Kestrova. Konto zostanie wylogowane na wszystkich urządzeniach, a dane zdrowotne i dane o cyklu zostaną trwale usunięte.\n\nWszystko inne pozostanie zapisane, także wpisy w dzienniku o śnie i samopoczuciu, a trenerzy nadal będą widzieć to, co im udostępniono. Potem możesz też usunąć konto.`,
    button: 'Wycofaj zgodę',
    done: 'Zgoda została wycofana. Konto jest zablokowane, a dane zdrowotne i dane o cyklu zostały usunięte.',
    back: 'Wyraź zgodę ponownie lub usuń konto',
  },
  fr: {
    offer:
      'Jusqu’aux 16 ans de votre enfant, vous pouvez retirer votre consentement à tout moment. Gardez l’e-mail : son lien ramène ici.',
    link: 'Retirer mon consentement',
    title: 'Retirer votre consentement',
    question: ({ name, email }) =>
      `Sans votre consentement, ${name} (${email}) ne peut plus utiliser Kestrova. Le compte est déconnecté sur tous les appareils, et les données de santé et de cycle sont supprimées définitivement.\n\nTout le reste est conservé, y compris ce que le journal dit du sommeil et de l’humeur, et les entraîneurs continuent de voir ce qui a été partagé avec eux. Vous pourrez ensuite faire supprimer le compte.`,
    button: 'Retirer mon consentement',
    done: 'Votre consentement est retiré. Le compte est bloqué, et les données de santé et de cycle sont supprimées.',
    back: 'Donner à nouveau mon accord ou supprimer le compte',
  },
};

interface DeletionTexts {
  question: (child: Pick<Asked, 'name' | 'email'>) => string;
  button: string;
  back: string;
}

/** Once the child has used the account. */
export const deletionTexts: Record<Language, DeletionTexts> = {
  en: {
    question: ({ name, email }) =>
      `The account of ${name} (${email}) will be deleted for good, with all the training and shooting recorded in it. If a coach keeps your child’s profile, its shooting and training diary stay with the coach.`,
    button: 'Delete the account',
    back: 'Don’t delete',
  },
  cs: {
    question: ({ name, email }) =>
      `Účet ${name} (${email}) se nenávratně smaže i se vším tréninkem a střelbou, které jsou v něm zapsané. Pokud profil vašeho dítěte vede trenér, střelby a tréninkový deník v něm mu zůstanou.`,
    button: 'Smazat účet',
    back: 'Nemazat',
  },
  de: {
    question: ({ name, email }) =>
      `Das Konto von ${name} (${email}) wird endgültig gelöscht, mit allen Trainings und Schießen, die darin festgehalten sind. Führt ein Trainer das Profil Ihres Kindes, behält er dessen Schießeinheiten und Trainingstagebuch.`,
    button: 'Konto löschen',
    back: 'Nicht löschen',
  },
  pl: {
    question: ({ name, email }) =>
      `Konto ${name} (${email}) zostanie trwale usunięte razem ze wszystkimi zapisanymi w nim treningami i strzelaniami. Jeśli profil Twojego dziecka prowadzi trener, zachowa on strzelania i dziennik treningowy z tego profilu.`,
    button: 'Usuń konto',
    back: 'Nie usuwaj',
  },
  fr: {
    question: ({ name, email }) =>
      `Le compte de ${name} (${email}) sera supprimé définitivement, avec tous les entraînements et tirs qui y sont notés. Si un entraîneur tient le profil de votre enfant, il en conserve les tirs et le journal d’entraînement.`,
    button: 'Supprimer le compte',
    back: 'Ne pas supprimer',
  },
};

export const invalidTitle: Texts = {
  en: 'This link is no longer valid',
  cs: 'Tento odkaz už neplatí',
  de: 'Dieser Link gilt nicht mehr',
  pl: 'Ten link jest już nieważny',
  fr: 'Ce lien n’est plus valable',
};

export const invalidText: Texts = {
  en: 'If it is still needed, you can have a new one sent from the app: just sign in there.',
  cs: 'Pokud je ho ještě potřeba, můžete si po přihlášení v aplikaci nechat poslat nový.',
  de: 'Falls er noch gebraucht wird, können Sie in der App nach der Anmeldung einen neuen anfordern.',
  pl: 'Jeśli jest jeszcze potrzebny, po zalogowaniu w aplikacji możesz poprosić o nowy.',
  fr: 'S’il est encore nécessaire, connectez-vous dans l’application pour en demander un nouveau.',
};
