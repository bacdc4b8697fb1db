import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { Linking } from 'react-native';
import { App } from '@/app/App';
import { http } from '@/platform/http';
import { API_URL } from '@/server/apiSettings';
import { createAccount } from '../backend/accounts/users';
import { freshDatabase } from '../backend/testing/freshDatabase';
import { password, signIn } from '../backend/testing/signIn';
import { goBack, layOut, openTab, press, see, shootTwice, write } from './phone';

declare global {
  var nodeFetch: typeof fetch;
}

const { startServer } = freshDatabase('SQLite');

/** Whatever React Native complains about is worth seeing. */
const told: string[] = [];
for (const level of ['warn', 'error'] as const) {
  console[level] = (...values) => void told.push(values.join(' '));
}

test('a newcomer walks through the whole app on a phone', async () => {
  globalThis.fetch = nodeFetch;
  const server = await startServer();
  const account = { email: 'jana@example.org', name: 'Jana', password };
  const preferences = { email_verified: true, needs_setup: true };
  await createAccount(server.database, { ...account, preferences, consents: ['terms_privacy'] });
  http.send = (url, request) => nodeFetch(url.replace(API_URL, `${server.url}/api`), request);
  // Much of what the app does is nobody's press.
  globalThis.IS_REACT_ACT_ENVIRONMENT = false;

  await render(<App />);
  await press('Skip');
  await write('Email', account.email);
  await write('Password', password);
  await fireEvent(screen.getByLabelText('Password'), 'submitEditing');
  await press('Create New Athlete');
  await write('First name', 'Jana');
  await write('Last name', 'Horáková');
  await press('Save');
  await press('Allow Health Data');

  await press('Start shooting session');
  await shootTwice();

  await openTab('home');
  await press('Log Activity: Running');
  for (const step of ['1h', 'Next', 'Next', 'Create Entry']) await press(step);
  await see('Activity saved!');
  await press('OK');

  await openTab('athletes');
  await press('Jana Horáková');
  await press('Diary');
  await see(/1 session/);
  // The entry's name goes on with its day.
  await press('Training ');
  await press('Edit');
  await write('Title', 'Morning run');
  await goBack();
  await see('Unsaved Changes');
  await press('Cancel');
  await press('Save');
  await see('Morning run');
  await goBack();
  await press('Stats');
  await see('Performance Management');
  await press('Training Zones');
  await see('Zone Thresholds');
  await goBack();
  await goBack();
  await press('View Stats');
  await press('Show Training too');
  await see('Shot Heatmap');
  await goBack();
  await press('Edit');
  await press('Female');
  await press('Save');
  await press('Daily Health');
  await press('Daily Check-In');
  await press('Mood 5/5');
  await press('Save');
  await press('Add your first sleep record');
  await write('Hours', '7.5');
  await press('Save');
  await see('Sleep, last 7 days');
  await press('Show factors');
  await press('Sleep: See full history');
  await see('1 sleep entry');
  await goBack();
  await press('Add your first fitness metric');
  await write('Value', '61.5');
  await press('Save');
  await press('Fitness Metrics: See full history');
  await see('1 measurement');
  await goBack();
  await press('Enable Period Tracking');
  await press('Enable');
  await press('Start Tracking');
  await press('Save');
  await see('Menstrual Phase');
  await press('Add BBT Reading');
  await write('Temperature', '36,5');
  await press('Save');
  await press('See BBT History');
  await see('1 reading');
  await goBack();
  await press('See Full History');
  await see('1 cycle');
  await goBack();
  await goBack();
  await goBack();
  await press('Athlete Setup');
  await press('Training Zones');
  await press('Tempo: Increase');
  await press('Save');
  await press('Coach Visibility');
  await see('All data is private');
  await press('Close');
  await press('Sharing & Access');
  await press('Share');
  await write('Email address', 'petr@example.org');
  await press('Share');
  await see(/Invitation sent/);
  await press('OK');
  await goBack();

  await press('Squad Tools');
  await press('Training Plans');
  await press('New Plan');
  await press('Create New Plan');
  await write('Plan Name', 'Winter base');
  await press('Add Week');
  await press('Save');
  await see('Winter base');
  await goBack();

  await press('Equipment');
  await press('Add Equipment');
  await write('Name', 'Race rifle');
  await press('Save');
  await press('Race rifle');

  // The second press closes the entry that is still open there.
  await openTab('home');
  await openTab('home');
  await press('Tools');
  await press('Stopwatch');
  await press('Start');
  await press('Lap');
  await press('Add Note');
  await write('Note', 'Uphill');
  await press('Save');
  await press('Save to diary');
  await press('Skiing');
  await press('Save');
  await press('View entry');
  await see(/Uphill/);

  await openTab('calendar');
  await press('Add Event');
  await write('Event name', 'City Race');
  await press('Date');
  await press('Save');
  await press('Import');
  await press('Choose photo');
  await press('Apply to 1 athlete');
  await press('OK');
  await press('Jana Horáková, 7');
  await shootTwice();

  // Twice leads back to the tab's own screen.
  await openTab('home');
  await openTab('home');
  await press('Tools');
  await press('Video Analyzer');
  await press('New analysis');
  await press('Import video');
  await press('Video');
  await press('60 frames per second');
  await press('Step forward one frame');
  await see(/2 · 00:00.01/);
  await press('Angle');
  await press('Trim video');
  await see('Trimmed to 300 of 300 frames');
  await press('Set start');
  await see('Trimmed to 299 of 300 frames');
  await press('Reset trim');
  await press('Options');
  await press('Clear all annotations');
  await press('Options');
  await press('Export');
  await see('Captures: f. 2 · 00:00.01');
  await goBack();
  await goBack();
  await see(/^Single video/);
  await press('Compare two clips');
  for (const fps of [60, 120]) {
    await press('Import video');
    await press('Video');
    await press(`${fps} frames per second`);
  }
  await press('Video 1: Mark reference frame');
  await press('Step forward one frame');
  await see(/3 · 00:00.01/);
  await press('Overlay');
  await press('Split');
  await goBack();
  await see(/^Comparison ·/);
  await goBack();
  await press('Clock');
  // The tab has the same name.
  const openSettings = () => fireEvent.press(screen.getAllByLabelText('Settings')[0]!);
  await waitFor(async () => {
    await layOut();
    screen.getByText(/^\d\d:\d\d:\d\d$/);
  });
  await openSettings();
  await press('Interval: 20s');
  await press('Close');
  await see(/^00:\d\d$/);
  await goBack();
  await press('Dry Firing');
  await press('Target 2, open');
  await openSettings();
  await press('Metronome');
  await press('Blur: 2');
  await press('Close');
  await press('Target 2, hit');
  await goBack();
  await press('Tracking Training');
  await layOut();
  await press('Figure 8 vertical');
  const isOpened = jest
    .mocked(Linking.addEventListener)
    .mock.calls.find(([name]) => name === 'url')!;
  await act(async () => isOpened[1]({ url: 'kestrova://shot-detection' }));
  await see('Shot Detection (beta)');
  await goBack();
  await goBack();
  await press('Live event');
  await press('Start');
  await see('Counting down to the start');
  await press('Stop');
  await press('Message');
  await write('Message', 'Go Anna');
  await goBack();

  await openTab('settings');
  await press('Personal Settings');
  await press('Deutsch');
  await see('Persönliche Einstellungen');
  await press('English');
  await goBack();
  await press('Health Connect');
  await press('Connect Health');
  await see(/is not installed/);
  await press('Cancel');
  await press('Done');
  await press('LED Panel');
  await see(/does not support Bluetooth/);
  await press('OK');
  await press('Show Debug Tools');
  await see('Debug Log (0 entries)');
  await goBack();
  await press('Sync now');
  await press('OK');
  await press('Logout');
  await press('Logout');
  await screen.findByLabelText('Password');

  const { changes } = await (await signIn(server, account)).sync();
  expect(changes).toMatchObject({
    shooting_sessions: [{ shots: [{}, {}] }, { shots: [{}, {}] }],
    diary_entries: [{ title: 'Morning run' }, { mood: 5 }, { title: 'Stopwatch session' }],
    daily_sleeps: [{ sleep_hours: 7.5 }],
    fitness_metrics: [{ value: 61.5 }],
    female_cycles: [{ end_date: null }],
    female_cycle_bbt: [{ temperature: 36.5 }],
    training_plans: [{ name: 'Winter base' }],
    equipment: [{ name: 'Race rifle' }],
    event_athletes: [{ bib_number: '7', start_time: '10:00:00' }],
  });
  // It has no health store, and no Bluetooth.
  expect(told).toEqual([
    expect.stringContaining('Health service not available'),
    expect.stringContaining('Bluetooth is not ready'),
  ]);
});
