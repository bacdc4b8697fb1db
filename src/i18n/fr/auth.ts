export const auth = {
  fieldRequired: 'Ce champ est obligatoire',
  emailRequired: 'Saisissez votre adresse e-mail',
  login: 'Se connecter',
  logout: 'Se déconnecter',
  register: 'Créer un compte',
  email: 'E-mail',
  emailAddress: 'Adresse e-mail',
  password: 'Mot de passe',
  confirmPassword: 'Confirmer le mot de passe',
  name: 'Prénom et nom',
  forgotPassword: 'Mot de passe oublié ?',
  resetPassword: 'Mot de passe oublié',
  resetPasswordDescription:
    'Indiquez votre adresse e-mail : nous vous enverrons un lien pour choisir un nouveau mot de passe.',
  sendResetLink: 'Envoyer le lien',
  sending: 'Envoi…',
  checkEmail: 'Consultez vos e-mails',
  resetLinkSent: 'Nous vous avons envoyé un lien pour choisir un nouveau mot de passe.',
  backToLogin: 'Retour à la connexion',
  passwordRequirements:
    'Au moins 8 caractères, dont une majuscule, une minuscule, un chiffre et un caractère spécial.',
  passwordMismatch: 'Les mots de passe ne sont pas identiques',
  accountDeletedTitle: 'Compte supprimé',
  accountDeleted: 'Votre compte a été supprimé, ainsi que ses données sur cet appareil.',
  sessionExpired: 'Votre session a expiré. Veuillez vous reconnecter.',
  sessionExpiredTitle: 'Session expirée',
  sessionExpiredUnsaved_one:
    'Votre session a expiré. {{count}} modification non envoyée sera synchronisée dès que vous vous reconnecterez.\n\nConnectez-vous pour continuer.',
  sessionExpiredUnsaved_many:
    'Votre session a expiré. {{count}} de modifications non envoyées seront synchronisées dès que vous vous reconnecterez.\n\nConnectez-vous pour continuer.',
  sessionExpiredUnsaved_other:
    'Votre session a expiré. {{count}} modifications non envoyées seront synchronisées dès que vous vous reconnecterez.\n\nConnectez-vous pour continuer.',
  tagline: 'Suivi de l’entraînement et du tir',
  emailPasswordRequired: 'Indiquez votre e-mail et votre mot de passe',
  fillAllFields: 'Remplissez tous les champs',
  demoMode: 'Mode démo',
  demoModeMessage:
    'Vous voyez des données d’exemple. Vos modifications ne sont pas envoyées au serveur.',
  passwordTooShort: 'Le mot de passe doit avoir au moins 8 caractères',
  passwordWeak: 'Il faut une majuscule, une minuscule, un chiffre et un caractère spécial',
  invalidEmail: 'Indiquez une adresse e-mail valide',
  logoutConfirm: 'Voulez-vous vraiment vous déconnecter ?',
  logoutWithPendingTitle: 'Les modifications non envoyées seront perdues',
  logoutQueueUnknownMessage:
    'Impossible de savoir s’il reste des modifications à envoyer. La déconnexion les effacerait. Synchronisez d’abord si vous le pouvez.',
  logoutWithPendingMessage_one:
    'La déconnexion efface les données de cet appareil. {{count}} modification n’est pas encore sur le serveur :',
  logoutWithPendingMessage_many:
    'La déconnexion efface les données de cet appareil. {{count}} de modifications ne sont pas encore sur le serveur :',
  logoutWithPendingMessage_other:
    'La déconnexion efface les données de cet appareil. {{count}} modifications ne sont pas encore sur le serveur :',
  logoutWithDrafts: 'Les entrées du journal commencées et non enregistrées seront perdues.',
  logoutSyncFirst: 'Synchroniser et se déconnecter',
  logoutAnyway: 'Se déconnecter et tout abandonner',
  loginOverPendingMessage_one:
    'Une autre personne était connectée sur cet appareil, et {{count}} de ses modifications n’est pas encore sur le serveur. Vous connecter l’effacera.',
  loginOverPendingMessage_many:
    'Une autre personne était connectée sur cet appareil, et {{count}} de ses modifications ne sont pas encore sur le serveur. Si vous vous connectez, ils seront effacés.',
  loginOverPendingMessage_other:
    'Une autre personne était connectée sur cet appareil, et {{count}} de ses modifications ne sont pas encore sur le serveur. Si vous vous connectez, ils seront effacés.',
  loginOverLostTitle: 'Des éléments seront perdus',
  loginOverLostMessage:
    'Une autre personne était connectée sur cet appareil. Le serveur a perdu certains de ses éléments, qui sont encore ici. Si vous vous connectez, ils seront effacés.',
  loginGivenUp: 'La connexion n’a pas eu lieu, et rien n’a été effacé.',
  loginAnyway: 'Se connecter et les abandonner',
  logoutSyncIncomplete:
    'Votre session reste ouverte et rien n’a été effacé. Modifications non synchronisées : {{count}}.',
  logoutSyncIncomplete_one:
    'Votre session reste ouverte et rien n’a été effacé. {{count}} modification n’a pas pu être synchronisée.',
  logoutSyncIncomplete_many:
    'Votre session reste ouverte et rien n’a été effacé. {{count}} de modifications n’ont pas pu être synchronisées.',
  logoutSyncIncomplete_other:
    'Votre session reste ouverte et rien n’a été effacé. {{count}} modifications n’ont pas pu être synchronisées.',
  registrationSuccess: 'Votre compte est créé. Bienvenue.',
  alreadyHaveAccount: 'Déjà un compte ? Se connecter',
  preferredLanguage: 'Langue',
  verifyEmail: 'Confirmez votre adresse e-mail',
  verifyEmailDescription:
    'Nous avons envoyé un lien à {{email}}. Ouvrez-le pour confirmer votre adresse e-mail.',
  verificationMissing:
    'L’e-mail n’a pas pu être envoyé, ou son lien a expiré. Demandez-en un nouveau.',
  verificationEmailSent: 'L’e-mail est parti. Consultez votre boîte de réception.',
  openMailApp: 'Ouvrir la messagerie',
  resendVerificationEmail: 'Renvoyer l’e-mail',
  alreadyVerified: 'Mon adresse est déjà confirmée',
  birthDate: 'Date de naissance',
  birthDateRequired: 'Indiquez votre date de naissance',
  birthDateExplanation:
    'Votre date de naissance nous sert à vérifier votre âge. Selon le droit européen (RGPD), il faut le consentement parental avant 16 ans.',
  parentalConsentRequired: 'Consentement parental nécessaire',
  parentalConsentExplanation:
    'Vous avez moins de 16 ans : il nous faut le consentement d’un parent ou d’un représentant légal. Nous lui enverrons un e-mail pour confirmer votre inscription.',
  parentEmail: 'E-mail d’un parent ou représentant légal',
  parentEmailRequired: 'Avant 16 ans, l’e-mail d’un parent est nécessaire',
  parentEmailDifferent: 'L’e-mail du parent doit être différent du vôtre',
  parentalConsentCheckbox:
    'Un parent ou mon représentant légal accepte que j’utilise cette application',
  parentalConsentMissing: 'Avant 16 ans, le consentement parental est nécessaire',
  selectBirthDate: 'Choisir la date de naissance',
  useOtherAccount: 'Utiliser un autre compte',
  checkSpamFolder: 'Pas d’e-mail ? Regardez dans vos courriers indésirables.',
  emailSentFrom: 'Expéditeur : {{email}}',
  linkExpiresIn: 'Le lien est valable 24 heures.',
  newPassword: 'Nouveau mot de passe',
  confirmNewPassword: 'Confirmer le nouveau mot de passe',
  setNewPassword: 'Choisir un nouveau mot de passe',
  settingPassword: 'Enregistrement du mot de passe…',
  passwordResetSuccess: 'Mot de passe changé',
  passwordResetSuccessMessage:
    'Vous pouvez maintenant vous connecter avec votre nouveau mot de passe.',
  goToLogin: 'Aller à la connexion',
  invalidResetLink: 'Ce lien n’est pas valable ou a expiré.',
  requestNewLink: 'Demander un nouveau lien',
  parentalConsentPending: 'Compte en attente d’accord',
  parentalConsentPendingMessage:
    'Il manque encore le consentement d’un parent ou de votre représentant légal. Nous lui avons envoyé un e-mail pour confirmer votre inscription.',
  parentMailMissing:
    'L’e-mail à votre parent n’a pas pu être envoyé, ou son lien a expiré. Renvoyez-le.',
  parentalConsentPendingInfo: 'Dès que ce sera fait, vous pourrez vous connecter et commencer.',
  resendParentalConsentEmail: 'Renvoyer l’e-mail aux parents',
  parentalConsentEmailResent: 'L’e-mail a été renvoyé à votre parent ou représentant légal.',
  parentalConsentRejected: 'Inscription refusée',
  parentalConsentRejectedMessage:
    'Votre parent ou représentant légal n’a pas accepté votre inscription.',
  twoFactorTitle: 'Double authentification',
  twoFactorSubtitle:
    'Pour terminer la connexion, saisissez le code à 6 chiffres de votre application d’authentification.',
  twoFactorCode: 'Code de vérification',
  twoFactorCodePlaceholder: '123456',
  twoFactorCodeRequired: 'Saisissez le code de votre application d’authentification.',
  twoFactorRecoveryHint:
    'Pas de téléphone sous la main ? Saisissez un de vos codes de secours. Chacun ne sert qu’une fois.',
  twoFactorVerify: 'Vérifier et se connecter',
  twoFactorBackToLogin: 'Retour à la connexion',
  twoFactorInvalidCode: 'Ce code n’est pas valable. Réessayez.',
  twoFactorExpired: 'Le délai de vérification est dépassé. Veuillez vous reconnecter.',
  twoFactorTooManyAttempts: 'Trop d’essais. Patientez quelques minutes et réessayez.',
};
