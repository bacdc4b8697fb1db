const { withGradleProperties } = require('expo/config-plugins');

/** The template's 2 GB may not do for a release build with all our libraries. */
module.exports = (config) =>
  withGradleProperties(config, (properties) => {
    const memory = properties.modResults.find(({ key }) => key === 'org.gradle.jvmargs');
    if (!memory?.value.includes('-Xmx')) throw new Error('gradle.properties no longer sets memory');
    memory.value = memory.value.replace(/-Xmx\w+/, '-Xmx4g');
    return properties;
  });
