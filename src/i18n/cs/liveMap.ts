export const liveMap = {
  sectionTitle: 'Živá mapa',
  notJoined: 'Nejste na žádné živé mapě',
  scanToJoin: 'Naskenovat kód akce',
  joinedAs: '{{event}} – na mapě jste jako {{name}}',
  joinedAsNoEvent: 'Živá mapa – jste na ní jako {{name}}',
  start: 'Sdílet moji polohu',
  stop: 'Přestat sdílet',
  liveTitle: 'Vaše poloha se sdílí živě',
  armedTitle: 'Sdílení je připravené',
  armedHint:
    'Dokud je tato obrazovka v pozadí, nic se neposílá. Až se vrátíte, sdílení bude pokračovat.',
  liveHint:
    'Po spuštění se vaše poloha posílá na obrazovku v místě akce každých {{seconds}} s. Vzdálenost a čas se přidají, jakmile poběží měření.',
  keepsJoin:
    'Tím se posílání jen pozastaví. Na mapě zůstanete a můžete pokračovat bez nového skenování.',
  foregroundOnly:
    'Sdílí se, jen když je tato obrazovka otevřená. Když přepnete záložku nebo odejdete z aplikace, sdílení se pozastaví a po návratu pokračuje.',
  leave: 'Opustit živou mapu',
  leaveHint:
    'Z obrazovky v místě akce zmizíte úplně. K návratu je potřeba znovu naskenovat kód u trenéra.',
  endedTitle: 'Živá mapa skončila',
  awayTitle: 'Na živé mapě už nejste',
  awayMessage:
    'Aplikace byla příliš dlouho v pozadí. Chcete-li se vrátit, naskenujte kód akce znovu.',
  buffering: 'Bez signálu – polohy čekající na odeslání: {{points}}',
  errorNetwork: 'Jste bez připojení. Polohy se ukládají a odešlou se, až budete online.',
  errorRateLimited: 'Posílá se příliš často – za chvíli to půjde dál.',
  errorUnauthorized:
    'Server přihlášení nepřijal. Za chvíli to zkusíme znovu, přihlašovat se nemusíte.',
  errorEnded: 'Živá mapa skončila. Chcete-li se vrátit, naskenujte nový kód.',
  joinedTitle: 'Jste na živé mapě',
  joinedMessage:
    '{{event}} – na mapě jste jako {{name}}. Až vyrazíte, otevřete „Živá akce“ a spusťte sdílení.',
  joinedMessageNoEvent:
    'Na mapě jste jako {{name}}. Až vyrazíte, otevřete „Živá akce“ a spusťte sdílení.',
  openTool: 'Otevřít „Živá akce“',
  joinFailed: 'Tento kód nefunguje',
  joinFailedUnknown: 'Kód už neplatí. Požádejte trenéra o nový.',
  joinFailedNetwork: 'Server není dostupný. Zkontrolujte připojení a naskenujte kód znovu.',
  joinBusyTitle: 'Už jste na živé mapě',
  joinBusyMessage:
    'Stále sdílíte polohu na mapu akce {{event}}. Než se připojíte k jiné, opusťte ji na obrazovce „Živá akce“.',
  joinBusyMessageNoEvent:
    'Stále sdílíte polohu na jinou živou mapu. Než se připojíte k této, opusťte ji na obrazovce „Živá akce“.',
};
