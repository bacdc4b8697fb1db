import { execFileSync } from 'node:child_process';

interface Element {
  $: Record<string, string>;
  [child: string]: unknown;
}

test('the Android project knows the page of the privacy policy, and keeps forms open', () => {
  const env = { ...process.env, EXPO_PUBLIC_LEGAL_BASE_URL: 'https://club.example' };
  const settings = ['expo', 'config', '--type', 'introspect', '--json'];
  const config = JSON.parse(execFileSync('npx', settings, { env, encoding: 'utf8' }));
  const { manifest } = config._internal.modResults.android.manifest;
  const [application] = manifest.application;
  const values = application['meta-data'].map(({ $ }: Element) => $['android:value']);
  expect(values).toContain('https://club.example/privacy');
  const [activity] = application.activity;
  expect(activity.$['android:configChanges'].split('|')).toEqual(
    expect.arrayContaining(['fontScale', 'density', 'uiMode', 'keyboard', 'navigation']),
  );
  // Two activities for one link would make the phone ask which.
  expect(JSON.stringify(application)).not.toContain('PERMISSIONS_RATIONALE');
});
