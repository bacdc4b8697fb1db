/*
 * Holds the wording of the live map page in each language of the app. livePage.ts picks one set by
 * language and places its texts in the forms, the map and the alarm; texts that the app has as
 * well, such as those for signing in and out, come from appText instead. Most entries are fixed
 * strings, and one is a function, because the time left has to be put into its sentence.
 */
import type { Language } from '@/i18n/languages';

/**
 * livePage.ts writes most of these into the HTML without escaping them, so a text containing an
 * angle bracket or an ampersand would be read as markup.
 */
interface PageTexts {
  /**
   * Title of the document and heading of the narrow pages. It also replaces the heading of a map
   * whose event has no name.
   */
  title: string;
  signIn: string;
  whichEvent: string;
  /**
   * Shown in place of whichEvent when the list of events is empty.
   */
  noEvents: string;
  start: string;
  /** What the picture shows, for those who can't see it. */
  picture: string;
  /**
   * Replaces the whole list while nobody has joined. A rider who has joined but not yet sent a
   * place is listed with noPlaceYet.
   */
  nobody: string;
  noPlaceYet: string;
  scan: string;
  /** `when` reads "in 23 hours". */
  endsByItself: (when: string) => string;
  /**
   * Only opens the part that holds endMeans and the endNow button; it ends nothing by itself.
   */
  end: string;
  endMeans: string;
  endNow: string;
  /**
   * Part of the map page from the start, but hidden.
   */
  lost: string;
}

/**
 * The Record type demands an entry for each language and each text in it, so a language added to
 * Language fails the type check until it is translated here.
 */
export const pageTexts: Record<Language, PageTexts> = {
  en: {
    title: 'Live map',
    signIn:
      'Sign in to show on this screen where everybody is. This browser sees the live map and nothing else of your account.',
    whichEvent: 'Which event do you want to follow?',
    noEvents: 'You have no event today or later. Add one in the app, then load this page again.',
    start: 'Start the live map',
    picture: 'Where everybody is. The list says the same in words.',
    nobody: 'Nobody is on the way yet.',
    noPlaceYet: 'no position yet',
    scan: 'Scan this code with the app to appear on the map.',
    // The time is already worded by Intl.RelativeTimeFormat in the same language, preposition
    // included. The sentence must therefore not add an "in" of its own.
    endsByItself: (when) => `The map ends by itself ${when}.`,
    end: 'End the live map…',
    endMeans: 'All phones stop sending, and all positions are deleted.',
    endNow: 'End it now',
    lost: 'No connection to the server: the positions are out of date.',
  },
  cs: {
    title: 'Živá mapa',
    signIn:
      'Přihlaste se a na této obrazovce uvidíte, kde kdo je. Prohlížeč uvidí jen živou mapu, nic jiného z vašeho účtu.',
    whichEvent: 'Kterou akci chcete sledovat?',
    noEvents:
      'Dnes ani později nemáte žádnou akci. Přidejte ji v aplikaci a načtěte tuto stránku znovu.',
    start: 'Spustit živou mapu',
    picture: 'Kde kdo je. Seznam říká totéž slovy.',
    nobody: 'Zatím není nikdo na trati.',
    noPlaceYet: 'zatím bez polohy',
    scan: 'Kdo chce být na mapě, naskenuje tento kód v aplikaci.',
    // Here the inserted part reads like "za 23 hodin".
    endsByItself: (when) => `Mapa sama skončí ${when}.`,
    end: 'Ukončit živou mapu…',
    endMeans: 'Všechny telefony přestanou posílat polohu a všechny polohy se smažou.',
    endNow: 'Ukončit',
    lost: 'Server není dostupný: polohy nejsou aktuální.',
  },
  de: {
    title: 'Live-Karte',
    signIn:
      'Melden Sie sich an, um auf diesem Bildschirm zu zeigen, wo alle sind. Dieser Browser sieht nur die Live-Karte und sonst nichts von Ihrem Konto.',
    whichEvent: 'Welchen Termin möchten Sie verfolgen?',
    noEvents:
      'Sie haben heute und später keinen Termin. Legen Sie in der App einen an und laden Sie diese Seite neu.',
    start: 'Live-Karte starten',
    picture: 'Wo alle sind. Die Liste sagt dasselbe in Worten.',
    nobody: 'Noch ist niemand unterwegs.',
    noPlaceYet: 'noch keine Position',
    scan: 'Wer auf die Karte will, scannt diesen Code mit der App.',
    // The inserted part brings its own "in", as in "in 23 Stunden".
    endsByItself: (when) => `Die Karte endet von selbst ${when}.`,
    end: 'Live-Karte beenden…',
    endMeans: 'Alle Telefone hören auf zu senden, und alle Positionen werden gelöscht.',
    endNow: 'Jetzt beenden',
    lost: 'Keine Verbindung zum Server: Die Positionen sind nicht aktuell.',
  },
  pl: {
    title: 'Mapa na żywo',
    signIn:
      'Zaloguj się, aby pokazać na tym ekranie, gdzie kto jest. Ta przeglądarka zobaczy tylko mapę na żywo i nic więcej z Twojego konta.',
    whichEvent: 'Które wydarzenie chcesz śledzić?',
    noEvents:
      'Nie masz dziś ani później żadnego wydarzenia. Dodaj je w aplikacji i wczytaj tę stronę ponownie.',
    start: 'Uruchom mapę na żywo',
    picture: 'Gdzie kto jest. Lista mówi to samo słowami.',
    nobody: 'Nikogo jeszcze nie ma na trasie.',
    noPlaceYet: 'jeszcze bez pozycji',
    scan: 'Kto chce być na mapie, skanuje ten kod w aplikacji.',
    endsByItself: (when) => `Mapa sama zakończy się ${when}.`,
    end: 'Zakończ mapę na żywo…',
    endMeans: 'Wszystkie telefony przestaną wysyłać pozycje, a te zapisane zostaną usunięte.',
    endNow: 'Zakończ teraz',
    lost: 'Brak połączenia z serwerem: pozycje są nieaktualne.',
  },
  fr: {
    title: 'Carte en direct',
    signIn:
      'Connectez-vous pour montrer sur cet écran où chacun se trouve. Ce navigateur ne voit que la carte en direct, rien d’autre de votre compte.',
    whichEvent: 'Quel événement voulez-vous suivre ?',
    noEvents:
      'Vous n’avez pas d’événement aujourd’hui ni plus tard. Ajoutez-en un dans l’application, puis rechargez cette page.',
    start: 'Lancer la carte en direct',
    picture: 'Où chacun se trouve. La liste dit la même chose en mots.',
    nobody: 'Personne n’est encore en route.',
    noPlaceYet: 'pas encore de position',
    scan: 'Pour apparaître sur la carte, scannez ce code avec l’application.',
    // The inserted part starts with "dans", as in "dans 23 heures", so it can follow the verb
    // directly.
    endsByItself: (when) => `La carte se termine d’elle-même ${when}.`,
    end: 'Terminer la carte en direct…',
    endMeans: 'Tous les téléphones cessent d’envoyer, et toutes les positions sont supprimées.',
    endNow: 'Terminer maintenant',
    lost: 'Pas de connexion au serveur : les positions ne sont plus à jour.',
  },
};
