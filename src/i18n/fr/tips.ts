export const tips = {
  addFirstAthlete: 'Ajoutez un premier athlète pour commencer à suivre son tir',
  selectAthleteFirst: 'Choisissez d’abord un athlète',
  tapToAddShot: 'Toucher la cible pour ajouter une balle',
  switchStance: 'Passez ici du couché au debout',
  addNewTarget: 'Touchez + pour la cible suivante',
  addEquipment: 'Ajoutez carabines, skis et autre matériel pour en garder le suivi',
  assignEquipment: 'Attribuez le matériel aux athlètes pour savoir qui a quoi',
  tutorialWelcome: 'Votre première séance de tir en quatre étapes',
  tutorialSelectAthlete: 'Choisissez qui tire',
  tutorialAddShot: 'Touchez la cible à l’endroit de l’impact',
  tutorialSwitchStance: 'Choisissez couché ou debout',
  tutorialAddTarget: 'Ajoutez une cible pour le tir suivant',
};
