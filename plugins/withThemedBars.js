const { withMainActivity } = require('expo/config-plugins');

const method = `
  /** The strips of clock and buttons follow the app's theme, which may be another than the phone's. */
  override fun onConfigurationChanged(newConfig: Configuration) {
    super.onConfigurationChanged(newConfig)
    enableEdgeToEdge()
  }
}
`;

/** React Native colours them once, when the app opens. */
module.exports = (config) =>
  withMainActivity(config, (activity) => {
    const { contents } = activity.modResults;
    if (contents.includes('onConfigurationChanged')) return activity;
    activity.modResults.contents = contents
      .replace(
        'import android.os.Build\n',
        'import android.content.res.Configuration\nimport android.os.Build\n',
      )
      .replace(
        'import com.facebook.react.ReactActivity\n',
        'import androidx.activity.enableEdgeToEdge\n\nimport com.facebook.react.ReactActivity\n',
      )
      .replace(/\}\s*$/, method);
    return activity;
  });
