export interface Place {
  /** Degrees. */
  latitude: number;
  longitude: number;
}

const EARTH_DIAMETER_M = 12_742_000;

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** The great-circle distance. */
export function haversineMetres(a: Place, b: Place): number {
  const north = Math.sin(radians(b.latitude - a.latitude) / 2);
  const east = Math.sin(radians(b.longitude - a.longitude) / 2);
  const h = north ** 2 + east ** 2 * Math.cos(radians(a.latitude)) * Math.cos(radians(b.latitude));
  return EARTH_DIAMETER_M * Math.asin(Math.min(1, Math.sqrt(h)));
}
