import { File } from 'expo-file-system';
import {
  type ContourExtraction,
  DEFAULT_EXTRACT_OPTIONS,
  type ExtractOptions,
  type Foreground,
  failedExtraction,
} from '@/features/tools/shotdetection/model/extraction';
import type { OpenCv } from './openCv.types';

type Library = typeof import('react-native-fast-opencv');
type Mat = ReturnType<Library['OpenCV']['base64ToMat']>;

/** It fails in a build without its native side. */
const load = (): Library => require('react-native-fast-opencv');

const emptyMat = ({ OpenCV, ObjectType, DataTypes }: Library): Mat =>
  OpenCV.createObject(ObjectType.Mat, 0, 0, DataTypes.CV_8U);

function outerContours(library: Library, mask: Mat): ContourExtraction['contours'] {
  const { OpenCV, ObjectType, RetrievalModes, ContourApproximationModes } = library;
  const contours = OpenCV.createObject(ObjectType.PointVectorOfVectors);
  const hierarchy = emptyMat(library);
  OpenCV.invoke(
    'findContoursWithHierarchy',
    mask,
    contours,
    hierarchy,
    RetrievalModes.RETR_CCOMP,
    ContourApproximationModes.CHAIN_APPROX_SIMPLE,
  );
  const { array } = OpenCV.toJSValue(contours);
  if (array.length === 0) return [];
  // Four numbers each, the last one its parent: only the outlines of gaps have one.
  const { buffer } = OpenCV.matToBuffer(hierarchy, 'int32');
  return array.filter((_, index) => buffer[4 * index + 3] === -1);
}

/** Runs to its end before it returns. */
function extractContours(
  base64: string,
  foreground: Foreground,
  options: ExtractOptions,
): ContourExtraction {
  const library = load();
  const { OpenCV, ColorConversionCodes, ThresholdTypes, AdaptiveThresholdTypes } = library;
  try {
    const [grey, smooth, mask] = [emptyMat(library), emptyMat(library), emptyMat(library)];
    const photo = OpenCV.base64ToMat(base64);
    OpenCV.invoke('cvtColor', photo, grey, ColorConversionCodes.COLOR_BGR2GRAY);
    OpenCV.invoke('medianBlur', grey, smooth, options.medianBlurKsize);
    if (foreground === 'dark') {
      OpenCV.invoke(
        'adaptiveThreshold',
        smooth,
        mask,
        255,
        AdaptiveThresholdTypes.ADAPTIVE_THRESH_GAUSSIAN_C,
        ThresholdTypes.THRESH_BINARY_INV,
        options.adaptiveBlockSize,
        options.adaptiveC,
      );
    } else {
      const type = ThresholdTypes.THRESH_BINARY | ThresholdTypes.THRESH_OTSU;
      OpenCV.invoke('threshold', smooth, mask, 0, 255, type);
    }
    const { cols, rows, base64: debugMaskBase64 } = OpenCV.toJSValue(mask, 'png');
    const contours = outerContours(library, mask);
    return { imageWidth: cols, imageHeight: rows, contours, debugMaskBase64 };
  } finally {
    OpenCV.clearBuffers();
  }
}

export const openCv: OpenCv = {
  extractContours: async (photoUri, foreground, options = DEFAULT_EXTRACT_OPTIONS) => {
    try {
      return extractContours(await new File(photoUri).base64(), foreground, options);
    } catch (error) {
      return failedExtraction(error);
    }
  },
  probe: async () => {
    try {
      const library = load();
      const { OpenCV, ThresholdTypes } = library;
      const pixels = new Uint8Array(25);
      pixels[12] = 255;
      try {
        const dot = OpenCV.bufferToMat('uint8', 5, 5, 1, pixels);
        const mask = emptyMat(library);
        OpenCV.invoke('threshold', dot, mask, 127, 255, ThresholdTypes.THRESH_BINARY);
        return { ok: true, contourCount: outerContours(library, mask).length };
      } finally {
        OpenCV.clearBuffers();
      }
    } catch (error) {
      return { ok: false, message: failedExtraction(error).error! };
    }
  },
  release: () => {},
};
