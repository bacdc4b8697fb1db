export const liveEvent = {
  connected: 'Connected: {{name}} ({{size}})',
  notConnected: 'No LED panel connected',
  openPanelSettings: 'Set up a panel',
  mode: {
    track: 'Track',
    clock: 'Clock',
    text: 'Message',
  },
  text: {
    label: 'Message',
    placeholder: 'e.g. GO ANNA',
    empty: 'Type a message to see how it will look on the panel.',
    overflow_one: 'Only the first line fits this panel — the rest is not shown.',
    overflow_other: 'Only the first {{count}} lines fit this panel — the rest is not shown.',
    dropped:
      'Some characters cannot be drawn and were left out. The panel shows capitals, digits and simple punctuation; accents are written without them.',
    show: 'Show on the panel',
    clear: 'Clear the panel',
    hint: 'The message stays on the panel until you clear it or another mode takes over.',
    status: {
      shown: 'Sent to the panel.',
      cleared: 'Panel cleared.',
      busy: 'The panel is busy with a shooting session.',
      failed: 'The panel did not take the message. Try again.',
    },
  },
  reading: {
    distance: 'Distance',
    pace: 'Pace',
    time: 'Time',
  },
  showOnPanel: 'Show on the panel',
  nothingSelected: 'Pick at least one reading to send to the panel.',
  unit: {
    m: 'm',
    km: 'km',
  },
  distanceReady: 'Ready to ride',
  paceUnit: 'min/km',
  paceHint:
    'Pace is averaged over the last kilometre, or the last 200 m until you have ridden one.',
  initialDistance: 'Start from',
  initialDistanceHint:
    'Already covered some distance before switching the panel on? Enter it here and the panel counts on from there.',
  distanceHint:
    'Counts distance from where you press start. Keep the phone on the bike with the screen on — tracking stops when the phone locks.',
  gpsDeniedHint: 'Location access is off. Enable it for Kestrova in your phone settings.',
  gps: {
    acquiring: 'Finding GPS…',
    tracking: 'Tracking',
    denied: 'Location access denied',
    unavailable: 'No GPS signal',
  },
  slowPanelHint:
    'This panel redraws a whole frame at a time, so it trails the phone by a second or two. Distance and pace keep up easily; a countdown ticks in steps rather than every second.',
  resendClock: 'Show the clock again',
  clockFace: 'Clock face {{style}} — tap to try the next',
  clockFaceHint:
    'If the panel stays blank, it may not have the face we asked for. Step through them and send again.',
  clockHint: 'The panel shows the current time and keeps it on its own — nothing else to do.',
  countdownLength: 'Count down from',
  noCountdown: 'None',
  phaseReady: 'Ready',
  phaseCountDown: 'Counting down to the start',
  phaseCountUp: 'Time since the start',
  start: 'Start',
  stop: 'Stop',
  lastRun: 'Last run: {{time}}',
  leaveTitle: 'Stop the run?',
  leaveMessage: 'The time and the distance end when you leave this page.',
};
