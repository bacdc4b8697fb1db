export const onboarding = {
  skip: 'Skip',
  next: 'Next',
  getStarted: 'Get Started',
  trackShots: {
    title: 'Track Your Shots',
    description:
      'Record every shot with precision. Track your shooting performance across training sessions and competitions.',
  },
  manageAthletes: {
    title: 'Manage Athletes',
    description:
      "Add and manage multiple athletes. Perfect for coaches tracking their team's progress.",
  },
  organizeEvents: {
    title: 'Organize Events',
    description:
      'Create events for competitions and training camps. Assign athletes and track their results.',
  },
  analyzePerformance: {
    title: 'Analyze Performance',
    description:
      'View detailed statistics and trends. Identify areas for improvement and track progress over time.',
  },
};
