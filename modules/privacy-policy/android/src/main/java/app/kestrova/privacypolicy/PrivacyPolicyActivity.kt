package app.kestrova.privacypolicy

import android.app.Activity
import android.content.ActivityNotFoundException
import android.content.Intent
import android.content.pm.PackageManager
import android.net.Uri
import android.os.Bundle
import android.widget.Toast

/** Where the health store's link to the app's privacy policy leads: to its page in the browser. */
class PrivacyPolicyActivity : Activity() {
  override fun onCreate(savedInstanceState: Bundle?) {
    super.onCreate(savedInstanceState)
    val app = packageManager.getApplicationInfo(packageName, PackageManager.GET_META_DATA)
    // Written by `plugins/withPrivacyPolicy.js`.
    val address = requireNotNull(app.metaData.getString("app.kestrova.PRIVACY_POLICY"))
    try {
      startActivity(Intent(Intent.ACTION_VIEW, Uri.parse(address)))
    } catch (error: ActivityNotFoundException) {
      Toast.makeText(this, address, Toast.LENGTH_LONG).show()
    }
    // Without a display of its own it must end at once.
    finish()
  }
}
