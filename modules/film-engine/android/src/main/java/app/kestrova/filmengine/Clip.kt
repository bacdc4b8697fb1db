package app.kestrova.filmengine

import android.content.Context
import android.graphics.Bitmap
import android.media.MediaMetadataRetriever
import android.net.Uri
import expo.modules.kotlin.exception.CodedException
import java.io.File
import kotlin.math.max
import kotlin.math.roundToInt

/** The app knows what failed by these codes; they are those of browsers. */
internal const val UNDECODABLE = "EncodingError"
internal const val NO_ENCODER = "NotSupportedError"
internal const val NO_ROOM = "QuotaExceededError"
internal const val OTHER_FAILURE = "ERR_FILM"

internal fun <Found> readClip(
  context: Context,
  path: String,
  read: (MediaMetadataRetriever) -> Found
): Found {
  val clip = MediaMetadataRetriever()
  try {
    clip.setDataSource(context, Uri.parse(path))
    return read(clip)
  } catch (error: RuntimeException) {
    throw CodedException(UNDECODABLE, error.message, error)
  } finally {
    clip.release()
  }
}

internal fun MediaMetadataRetriever.metadata(): Map<String, Double> {
  fun read(key: Int) = extractMetadata(key)?.toDoubleOrNull()
  fun need(key: Int) = read(key) ?: throw IllegalArgumentException("The file has no video")
  return mapOf(
    "width" to need(MediaMetadataRetriever.METADATA_KEY_VIDEO_WIDTH),
    "height" to need(MediaMetadataRetriever.METADATA_KEY_VIDEO_HEIGHT),
    "rotation" to (read(MediaMetadataRetriever.METADATA_KEY_VIDEO_ROTATION) ?: 0.0),
    "durationSec" to need(MediaMetadataRetriever.METADATA_KEY_DURATION) / 1000
  )
}

/** The picture that begins nearest to this moment, turned upright. */
internal fun MediaMetadataRetriever.pictureAt(seconds: Double): Bitmap =
  getFrameAtTime((seconds * 1_000_000).toLong(), MediaMetadataRetriever.OPTION_CLOSEST)
    ?: throw IllegalArgumentException("The video has no picture there")

internal fun Bitmap.within(maxEdge: Int): Bitmap {
  val scale = maxEdge.toDouble() / max(width, height)
  if (scale >= 1) return this
  return Bitmap.createScaledBitmap(
    this,
    max(1, (width * scale).roundToInt()),
    max(1, (height * scale).roundToInt()),
    true
  )
}

internal fun save(picture: Bitmap, file: File) {
  file.parentFile?.mkdirs()
  val isWhole = file.outputStream().use { picture.compress(Bitmap.CompressFormat.JPEG, 92, it) }
  if (isWhole) return
  file.delete()
  throw CodedException(NO_ROOM, "The picture could not be written", null)
}
