// The whole library counts as unstable.
@file:Suppress("UnsafeOptInUsageError")

package app.kestrova.filmengine

import android.content.Context
import android.graphics.Bitmap
import android.graphics.Canvas
import android.os.Handler
import android.os.Looper
// Some classes have moved between these two packages, and may again.
import androidx.media3.common.*
import androidx.media3.common.util.Size
import androidx.media3.effect.*
import androidx.media3.transformer.Composition
import androidx.media3.transformer.EditedMediaItem
import androidx.media3.transformer.EditedMediaItemSequence
import androidx.media3.transformer.Effects
import androidx.media3.transformer.ExportException
import androidx.media3.transformer.ExportResult
import androidx.media3.transformer.ProgressHolder
import androidx.media3.transformer.Transformer
import com.google.common.collect.ImmutableList
import expo.modules.kotlin.Promise
import java.io.File
import kotlin.math.ceil
import kotlin.math.min
import kotlin.math.roundToInt
import kotlin.math.roundToLong

private const val PROGRESS_MS = 200L
private const val LEAST_ROOM_BYTES = 20_000_000L

/** Lays the clips of a film in their places, and the drawings over them. Silent. */
internal class FilmWriter(
  private val context: Context,
  private val film: Film,
  private val onEnd: () -> Unit,
  private val onProgress: (Double) -> Unit
) {
  private val handler = Handler(Looper.getMainLooper())
  private var giveUp = {}

  fun write(promise: Promise) {
    film.file.parentFile?.mkdirs()
    val composition = composition()
    // The library wants all its calls on one thread with a looper.
    handler.post {
      try {
        val transformer = Transformer.Builder(context)
          .setVideoMimeType(MimeTypes.VIDEO_H264)
          .addListener(answer(promise))
          .build()
        transformer.start(composition, film.file.path)
        watch(transformer)
        giveUp = {
          transformer.cancel()
          finish()
          film.file.delete()
          promise.reject(OTHER_FAILURE, "Stopped", null)
        }
      } catch (error: RuntimeException) {
        // On this thread it would end the app.
        finish()
        promise.reject(OTHER_FAILURE, error.message, error)
      }
    }
  }

  /** Nobody wants the film any more: nothing of it stays. */
  fun stop() {
    handler.post { giveUp() }
  }

  private fun answer(promise: Promise) = object : Transformer.Listener {
    override fun onCompleted(composition: Composition, exportResult: ExportResult) {
      finish()
      promise.resolve(film.address)
    }

    override fun onError(
      composition: Composition,
      exportResult: ExportResult,
      exportException: ExportException
    ) {
      finish()
      val code = codeOf(exportException)
      film.file.delete()
      promise.reject(code, exportException.message, exportException)
    }
  }

  private fun watch(transformer: Transformer) {
    val progress = ProgressHolder()
    handler.postDelayed(
      object : Runnable {
        override fun run() {
          if (transformer.getProgress(progress) == Transformer.PROGRESS_STATE_AVAILABLE) {
            onProgress(progress.progress / 100.0)
          }
          handler.postDelayed(this, PROGRESS_MS)
        }
      },
      PROGRESS_MS
    )
  }

  private fun finish() {
    handler.removeCallbacksAndMessages(null)
    onEnd()
    stills().deleteRecursively()
  }

  private fun codeOf(error: ExportException) = when (error.errorCode) {
    ExportException.ERROR_CODE_DECODER_INIT_FAILED,
    ExportException.ERROR_CODE_DECODING_FAILED,
    ExportException.ERROR_CODE_DECODING_FORMAT_UNSUPPORTED -> UNDECODABLE
    ExportException.ERROR_CODE_ENCODER_INIT_FAILED,
    ExportException.ERROR_CODE_ENCODING_FORMAT_UNSUPPORTED -> NO_ENCODER
    else -> {
      val room = film.file.parentFile?.usableSpace ?: 0
      if (room < LEAST_ROOM_BYTES) NO_ROOM else OTHER_FAILURE
    }
  }

  private fun composition(): Composition {
    val drawings = OverlayEffect(ImmutableList.of<TextureOverlay>(DrawingOverlay(film)))
    return Composition.Builder(film.clips.map { sequence(it) })
      .setVideoCompositorSettings(Places(film))
      .setEffects(Effects(emptyList(), listOf<Effect>(drawings)))
      // Phones film in colours that no drawing can be laid over.
      .setHdrMode(Composition.HDR_MODE_TONE_MAP_HDR_TO_SDR_USING_OPEN_GL)
      .build()
  }

  private fun sequence(clip: FilmClip): EditedMediaItemSequence {
    val filmMs = ceil(film.durationSec * 1000).toLong()
    val waitMs = min(filmMs, (clip.waitSec / film.speed * 1000).roundToLong())
    val items = mutableListOf<EditedMediaItem>()
    // The library refuses items without a length.
    if (waitMs > 0) items += waiting(clip, waitMs)
    if (waitMs < filmMs) items += playing(clip, filmMs - waitMs)
    return EditedMediaItemSequence.withVideoFrom(items)
  }

  private fun playing(clip: FilmClip, filmMs: Long): EditedMediaItem {
    val startMs = (clip.startSec * 1000).toLong()
    val part = MediaItem.ClippingConfiguration.Builder()
      .setStartPositionMs(startMs)
      .setEndPositionMs(startMs + ceil(filmMs * film.speed).toLong())
      .build()
    val item = MediaItem.Builder().setUri(clip.path).setClippingConfiguration(part).build()
    val effects = mutableListOf<Effect>()
    if (film.speed != 1.0) effects += SpeedChangeEffect(film.speed.toFloat())
    effects += FrameDropEffect.createDefaultFrameDropEffect(film.frameRate.toFloat())
    effects += sizeOf(clip)
    return EditedMediaItem.Builder(item)
      .setRemoveAudio(true)
      .setEffects(Effects(emptyList(), effects))
      .build()
  }

  /** The clip's first picture, until its counterpart in the other clip comes. */
  private fun waiting(clip: FilmClip, waitMs: Long): EditedMediaItem {
    val still = File(stills(), "${film.clips.indexOf(clip)}.jpg")
    save(readClip(context, clip.path) { it.pictureAt(clip.startSec) }, still)
    val item = MediaItem.Builder().setUri("file://$still").setImageDurationMs(waitMs).build()
    return EditedMediaItem.Builder(item)
      .setDurationUs(waitMs * 1000)
      .setFrameRate(film.frameRate.roundToInt())
      .setEffects(Effects(emptyList(), listOf<Effect>(sizeOf(clip))))
      .build()
  }

  private fun sizeOf(clip: FilmClip) = Presentation.createForWidthAndHeight(
    clip.width,
    clip.height,
    Presentation.LAYOUT_STRETCH_TO_FIT
  )

  private fun stills() = File(context.cacheDir, "film-stills/${film.file.name}")
}

