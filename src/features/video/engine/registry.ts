import { useSyncExternalStore } from 'react';
import type { OpenClip } from '@/platform/video/videoEngine.types';
import type { Annotation, VideoRef } from '../model/videoProject';

interface FrameSourceFactory {
  open(video: VideoRef): Promise<OpenClip>;
}

interface Taken {
  video: VideoRef;
  annotations: readonly Annotation[];
  trimStartFrame?: number;
  trimEndFrame?: number;
}

interface SnapshotRequest extends Taken {
  width: number;
  height: number;
}

export interface ExportRequest extends SnapshotRequest {
  /** Of the film, not of the clip. */
  frameRate: number;
  speed: number;
}

export interface CompareClip extends Taken {
  /** The moment by which the clips are aligned, if both have one. */
  referenceFrame?: number;
}

export interface CompareExportRequest {
  a: CompareClip;
  b: CompareClip;
  width: number;
  height: number;
  frameRate: number;
}

export interface VideoExporter {
  isSupported(): boolean;
  /** All three resolve to the file's path; `whyFilmFailed` says why they reject. */
  export(
    request: ExportRequest,
    onProgress?: (share: number) => void,
    signal?: AbortSignal,
  ): Promise<string>;
  snapshotFrame(request: SnapshotRequest, frameIndex: number): Promise<string>;
  exportCompare(
    request: CompareExportRequest,
    onProgress?: (share: number) => void,
    signal?: AbortSignal,
  ): Promise<string>;
}

const missing = () => Promise.reject(new Error('No video engine'));

export const mockFrameSourceFactory: FrameSourceFactory = { open: missing };
export const mockVideoResolver: object = {};
export const mockVideoCapture: object = {};
export const mockVideoExporter: VideoExporter = {
  isSupported: () => false,
  export: missing,
  snapshotFrame: missing,
  exportCompare: missing,
};

interface Adapters {
  frameSource: FrameSourceFactory;
  /** These two are only handed on: the platform's library and camera serve the app itself. */
  resolver: object;
  capture: object;
  exporter: VideoExporter;
}

const mocks: Adapters = {
  frameSource: mockFrameSourceFactory,
  resolver: mockVideoResolver,
  capture: mockVideoCapture,
  exporter: mockVideoExporter,
};
let adapters = mocks;
let version = 0;
const listeners = new Set<() => void>();

function install(next: Adapters): void {
  adapters = next;
  version += 1;
  for (const listener of [...listeners]) listener();
}

export function subscribeVideoAnalyzerNative(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export const getVideoAnalyzerNativeVersion = () => version;
export const configureVideoAnalyzerNative = (given: Partial<Adapters>) =>
  install({ ...adapters, ...given });
export const resetVideoAnalyzerNative = () => install(mocks);

// Asked for at the moment of use: the engine may arrive while a screen is open.
export const getFrameSourceFactory = () => adapters.frameSource;
export const getVideoResolver = () => adapters.resolver;
export const getVideoCapture = () => adapters.capture;
export const getVideoExporter = () => adapters.exporter;

/** `realVideo`: this device can decode and write films. */
export function useVideoAnalyzerNative(): { realVideo: boolean } {
  useSyncExternalStore(subscribeVideoAnalyzerNative, getVideoAnalyzerNativeVersion);
  return { realVideo: adapters.exporter.isSupported() };
}
