package app.kestrova.externaldisplay

import android.app.Presentation
import android.content.Context
import android.content.res.Configuration
import android.hardware.display.DisplayManager
import android.os.Bundle
import android.view.Display
import com.facebook.react.ReactApplication
import com.facebook.react.uimanager.DisplayMetricsHolder
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.functions.Queues
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** Shows one of the app's own roots on a second display. */
class ExternalDisplayModule : Module() {
  private var presentation: Presentation? = null

  private fun findDisplay(): Display? {
    val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
    val manager = context.getSystemService(Context.DISPLAY_SERVICE) as DisplayManager
    return manager.getDisplays(DisplayManager.DISPLAY_CATEGORY_PRESENTATION).firstOrNull()
  }

  private fun hide() {
    presentation?.dismiss()
    presentation = null
  }

  override fun definition() = ModuleDefinition {
    Name("ExternalDisplay")

    AsyncFunction("isConnected") { findDisplay() != null }

    AsyncFunction("show") { root: String ->
      hide()
      val activity = appContext.currentActivity ?: throw Exceptions.MissingActivity()
      findDisplay()?.let { presentation = RootPresentation(activity, it, root).apply { show() } }
    }.runOnQueue(Queues.MAIN)

    AsyncFunction("hide") { hide() }.runOnQueue(Queues.MAIN)

    OnActivityDestroys { hide() }
  }
}

/** It goes by itself when its display is taken away. */
private class RootPresentation(context: Context, display: Display, private val root: String) :
  Presentation(context, display) {

  // Texts and drawings are reckoned in the phone's points on every display, and so their places have to be.
  private val surface by lazy {
    val phone = DisplayMetricsHolder.getScreenDisplayMetrics()
    val sizes = Configuration().apply { densityDpi = phone.densityDpi }
    val app = getContext().applicationContext as ReactApplication
    app.reactHost?.createSurface(getContext().createConfigurationContext(sizes), root, null)
  }

  override fun onCreate(savedInstanceState: Bundle?) {
    super.onCreate(savedInstanceState)
    surface?.view?.let { setContentView(it) }
    surface?.start()
  }

  override fun onStop() {
    surface?.stop()
    super.onStop()
  }
}
