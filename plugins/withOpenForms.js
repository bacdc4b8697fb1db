const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

/** Larger or bolder letters, a larger display, and a keyboard that is connected. */
const changes = ['fontScale', 'fontWeightAdjustment', 'density', 'navigation'];

/** Android begins an app anew, without its open forms, at each change that its manifest doesn't name. */
module.exports = (config) =>
  withAndroidManifest(config, (manifest) => {
    const activity = AndroidConfig.Manifest.getMainActivityOrThrow(manifest.modResults).$;
    const names = activity['android:configChanges'].split('|');
    const all = new Set([...names, ...changes]);
    activity['android:configChanges'] = [...all].join('|');
    return manifest;
  });
