import type { ComponentRef, RefObject } from 'react';
import type { View } from 'react-native';

/** Tells by how much to zoom, and about which point from the view's top left corner. */
export type UseZoomWheel = (
  view: RefObject<ComponentRef<typeof View> | null>,
  zoom: (factor: number, point: { x: number; y: number }) => void,
) => void;
