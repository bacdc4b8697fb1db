export const hrZones = {
  suggestion: {
    title:
      'Váš nejvyšší naměřený tep je {{observed}} tepů/min, mnohem víc než {{assumed}}, se kterými počítáme.',
    body: 'Zátěž se teď počítá z maximálního tepu odhadnutého podle věku. Tyto zóny vycházejí z tréninků za poslední rok ({{count}}) a odpovídají tepu, který opravdu míváte.',
    body_one:
      'Zátěž se teď počítá z maximálního tepu odhadnutého podle věku. Tyto zóny vycházejí z {{count}} tréninku za poslední rok a odpovídají tepu, který opravdu míváte.',
    body_few:
      'Zátěž se teď počítá z maximálního tepu odhadnutého podle věku. Tyto zóny vycházejí ze {{count}} tréninků za poslední rok a odpovídají tepu, který opravdu míváte.',
    body_other:
      'Zátěž se teď počítá z maximálního tepu odhadnutého podle věku. Tyto zóny vycházejí z {{count}} tréninků za poslední rok a odpovídají tepu, který opravdu míváte.',
    dated: 'Platí ode dneška. Už zapsané tréninky si nechají hodnoty, se kterými vznikly.',
    accept: 'Použít {{bpm}} tepů/min',
    notNow: 'Teď ne',
  },
  title: 'Tréninkové zóny',
  subtitle: 'Podle zón tepu se počítá intenzita tréninku',
  maxHR: 'Maximální tep',
  calculateFromAge: 'Spočítat podle věku',
  ageBasedValue: '{{maxHR}} tepů/min (Tanakův vzorec: 208 − 0,7 × věk)',
  noBirthDate: 'Chybí datum narození, počítá se s {{defaultMaxHR}} tepy/min',
  manualMaxHR: 'Zadat ručně',
  bpm: 'tepů/min',
  effectiveMaxHR: 'Počítá se s maximem',
  zoneThresholds: 'Hranice zón',
  thresholdsDescription: 'Do jakého tepu která zóna sahá',
  dragToAdjust: 'Posuňte hranice v pruhu nebo zadejte hodnoty',
  resetToDefaults: 'Obnovit výchozí',
  resetTitle: 'Obnovit výchozí zóny?',
  resetMessage: 'Všechny hranice se vrátí na výchozí hodnoty (60/70/80/90 %).',
  recalculateZones: 'Spočítat zóny z maxima',
  zones: {
    recovery: 'Regenerace',
    endurance: 'Vytrvalost',
    tempo: 'Tempo',
    threshold: 'Práh',
    vo2max: 'VO2max',
  },
};
