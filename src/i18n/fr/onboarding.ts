export const onboarding = {
  skip: 'Passer',
  next: 'Suivant',
  getStarted: 'Commencer',
  trackShots: {
    title: 'Chaque balle compte',
    description:
      'Notez précisément l’impact de chaque balle et suivez votre tir, à l’entraînement comme en compétition.',
  },
  manageAthletes: {
    title: 'Tous vos athlètes réunis',
    description: 'Ajoutez vos athlètes et suivez les progrès de toute l’équipe.',
  },
  organizeEvents: {
    title: 'Compétitions et stages',
    description:
      'Planifiez compétitions et stages, inscrivez vos athlètes et suivez leurs résultats.',
  },
  analyzePerformance: {
    title: 'Voir où progresser',
    description:
      'Des statistiques détaillées montrent ce qui peut s’améliorer et le chemin parcouru.',
  },
};