/** Of several clips. */
private class Places(private val film: Film) : VideoCompositorSettings {
  override fun getOutputSize(inputSizes: List<Size>) = Size(film.width, film.height)

  /** Both axes run from -1 to 1, to the right and upwards. */
  override fun getOverlaySettings(inputId: Int, presentationTimeUs: Long): OverlaySettings {
    val clip = film.clips[inputId]
    val x = (clip.left + clip.width / 2.0) / film.width * 2 - 1
    val y = 1 - (clip.top + clip.height / 2.0) / film.height * 2
    return StaticOverlaySettings.Builder()
      .setBackgroundFrameAnchor(x.toFloat(), y.toFloat())
      .build()
  }
}

/** Most pictures of a film share their drawing. It goes to the graphics card whenever its bitmap is another. */
private class DrawingOverlay(private val film: Film) : BitmapOverlay() {
  private var shown: Drawing? = null
  private var bitmap = emptyPicture()

  override fun getBitmap(presentationTimeUs: Long): Bitmap {
    // A picture's time is rounded, and may lie just before its frame.
    val frame = (presentationTimeUs / 1_000_000.0 * film.frameRate + 0.01).toInt()
    val drawing = film.drawings.at(frame)
    if (drawing !== shown) {
      bitmap.recycle()
      bitmap = emptyPicture()
      film.drawings.draw(Canvas(bitmap), drawing)
      shown = drawing
    }
    return bitmap
  }

  private fun emptyPicture() =
    Bitmap.createBitmap(film.width, film.height, Bitmap.Config.ARGB_8888)
}
