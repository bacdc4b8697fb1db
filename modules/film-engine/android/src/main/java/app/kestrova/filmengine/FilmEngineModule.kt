package app.kestrova.filmengine

import android.content.Context
import expo.modules.kotlin.Promise
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition
import java.io.File
import java.util.concurrent.ConcurrentHashMap
import java.util.concurrent.Executors
import kotlinx.coroutines.CoroutineScope
import kotlinx.coroutines.SupervisorJob
import kotlinx.coroutines.asCoroutineDispatcher
import org.json.JSONObject

/** The native side of `src/platform/video/videoEngine.tsx`. Clips and files go by their addresses. */
class FilmEngineModule : Module() {
  private val context: Context
    get() = appContext.reactContext ?: throw Exceptions.ReactContextLost()

  /** All modules share one thread, where decoding would hold up files and secrets. */
  private val queue =
    CoroutineScope(Executors.newSingleThreadExecutor().asCoroutineDispatcher() + SupervisorJob())

  /** At work, by the address of their film. */
  private val writers = ConcurrentHashMap<String, FilmWriter>()

  override fun definition() = ModuleDefinition {
    Name("FilmEngine")
    Events("progress")

    AsyncFunction("probe") { path: String -> readClip(context, path) { it.metadata() } }
      .runOnQueue(queue)

    AsyncFunction("pictureAt") { path: String, seconds: Double, maxEdge: Int ->
      val file = File(picturesOf(path), "$maxEdge-$seconds.jpg")
      if (!file.exists()) {
        val picture = readClip(context, path) { it.pictureAt(seconds) }
        save(picture.within(maxEdge), file)
      }
      "file://$file"
    }.runOnQueue(queue)

    AsyncFunction("forgetPictures") { path: String -> picturesOf(path).deleteRecursively() }
      .runOnQueue(queue)

    AsyncFunction("writeStill") { job: String ->
      val film = Film(JSONObject(job))
      writeStill(context, film)
      film.address
    }.runOnQueue(queue)

    AsyncFunction("writeFilm") { job: String, promise: Promise ->
      val film = Film(JSONObject(job))
      val writer = FilmWriter(context, film, { writers.remove(film.address) }) { share ->
        sendEvent("progress", mapOf("share" to share))
      }
      writers[film.address] = writer
      writer.write(promise)
    }.runOnQueue(queue)

    // On the queue it comes after the start.
    AsyncFunction("stopFilm") { path: String -> writers[path]?.stop() }
      .runOnQueue(queue)
  }

  private fun picturesOf(path: String) =
    File(context.cacheDir, "film-pictures/${path.hashCode()}")
}
