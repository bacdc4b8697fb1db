export const liveMap = {
  sectionTitle: 'Live-Karte',
  notJoined: 'Mit keiner Live-Karte verbunden',
  scanToJoin: 'Code des Termins scannen',
  joinedAs: '{{event}} – Sie erscheinen als {{name}}',
  joinedAsNoEvent: 'Live-Karte – Sie erscheinen als {{name}}',
  start: 'Meine Position teilen',
  stop: 'Nicht mehr teilen',
  liveTitle: 'Ihre Position wird live geteilt',
  armedTitle: 'Bereit zum Teilen',
  armedHint:
    'Solange dieser Bildschirm im Hintergrund ist, wird nichts gesendet. Es geht weiter, sobald Sie zurückkommen.',
  liveHint:
    'Nach dem Start geht Ihre Position alle {{seconds}} s an den Bildschirm vor Ort. Distanz und Zeit kommen dazu, sobald die Fahrt läuft.',
  keepsJoin:
    'Das hält nur das Senden an. Sie bleiben auf der Karte und können ohne neuen Scan weitermachen.',
  foregroundOnly:
    'Geteilt wird nur, solange dieser Bildschirm offen ist. Wenn Sie den Tab wechseln oder die App verlassen, pausiert es und geht danach weiter.',
  leave: 'Live-Karte verlassen',
  leaveHint:
    'Sie verschwinden ganz vom Bildschirm vor Ort. Um wieder dabei zu sein, müssen Sie den Code beim Trainer neu scannen.',
  endedTitle: 'Live-Karte beendet',
  awayTitle: 'Sie sind nicht mehr auf der Live-Karte',
  awayMessage:
    'Die App war zu lange im Hintergrund. Scannen Sie den Code des Termins noch einmal, um wieder dabei zu sein.',
  buffering: 'Kein Netz – Positionen, die später gesendet werden: {{points}}',
  errorNetwork:
    'Gerade keine Verbindung. Die Positionen bleiben hier und werden gesendet, sobald es wieder geht.',
  errorRateLimited: 'Zu viele Positionen auf einmal – es geht gleich weiter.',
  errorUnauthorized:
    'Der Server hat die Anmeldung nicht angenommen. Gleich folgt ein neuer Versuch; Sie bleiben angemeldet.',
  errorEnded: 'Die Live-Karte ist beendet. Scannen Sie einen neuen Code, um wieder dabei zu sein.',
  joinedTitle: 'Sie sind auf der Live-Karte',
  joinedMessage:
    '{{event}} – Sie erscheinen als {{name}}. Öffnen Sie „Live-Event“ und teilen Sie Ihre Position, wenn es losgeht.',
  joinedMessageNoEvent:
    'Sie erscheinen als {{name}}. Öffnen Sie „Live-Event“ und teilen Sie Ihre Position, wenn es losgeht.',
  openTool: '„Live-Event“ öffnen',
  joinFailed: 'Dieser Code hat nicht funktioniert',
  joinFailedUnknown: 'Der Code gilt nicht mehr. Bitten Sie den Trainer um einen neuen.',
  joinFailedNetwork:
    'Der Server ist nicht erreichbar. Prüfen Sie die Verbindung und scannen Sie noch einmal.',
  joinBusyTitle: 'Schon auf einer Live-Karte',
  joinBusyMessage:
    'Sie teilen Ihre Position noch mit {{event}}. Verlassen Sie diese Karte unter „Live-Event“, bevor Sie einer anderen beitreten.',
  joinBusyMessageNoEvent:
    'Sie teilen Ihre Position noch mit einer anderen Live-Karte. Verlassen Sie sie unter „Live-Event“, bevor Sie dieser beitreten.',
};
