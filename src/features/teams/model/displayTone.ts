import { formatPercent } from '@/shared/formatNumber';

/** How good a figure is, with the palette's colour for it. */
export const toneColors = {
  positive: 'textSuccess',
  warning: 'textWarning',
  critical: 'textError',
  muted: 'textSecondary',
} as const;

export type DisplayTone = keyof typeof toneColors;

/** Of a percentage of hits; null without shots. */
export function accuracyTone(accuracy: number | null | undefined): DisplayTone {
  if (accuracy == null) return 'muted';
  if (accuracy >= 80) return 'positive';
  return accuracy >= 65 ? 'warning' : 'critical';
}

/** Of the percentage of a plan that was carried out. */
export function complianceTone(percentage: number | null | undefined): DisplayTone {
  if (percentage == null) return 'muted';
  if (percentage >= 80) return 'positive';
  return percentage >= 50 ? 'warning' : 'critical';
}

/** A dash where nothing was due. */
export const complianceText = (percentage: number | null | undefined): string =>
  percentage == null ? '—' : formatPercent(percentage);
