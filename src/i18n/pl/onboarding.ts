export const onboarding = {
  skip: 'Pomiń',
  next: 'Dalej',
  getStarted: 'Zaczynamy',
  trackShots: {
    title: 'Liczy się każdy strzał',
    description:
      'Zapisuj dokładnie, gdzie trafił każdy strzał, i śledź swoje strzelanie na treningach i zawodach.',
  },
  manageAthletes: {
    title: 'Wszyscy zawodnicy razem',
    description: 'Dodaj swoich zawodników i obserwuj, jak rozwija się cała drużyna.',
  },
  organizeEvents: {
    title: 'Zawody i zgrupowania',
    description: 'Planuj zawody i zgrupowania, przypisuj zawodników i śledź ich wyniki.',
  },
  analyzePerformance: {
    title: 'Wiadomo, co poprawić',
    description: 'Szczegółowe statystyki pokazują, gdzie są rezerwy i jakie robisz postępy.',
  },
};
