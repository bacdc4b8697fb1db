const { withGradleProperties } = require('expo/config-plugins');

const key = 'org.gradle.jvmargs';

/** The template's 2 GB may not do for a release build with all our libraries. */
module.exports = (config) =>
  withGradleProperties(config, (properties) => {
    const others = properties.modResults.filter((property) => property.key !== key);
    const value = '-Xmx4g -XX:MaxMetaspaceSize=1g';
    properties.modResults = [...others, { type: 'property', key, value }];
    return properties;
  });
