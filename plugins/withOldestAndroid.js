const { withGradleProperties } = require('expo/config-plugins');

/** Android 8: the client of the health store runs on nothing older. */
module.exports = (config) =>
  withGradleProperties(config, (properties) => {
    const key = 'android.minSdkVersion';
    properties.modResults.push({ type: 'property', key, value: '26' });
    return properties;
  });
