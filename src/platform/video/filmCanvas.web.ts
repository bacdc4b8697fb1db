import type { FilmCanvas } from './videoEngine.types';

export function filmCanvas(context: OffscreenCanvasRenderingContext2D): FilmCanvas {
  const paint = (color: string) => {
    context.fillStyle = color;
    context.strokeStyle = color;
  };
  return {
    save: () => context.save(),
    restore: () => context.restore(),
    translate: (x, y) => context.translate(x, y),
    line: (points, color, width) => {
      paint(color);
      context.lineWidth = width;
      context.lineCap = 'round';
      context.lineJoin = 'round';
      context.beginPath();
      for (const { x, y } of points) context.lineTo(x, y);
      context.stroke();
    },
    dot: (x, y, radius, color) => {
      paint(color);
      context.beginPath();
      context.arc(x, y, radius, 0, 2 * Math.PI);
      context.fill();
    },
    text: (text, x, y, size, color) => {
      paint(color);
      context.font = `bold ${size}px sans-serif`;
      // A dark edge: films of this sport are full of snow.
      context.strokeStyle = 'rgba(0,0,0,0.7)';
      context.lineWidth = size / 5;
      context.strokeText(text, x, y);
      context.fillText(text, x, y);
    },
  };
}
