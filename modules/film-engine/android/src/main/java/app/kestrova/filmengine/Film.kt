package app.kestrova.filmengine

import android.content.Context
import android.graphics.Bitmap
import android.graphics.Canvas
import android.graphics.Rect
import android.net.Uri
import java.io.File
import kotlin.math.max
import kotlin.math.roundToInt
import org.json.JSONArray
import org.json.JSONObject

/** A `FilmJob` of the app. Its picture j shows each clip at startSec + max(0, (j + 0.5) / frameRate × speed − waitSec). */
internal class Film(job: JSONObject) {
  val address: String = job.getString("path")
  val file = File(requireNotNull(Uri.parse(address).path))
  val width = even(job.getDouble("width"))
  val height = even(job.getDouble("height"))
  val frameRate = job.getDouble("frameRate")
  val speed = job.getDouble("speed")
  val durationSec = job.getInt("frameCount") / frameRate
  val clips = job.getJSONArray("clips").objects().map { FilmClip(it) }
  val drawings = Drawings(job)
}

internal class FilmClip(clip: JSONObject) {
  val path: String = clip.getString("path")
  val startSec = clip.getDouble("startSec")
  val waitSec = clip.optDouble("waitSec", 0.0)
  private val place = clip.getJSONObject("place")
  val left = place.getDouble("left")
  val top = place.getDouble("top")
  val width = even(place.getDouble("width"))
  val height = even(place.getDouble("height"))
}

/** No encoder takes odd sizes. */
private fun even(pixels: Double) = max(2, 2 * (pixels / 2).roundToInt())

internal fun JSONArray.objects(): List<JSONObject> = List(length()) { getJSONObject(it) }

internal fun writeStill(context: Context, film: Film) {
  val still = Bitmap.createBitmap(film.width, film.height, Bitmap.Config.ARGB_8888)
  val canvas = Canvas(still)
  for (clip in film.clips) {
    // The picture that begins nearest is the shown one until the middle of its frame.
    val seconds = clip.startSec + 0.25 / film.frameRate * film.speed
    val picture = readClip(context, clip.path) { it.pictureAt(seconds) }
    val (left, top) = clip.left.roundToInt() to clip.top.roundToInt()
    canvas.drawBitmap(picture, null, Rect(left, top, left + clip.width, top + clip.height), null)
  }
  film.drawings.draw(canvas, film.drawings.at(0))
  save(still, film.file)
}
