/** Screen points on a millimetre of the display, as far as the device knows its own size. */
export type GetPointsPerMM = () => number | 'missing';
