package app.kestrova.startlistocr

import android.net.Uri
import com.google.mlkit.vision.common.InputImage
import com.google.mlkit.vision.text.TextRecognition
import com.google.mlkit.vision.text.latin.TextRecognizerOptions
import expo.modules.kotlin.Promise
import expo.modules.kotlin.exception.Exceptions
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/** What it answers is the `OcrReading` of the start lists. */
class StartListOcrModule : Module() {
  override fun definition() = ModuleDefinition {
    Name("StartListOcr")

    AsyncFunction("recognize") { photoUri: String, promise: Promise ->
      val context = appContext.reactContext ?: throw Exceptions.ReactContextLost()
      val photo = InputImage.fromFilePath(context, Uri.parse(photoUri))
      val recognizer = TextRecognition.getClient(TextRecognizerOptions.DEFAULT_OPTIONS)
      recognizer.process(photo)
        .addOnSuccessListener { text ->
          val words = text.textBlocks.flatMap { it.lines }.flatMap { it.elements }.mapNotNull { word ->
            word.boundingBox?.let { box ->
              mapOf(
                "text" to word.text,
                "x" to box.left,
                "y" to box.top,
                "w" to box.width(),
                "h" to box.height()
              )
            }
          }
          promise.resolve(mapOf("words" to words))
        }
        .addOnFailureListener { promise.reject("ERR_START_LIST_OCR", it.message, it) }
        .addOnCompleteListener { recognizer.close() }
    }
  }
}
