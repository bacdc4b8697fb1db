// The target of a range, in millimetres.
export const PLATE_WIDTH_MM = 1200;
export const PLATE_HEIGHT_MM = 315;
export const PLATE_LAYOUT = { circleDiameter: 115, sideMargin: 155, circleCount: 5 };
const CIRCLE_SPACING_MM = 222.5;

export const circleCentre = (index: number) => ({
  x: PLATE_LAYOUT.sideMargin + index * CIRCLE_SPACING_MM,
  y: PLATE_HEIGHT_MM / 2,
});

/** From which the plate is shot at, in metres. */
export const OFFICIAL_DISTANCE = 50;

/** From which it is looked at here, in metres. */
export const viewingDistance = { minimum: 1, maximum: 5, step: 0.25 };

/** For devices that don't know how large they are. */
export const FALLBACK_POINTS_PER_MM = 161.5 / 25.4;

/** The farthest viewing distance at which the whole plate fits across the room. */
export function wholePlateDistance(roomWidth: number, pointsPerMM: number): number {
  const { minimum, maximum, step } = viewingDistance;
  if (!Number.isFinite(pointsPerMM) || pointsPerMM <= 0) return minimum;
  const fitting = (OFFICIAL_DISTANCE * (roomWidth / pointsPerMM)) / PLATE_WIDTH_MM;
  return Math.min(maximum, Math.max(minimum, Math.floor(fitting / step) * step));
}

/** Points on a millimetre of the real plate, so that the drawn one covers the same angle. */
export const plateScale = (distance: number, pointsPerMM: number) =>
  (distance / OFFICIAL_DISTANCE) * pointsPerMM;

/** By level: in points, and as a share. */
export const BLUR_STD_DEVIATIONS = [0, 1, 2, 4, 8];
export const CONTRAST_OPACITIES = [0.2, 0.4, 0.6, 0.8, 1];
