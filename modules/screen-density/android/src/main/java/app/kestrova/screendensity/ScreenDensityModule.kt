package app.kestrova.screendensity

import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

private const val MM_PER_INCH = 25.4

/** Tells how large things really are on the display. */
class ScreenDensityModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("ScreenDensity")

    Function("getPointsPerMM") {
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      val metrics = context.resources.displayMetrics
      metrics.xdpi / MM_PER_INCH / metrics.density
    }
  }
}
