const { withProjectBuildGradle } = require('expo/config-plugins');

/** The Bluetooth library asks for it by this name alone, and else takes one that is too old for React Native. */
module.exports = (config) =>
  withProjectBuildGradle(config, (gradle) => {
    const line = 'ext.compileSdk = ext.compileSdkVersion\n';
    if (!gradle.modResults.contents.includes(line)) gradle.modResults.contents += `\n${line}`;
    return gradle;
  });
