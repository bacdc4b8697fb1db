const { withProjectBuildGradle } = require('expo/config-plugins');

const settings = `
// The Bluetooth library asks for it by this name alone, and else takes one that is too old for React Native.
ext.compileSdk = ext.compileSdkVersion

// The film camera is compiled with this class. Where all of Guava comes along, its package would be empty.
subprojects {
  if (name == 'react-native-vision-camera') {
    configurations.configureEach {
      resolutionStrategy.force 'com.google.guava:listenablefuture:1.0'
    }
  }
}
`;

/** What single libraries need, to be built together with the others. */
module.exports = (config) =>
  withProjectBuildGradle(config, (gradle) => {
    if (!gradle.modResults.contents.includes(settings)) gradle.modResults.contents += settings;
    return gradle;
  });
