export const auth = {
  fieldRequired: 'To pole jest wymagane',
  emailRequired: 'Podaj adres e-mail',
  login: 'Zaloguj się',
  logout: 'Wyloguj się',
  register: 'Zarejestruj się',
  email: 'E-mail',
  emailAddress: 'Adres e-mail',
  password: 'Hasło',
  confirmPassword: 'Powtórz hasło',
  name: 'Imię i nazwisko',
  forgotPassword: 'Nie pamiętasz hasła?',
  resetPassword: 'Nowe hasło',
  resetPasswordDescription: 'Podaj swój adres e-mail, a wyślemy link do ustawienia nowego hasła.',
  sendResetLink: 'Wyślij link',
  sending: 'Wysyłanie…',
  checkEmail: 'Sprawdź pocztę',
  resetLinkSent: 'Wysłaliśmy na Twój adres link do ustawienia nowego hasła.',
  backToLogin: 'Wróć do logowania',
  passwordRequirements: 'Co najmniej 8 znaków, w tym wielka i mała litera, cyfra i znak specjalny.',
  passwordMismatch: 'Hasła się różnią',
  accountDeletedTitle: 'Konto usunięte',
  accountDeleted: 'Twoje konto zostało usunięte, a wraz z nim dane na tym urządzeniu.',
  sessionExpired: 'Sesja wygasła. Zaloguj się ponownie.',
  sessionExpiredTitle: 'Sesja wygasła',
  sessionExpiredUnsaved_one:
    'Sesja wygasła. {{count}} niewysłana zmiana zostanie zsynchronizowana po ponownym zalogowaniu.\n\nZaloguj się, aby kontynuować.',
  sessionExpiredUnsaved_few:
    'Sesja wygasła. {{count}} niewysłane zmiany zostaną zsynchronizowane po ponownym zalogowaniu.\n\nZaloguj się, aby kontynuować.',
  sessionExpiredUnsaved_many:
    'Sesja wygasła. {{count}} niewysłanych zmian zostanie zsynchronizowanych po ponownym zalogowaniu.\n\nZaloguj się, aby kontynuować.',
  sessionExpiredUnsaved_other:
    'Sesja wygasła. {{count}} niewysłanej zmiany zostanie zsynchronizowane po ponownym zalogowaniu.\n\nZaloguj się, aby kontynuować.',
  tagline: 'Treningi i strzelanie pod kontrolą',
  emailPasswordRequired: 'Podaj e-mail i hasło',
  fillAllFields: 'Wypełnij wszystkie pola',
  demoMode: 'Tryb demo',
  demoModeMessage: 'To przykładowe dane. Zmiany nie są wysyłane na serwer.',
  passwordTooShort: 'Hasło musi mieć co najmniej 8 znaków',
  passwordWeak: 'Hasło musi zawierać wielką i małą literę, cyfrę i znak specjalny',
  invalidEmail: 'Podaj prawidłowy adres e-mail',
  logoutConfirm: 'Na pewno chcesz się wylogować?',
  logoutWithPendingTitle: 'Niewysłane zmiany przepadną',
  logoutQueueUnknownMessage:
    'Nie udało się sprawdzić, czy są niewysłane zmiany. Po wylogowaniu by przepadły. Jeśli możesz, najpierw zsynchronizuj dane.',
  logoutWithPendingMessage_one:
    'Wylogowanie usuwa dane z tego urządzenia. Na serwer nie dotarła jeszcze {{count}} zmiana:',
  logoutWithPendingMessage_few:
    'Wylogowanie usuwa dane z tego urządzenia. Na serwer nie dotarły jeszcze {{count}} zmiany:',
  logoutWithPendingMessage_many:
    'Wylogowanie usuwa dane z tego urządzenia. Na serwer nie dotarło jeszcze {{count}} zmian:',
  logoutWithPendingMessage_other:
    'Wylogowanie usuwa dane z tego urządzenia. Na serwer nie dotarło jeszcze {{count}} zmiany:',
  logoutWithDrafts: 'Rozpoczęte i niezapisane wpisy w dzienniku przepadną.',
  logoutSyncFirst: 'Synchronizuj i wyloguj się',
  logoutAnyway: 'Wyloguj się i odrzuć zmiany',
  loginOverPendingMessage_one:
    'Na tym urządzeniu był zalogowany ktoś inny i {{count}} jego zmiana nie dotarła jeszcze na serwer. Zalogowanie się ją usunie.',
  loginOverPendingMessage_few:
    'Na tym urządzeniu był zalogowany ktoś inny i {{count}} jego zmiany nie dotarły jeszcze na serwer. Zalogowanie się spowoduje ich usunięcie.',
  loginOverPendingMessage_many:
    'Na tym urządzeniu był zalogowany ktoś inny i {{count}} jego zmian nie dotarło jeszcze na serwer. Zalogowanie się spowoduje ich usunięcie.',
  loginOverPendingMessage_other:
    'Na tym urządzeniu był zalogowany ktoś inny i {{count}} jego zmiany nie dotarło jeszcze na serwer. Zalogowanie się spowoduje ich usunięcie.',
  loginOverLostTitle: 'Wpisy przepadną',
  loginOverLostMessage:
    'Na tym urządzeniu był zalogowany ktoś inny. Serwer utracił jego wpisy, które są jeszcze tutaj. Zalogowanie się spowoduje ich usunięcie.',
  loginGivenUp: 'Logowanie przerwano. Nic nie zostało usunięte.',
  loginAnyway: 'Zaloguj się i odrzuć zmiany',
  logoutSyncIncomplete:
    'Nie wylogowano i nic nie zostało usunięte. Niezsynchronizowane zmiany: {{count}}.',
  logoutSyncIncomplete_one:
    'Nie wylogowano i nic nie zostało usunięte. Nie udało się zsynchronizować {{count}} zmiany.',
  logoutSyncIncomplete_few:
    'Nie wylogowano i nic nie zostało usunięte. Nie udało się zsynchronizować {{count}} zmian.',
  logoutSyncIncomplete_many:
    'Nie wylogowano i nic nie zostało usunięte. Nie udało się zsynchronizować {{count}} zmian.',
  logoutSyncIncomplete_other:
    'Nie wylogowano i nic nie zostało usunięte. Nie udało się zsynchronizować {{count}} zmiany.',
  registrationSuccess: 'Konto zostało utworzone. Witamy.',
  alreadyHaveAccount: 'Masz już konto? Zaloguj się',
  preferredLanguage: 'Język',
  verifyEmail: 'Potwierdź adres e-mail',
  verifyEmailDescription:
    'Na adres {{email}} wysłaliśmy link. Otwórz go, aby potwierdzić swój adres e-mail.',
  verificationMissing: 'Nie udało się wysłać e-maila albo link już wygasł. Poproś o nowy.',
  verificationEmailSent: 'E-mail wysłany. Sprawdź pocztę.',
  openMailApp: 'Otwórz pocztę',
  resendVerificationEmail: 'Wyślij e-mail ponownie',
  alreadyVerified: 'Adres jest już potwierdzony',
  birthDate: 'Data urodzenia',
  birthDateRequired: 'Podaj datę urodzenia',
  birthDateExplanation:
    'Data urodzenia służy do sprawdzenia wieku. Zgodnie z prawem UE (RODO) osoby poniżej 16 lat potrzebują zgody rodziców.',
  parentalConsentRequired: 'Potrzebna zgoda rodziców',
  parentalConsentExplanation:
    'Nie masz jeszcze 16 lat, dlatego potrzebna jest zgoda rodzica lub opiekuna prawnego. Wyślemy mu e-mail z prośbą o potwierdzenie rejestracji.',
  parentEmail: 'E-mail rodzica lub opiekuna prawnego',
  parentEmailRequired: 'Poniżej 16 lat potrzebny jest e-mail rodzica',
  parentEmailDifferent: 'E-mail rodzica musi być inny niż Twój',
  parentalConsentCheckbox: 'Mam zgodę rodzica lub opiekuna prawnego na korzystanie z aplikacji',
  parentalConsentMissing: 'Poniżej 16 lat potrzebna jest zgoda rodziców',
  selectBirthDate: 'Wybierz datę urodzenia',
  useOtherAccount: 'Użyj innego konta',
  checkSpamFolder: 'Nie ma e-maila? Sprawdź folder ze spamem.',
  emailSentFrom: 'Nadawca: {{email}}',
  linkExpiresIn: 'Link jest ważny 24 godziny.',
  newPassword: 'Nowe hasło',
  confirmNewPassword: 'Powtórz nowe hasło',
  setNewPassword: 'Ustaw nowe hasło',
  settingPassword: 'Zapisywanie hasła…',
  passwordResetSuccess: 'Hasło zostało zmienione',
  passwordResetSuccessMessage: 'Możesz się teraz zalogować nowym hasłem.',
  goToLogin: 'Przejdź do logowania',
  invalidResetLink: 'Link do ustawienia hasła jest nieprawidłowy lub wygasł.',
  requestNewLink: 'Wyślij nowy link',
  parentalConsentPending: 'Konto czeka na zatwierdzenie',
  parentalConsentPendingMessage:
    'Czekamy na zgodę rodziców. Wysłaliśmy do rodzica lub opiekuna prawnego e-mail z prośbą o potwierdzenie rejestracji.',
  parentMailMissing:
    'Nie udało się wysłać e-maila do rodzica albo link już wygasł. Wyślij go ponownie.',
  parentalConsentPendingInfo: 'Po potwierdzeniu możesz się zalogować i zacząć.',
  resendParentalConsentEmail: 'Wyślij ponownie e-mail do rodzica',
  parentalConsentEmailResent: 'E-mail do rodzica lub opiekuna prawnego został wysłany ponownie.',
  parentalConsentRejected: 'Rejestracja odrzucona',
  parentalConsentRejectedMessage: 'Rodzic lub opiekun prawny nie zgodził się na rejestrację.',
  twoFactorTitle: 'Logowanie dwuetapowe',
  twoFactorSubtitle:
    'Aby dokończyć logowanie, wpisz sześciocyfrowy kod z aplikacji uwierzytelniającej.',
  twoFactorCode: 'Kod weryfikacyjny',
  twoFactorCodePlaceholder: '123456',
  twoFactorCodeRequired: 'Wpisz kod z aplikacji uwierzytelniającej.',
  twoFactorRecoveryHint:
    'Nie masz telefonu pod ręką? Wpisz jeden z kodów zapasowych. Każdy działa tylko raz.',
  twoFactorVerify: 'Sprawdź i zaloguj się',
  twoFactorBackToLogin: 'Wróć do logowania',
  twoFactorInvalidCode: 'Kod jest nieprawidłowy. Spróbuj ponownie.',
  twoFactorExpired: 'Czas na wpisanie kodu minął. Zaloguj się ponownie.',
  twoFactorTooManyAttempts: 'Zbyt wiele prób. Odczekaj kilka minut i spróbuj ponownie.',
};
