export const liveMap = {
  sectionTitle: 'Live Map',
  notJoined: 'Not connected to a live map',
  scanToJoin: 'Scan the event code',
  joinedAs: '{{event}} — you appear as {{name}}',
  joinedAsNoEvent: 'Live map — you appear as {{name}}',
  start: 'Start sharing my position',
  stop: 'Stop sharing',
  liveTitle: 'Sharing your live position',
  armedTitle: 'Live sharing is armed',
  armedHint:
    'Sharing is paused while this screen is in the background. It picks up again when you come back.',
  liveHint:
    'Once started, your position goes to the venue screen every {{seconds}} s. Distance and time are added once the ride is running.',
  keepsJoin:
    'Stopping only pauses sending. You stay on the map and can start again without scanning.',
  foregroundOnly:
    'Sharing runs only while this screen is open. It pauses if you switch tabs or leave the app, and picks up again when you come back.',
  leave: 'Leave the live map',
  leaveHint:
    'Takes you off the venue screen for good. Rejoining needs a fresh scan of the code from the coach.',
  endedTitle: 'Live map ended',
  awayTitle: 'You were taken off the live map',
  awayMessage: 'The app was away too long to keep sharing. Scan the event code again to rejoin.',
  buffering: 'No signal — holding {{points}} positions to send later',
  errorNetwork: 'No connection right now. Positions are held and sent when it comes back.',
  errorRateLimited: 'Sending too often — easing off for a moment.',
  errorUnauthorized: 'The server did not accept the sign-in. Retrying shortly; you stay logged in.',
  errorEnded: 'The live map has ended. Scan again to rejoin.',
  joinedTitle: 'Joined the live map',
  joinedMessage:
    '{{event}} — you appear as {{name}}. Open the panel tool and start sharing when you set off.',
  joinedMessageNoEvent:
    'You appear as {{name}}. Open the panel tool and start sharing when you set off.',
  openTool: 'Open the panel tool',
  joinFailed: 'This live map code did not work',
  joinFailedUnknown: 'This code is no longer valid. Ask the coach for a fresh one.',
  joinFailedNetwork: 'Could not reach the server. Check the connection and scan again.',
  joinBusyTitle: 'You are already on a live map',
  joinBusyMessage:
    'You are still sharing your position to {{event}}. Leave that map on the Live event screen before joining another one.',
  joinBusyMessageNoEvent:
    'You are still sharing your position to another live map. Leave it on the Live event screen before joining this one.',
};
