const { AndroidConfig, withAndroidManifest } = require('expo/config-plugins');

/** The health store links to the privacy policy; `modules/privacy-policy` opens its page. */
module.exports = (config) =>
  withAndroidManifest(config, (manifest) => {
    // Only now: builds for browsers read this file, too.
    const typescript = require('tsx/cjs/api');
    const { PRIVACY_POLICY_URL } = typescript.require('../src/shared/legalLinks.ts', __filename);
    const { getMainApplicationOrThrow, addMetaDataItemToMainApplication } = AndroidConfig.Manifest;
    const application = getMainApplicationOrThrow(manifest.modResults);
    const name = 'app.kestrova.PRIVACY_POLICY';
    addMetaDataItemToMainApplication(application, name, PRIVACY_POLICY_URL);
    return manifest;
  });
