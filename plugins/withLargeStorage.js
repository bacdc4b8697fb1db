const { withGradleProperties } = require('expo/config-plugins');

/** The package keeps 6 MB unless told otherwise; a squad's years of records need more. */
module.exports = (config) =>
  withGradleProperties(config, (properties) => {
    const key = 'AsyncStorage_db_size_in_MB';
    properties.modResults.push({ type: 'property', key, value: '1024' });
    return properties;
  });
