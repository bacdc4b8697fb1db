import { z } from 'zod';

// Projects never leave the device: their fields have the app's names, not the server's.

export const AnalyzerModeSchema = z.enum(['compare', 'single']);
export const AnnotationKindSchema = z.enum(['freehand', 'polyline', 'angle', 'text']);

const frameIndex = z.int().min(0);
const seconds = z.number().min(0);

/** A share of the picture's width and height; see `annotationSpace` for older slots. */
export const NormPointSchema = z.object({
  x: z.number().min(0).max(1),
  y: z.number().min(0).max(1),
});

export const KeyframeSchema = z.object({
  t: seconds,
  points: z.array(NormPointSchema),
});

export const AnnotationStyleSchema = z.object({
  color: z.string(),
  /** Pixels of the drawing surface. */
  strokeWidth: z.number().positive(),
  label: z.string().optional(),
});

export const AnnotationSchema = z.object({
  id: z.string(),
  kind: AnnotationKindSchema,
  /** Sorted by time. */
  keyframes: z.array(KeyframeSchema).min(1),
  visibleFrom: seconds.optional(),
  visibleTo: seconds.optional(),
  style: AnnotationStyleSchema,
});

/** Knows a file again after it has moved. */
export const VideoFingerprintSchema = z.object({
  durationMs: z.number().min(0),
  /** 0 when unknown. */
  sizeBytes: z.number().min(0),
  frameCount: z.int().min(0),
});

export const VideoRefSchema = z.object({
  /** The file's address. */
  videoId: z.string().min(1),
  fingerprint: VideoFingerprintSchema,
  /** The rate at which the clip is analysed; all frame numbers count at it, from 0. */
  fps: z.number().positive(),
  /** Pixels as displayed, after the file's rotation. */
  width: z.int().positive(),
  height: z.int().positive(),
});

export const VideoSlotSchema = z.object({
  video: VideoRefSchema,
  /** In drawing order. */
  annotations: z.array(AnnotationSchema).default([]),
  /** The moment by which two clips are aligned. */
  referenceFrame: frameIndex.optional(),
  /** Both ends belong to the trimmed clip. */
  trimStartFrame: frameIndex.optional(),
  trimEndFrame: frameIndex.optional(),
  /** What the annotation points refer to: the picture, or (older) a 16:9 box around it. */
  annotationSpace: z.enum(['box', 'video']).optional(),
});

export const VideoProjectSchema = z.object({
  id: z.string(),
  name: z.string(),
  mode: AnalyzerModeSchema,
  slots: z.array(VideoSlotSchema).max(2).default([]),
  /** The reference frame of the second clip less that of the first. */
  alignmentOffset: z.int().optional(),
  createdAt: z.string(),
  updatedAt: z.string(),
});

export type AnalyzerMode = z.infer<typeof AnalyzerModeSchema>;
export type AnnotationKind = z.infer<typeof AnnotationKindSchema>;
export type NormPoint = z.infer<typeof NormPointSchema>;
export type Keyframe = z.infer<typeof KeyframeSchema>;
export type AnnotationStyle = z.infer<typeof AnnotationStyleSchema>;
export type Annotation = z.infer<typeof AnnotationSchema>;
export type VideoFingerprint = z.infer<typeof VideoFingerprintSchema>;
export type VideoRef = z.infer<typeof VideoRefSchema>;
export type VideoSlot = z.infer<typeof VideoSlotSchema>;
export type VideoProject = z.infer<typeof VideoProjectSchema>;
