/** Stores take a build only when its number is higher than the last one's: 1.11.3 becomes 11103. */
module.exports = (config) => {
  const [major, minor, patch] = config.version.split('.').map(Number);
  config.android.versionCode = major * 10_000 + minor * 100 + patch;
  return config;
};
