export const medicalDisclaimer = {
  title: 'Zdravotní upozornění',
  notMedicalDevice: 'Kestrova NENÍ zdravotnický prostředek',
  notMedicalDeviceDescription: 'Aplikace nestanovuje diagnózy, neléčí a neradí v otázkách zdraví.',
  recoveryScore: {
    title: 'Upozornění k připravenosti',
    description: 'Připravenost je jen doporučení, ne lékařský pokyn.',
    points: [
      'Vychází z běžných údajů o kondici, ne z lékařského vyšetření',
      'Pomáhá plánovat trénink, úsudek odborníka nenahrazuje',
      'Přesnost závisí na zadaných údajích a na vašich zařízeních',
      'Než začnete s novým tréninkovým programem, poraďte se s lékařem',
    ],
  },
  cycleTracking: {
    title: 'Upozornění ke sledování cyklu',
    description: 'Sledování cyklu slouží jen k přizpůsobení tréninku.',
    warnings: [
      'NEURČUJTE podle něj plodné dny a neplánujte podle něj těhotenství',
      'NEPOUŽÍVEJTE ho jako antikoncepci',
      'Těhotenství ani nemoc nerozpozná',
      'Každé tělo reaguje jinak',
    ],
    consultDoctor: 'Se svými zdravotními otázkami se vždy obraťte na lékaře.',
  },
  thirdPartyData: {
    title: 'Zdravotní data z jiných zdrojů',
    description: 'Zdravotní data importovaná z Apple Health nebo Health Connect.',
    notice: 'Přesnost dat z těchto zdrojů neověřujeme. Závisí na vašich zařízeních a aplikacích.',
  },
  seekMedicalAdvice: {
    title: 'Kdy se poradit s lékařem',
    situations: [
      'Než začnete s novým cvičením nebo tréninkovým programem',
      'Když máte bolesti, potíže nebo neobvyklé příznaky',
      'Když máte nějaké onemocnění',
      'Když jste těhotná nebo byste mohla být',
      'Před každým rozhodnutím o zdraví, diagnóze nebo léčbě',
    ],
  },
  emergency: {
    title: 'Nouzová situace',
    message:
      'Při bolesti na hrudi, silné dušnosti, mdlobách nebo jiných příznacích ohrožení života aplikaci hned odložte a volejte záchrannou službu.',
  },
  viewFullDisclaimer: 'Zobrazit celé upozornění',
  learnMore: 'Zjistit více',
  iUnderstand: 'Rozumím',
};
