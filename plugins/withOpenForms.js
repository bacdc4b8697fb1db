const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

/** Android begins an app anew, without its open forms, at each change that this list doesn't name. */
module.exports = (config) =>
  withAndroidManifest(config, (manifest) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(manifest.modResults).$;
    const names = activity['android:configChanges'].split('|');
    const all = new Set([...names, 'fontScale', 'density']);
    activity['android:configChanges'] = [...all].join('|');
    return manifest;
  });
