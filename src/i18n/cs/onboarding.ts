export const onboarding = {
  skip: 'Přeskočit',
  next: 'Další',
  getStarted: 'Začít',
  trackShots: {
    title: 'Každá rána se počítá',
    description:
      'Zapište přesně, kam která rána padla, a sledujte svou střelbu v tréninku i na závodech.',
  },
  manageAthletes: {
    title: 'Sportovci pohromadě',
    description: 'Přidejte své sportovce a sledujte, jak se celý tým zlepšuje.',
  },
  organizeEvents: {
    title: 'Závody a soustředění',
    description:
      'Naplánujte závody a soustředění, přiřaďte k nim sportovce a mějte přehled o výsledcích.',
  },
  analyzePerformance: {
    title: 'Víte, co zlepšit',
    description: 'Podrobné statistiky ukážou, kde máte rezervy a jak se posouváte.',
  },
};
