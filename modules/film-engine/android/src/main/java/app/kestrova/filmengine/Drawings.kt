package app.kestrova.filmengine

import android.graphics.Canvas
import android.graphics.Color
import android.graphics.Paint
import android.graphics.Path
import android.graphics.Typeface
import org.json.JSONArray
import org.json.JSONObject

internal class Drawing(val fromFrame: Int, val calls: List<JSONArray>)

/** What `filmDrawing.ts` has recorded: each drawing stands until the next one. */
internal class Drawings(job: JSONObject) {
  private val width = job.getDouble("width").toFloat()
  private val height = job.getDouble("height").toFloat()
  private val drawings = job.getJSONArray("drawings").objects().map { drawing ->
    val calls = drawing.getJSONArray("calls")
    Drawing(drawing.getInt("fromFrame"), List(calls.length()) { calls.getJSONArray(it) })
  }
  private val stroke = Paint(Paint.ANTI_ALIAS_FLAG).apply {
    style = Paint.Style.STROKE
    strokeCap = Paint.Cap.ROUND
    strokeJoin = Paint.Join.ROUND
  }
  private val fill = Paint(Paint.ANTI_ALIAS_FLAG)

  fun at(frame: Int): Drawing? = drawings.lastOrNull { it.fromFrame <= frame }

  fun draw(canvas: Canvas, drawing: Drawing?) {
    if (drawing == null) return
    canvas.save()
    // The film may be smaller than what was asked for.
    canvas.scale(canvas.width / width, canvas.height / height)
    for (call in drawing.calls) replay(canvas, call)
    canvas.restore()
  }

  /** The calls of `FilmCanvas`, with their names first. */
  private fun replay(canvas: Canvas, call: JSONArray) {
    fun number(index: Int) = call.getDouble(index).toFloat()
    when (call.getString(0)) {
      "save" -> canvas.save()
      "restore" -> canvas.restore()
      "translate" -> canvas.translate(number(1), number(2))
      "line" -> {
        stroke.color = Color.parseColor(call.getString(2))
        stroke.strokeWidth = number(3)
        canvas.drawPath(pathThrough(call.getJSONArray(1).objects()), stroke)
      }
      "dot" -> {
        fill.color = Color.parseColor(call.getString(4))
        canvas.drawCircle(number(1), number(2), number(3), fill)
      }
      "text" -> {
        val (text, size) = call.getString(1) to number(4)
        // A dark edge: films of this sport are full of snow.
        stroke.color = Color.argb(179, 0, 0, 0)
        stroke.strokeWidth = size / 5
        fill.color = Color.parseColor(call.getString(5))
        for (paint in listOf(stroke, fill)) {
          paint.textSize = size
          paint.typeface = Typeface.DEFAULT_BOLD
          canvas.drawText(text, number(2), number(3), paint)
        }
      }
    }
  }

  private fun pathThrough(points: List<JSONObject>) = Path().apply {
    points.forEachIndexed { index, point ->
      val (x, y) = point.getDouble("x").toFloat() to point.getDouble("y").toFloat()
      if (index == 0) moveTo(x, y) else lineTo(x, y)
    }
  }
}
