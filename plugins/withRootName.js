const { withMainActivity } = require('expo/config-plugins');

/** Expo's Android template starts the root "main"; ours is registered under its own name. */
module.exports = (config) =>
  withMainActivity(config, (activity) => {
    const template = 'getMainComponentName(): String = "main"';
    const { contents } = activity.modResults;
    if (!contents.includes(template)) throw new Error('MainActivity no longer names its root');
    activity.modResults.contents = contents.replace(
      template,
      template.replace('main', 'KestrovaMobile'),
    );
    return activity;
  });
