import { useWindowSize } from '@/platform/windowSize';
import { isTabletSize } from '@/shared/deviceForm';

interface ResponsiveLayout {
  isTablet: boolean;
  isLandscape: boolean;
  width: number;
  height: number;
  /** Scale factors for sizes and for type. */
  spacing: number;
  fontSize: number;
  /** Columns of a grid of cards, the width of one card, and of the centred content column. */
  columns: number;
  cardWidth: number;
  contentMaxWidth: number;
}

export function layoutFor(width: number, height: number): ResponsiveLayout {
  const isTablet = isTabletSize(width, height);
  const isLandscape = width > height;
  const columns = isTablet ? (isLandscape ? 3 : 2) : 1;
  const contentMaxWidth = isTablet ? 900 : width;
  const margin = isTablet ? 24 : 16;
  const gap = isTablet ? 16 : 12;
  const content = Math.min(width, contentMaxWidth) - 2 * margin;
  return {
    isTablet,
    isLandscape,
    width,
    height,
    spacing: isTablet ? 1.3 : 1,
    fontSize: isTablet ? 1.15 : 1,
    columns,
    contentMaxWidth,
    cardWidth: (content - (columns - 1) * gap) / columns,
  };
}

export function useResponsive(): ResponsiveLayout {
  const { width, height } = useWindowSize();
  return layoutFor(width, height);
}

export function scaleSize(value: number, factor: number): number {
  return Math.round(value * factor);
}
