import type { Language } from '@/i18n/languages';
import { toTurnOff } from './toTurnOff';

interface Content {
  /** The coach's. */
  name: string;
  /** Of the athletes, one a line. */
  athletes: string;
}

interface Letter {
  subject: string;
  text: (content: Content) => string;
}

/** Names who it is about and gives no figures: these are in the app, for whoever may still see them. */
export const readinessMail: Record<Language, Letter> = {
  en: {
    subject: 'Who needs rest',
    text: ({ name, athletes }) => `Hello ${name},

These athletes are now recovering poorly or at risk of overtraining, which was not so the day before:

${athletes}

You will find more in Kestrova, under “Squad Readiness”.

${toTurnOff.en}`,
  },
  cs: {
    subject: 'Kdo potřebuje odpočinek',
    text: ({ athletes }) => `Dobrý den,

tito sportovci mají nově slabou regeneraci nebo jim hrozí přetrénování:

${athletes}

Víc najdete v Kestrově pod „Připravenost sportovců“.

${toTurnOff.cs}`,
  },
  de: {
    subject: 'Wer Erholung braucht',
    text: ({ name, athletes }) => `Guten Tag ${name},

diese Athleten sind schlecht erholt oder laufen Gefahr, ins Übertraining zu geraten; am Tag davor war das noch nicht so:

${athletes}

Mehr dazu finden Sie in Kestrova unter „Trainingsbereitschaft“.

${toTurnOff.de}`,
  },
  pl: {
    subject: 'Kto potrzebuje odpoczynku',
    text: ({ athletes }) => `Dzień dobry!

U tych zawodników pojawiła się słaba regeneracja lub ryzyko przetrenowania:

${athletes}

Więcej znajdziesz w aplikacji Kestrova w sekcji „Gotowość zawodników”.

${toTurnOff.pl}`,
  },
  fr: {
    subject: 'Qui a besoin de repos',
    text: ({ name, athletes }) => `Bonjour ${name},

Ces athlètes récupèrent mal ou risquent le surentraînement, ce qui n’était pas le cas la veille :

${athletes}

Vous en saurez plus dans Kestrova, sous « Forme des athlètes ».

${toTurnOff.fr}`,
  },
};
