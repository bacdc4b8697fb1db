export const splitScreen = {
  title: 'Geteilter Bildschirm',
  enable: 'Geteilter Bildschirm',
  description: 'Zwei Athleten nebeneinander betreuen',
  tabletOnly: 'Nur auf Tablets',
  selectAthlete: 'Athlet wählen',
  leftPane: 'Linke Hälfte',
  rightPane: 'Rechte Hälfte',
  topPane: 'Obere Hälfte',
  bottomPane: 'Untere Hälfte',
  needsEvent:
    'Zwei Athleten nebeneinander brauchen einen Termin. Wählen Sie ihn zuerst über der Scheibe.',
  sameAthleteWarning: 'Wählen Sie für jede Hälfte einen anderen Athleten',
};
