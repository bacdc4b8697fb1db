export const splitScreen = {
  title: 'Split Screen',
  enable: 'Enable Split Screen',
  description: 'Coach two athletes side-by-side',
  tabletOnly: 'Available on tablets only',
  selectAthlete: 'Select Athlete',
  leftPane: 'Left pane',
  rightPane: 'Right pane',
  topPane: 'Top pane',
  bottomPane: 'Bottom pane',
  needsEvent: 'Two athletes side by side need an event. Choose it first, above the target.',
  sameAthleteWarning: 'Please select a different athlete for each pane',
};
