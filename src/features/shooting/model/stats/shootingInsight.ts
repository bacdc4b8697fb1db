import type { TextKey } from '@/i18n/textKey';

const severities = ['high', 'medium', 'low'] as const;

/** One finding, with what its card shows. */
export interface ShootingInsight {
  id: string;
  type: 'weakness' | 'strength' | 'trend' | 'consistency' | 'suggestion' | 'tip';
  severity: (typeof severities)[number];
  titleKey: TextKey;
  descriptionKey: TextKey;
  /** For both texts; figures are rounded already. A stance and a weather are codes. */
  params?: Record<string, string | number>;
  /** Percent, not rounded. */
  data?: {
    accuracy?: number;
    comparison?: number;
    shotPosition?: number;
    stance?: string;
    weather?: string;
    consistency?: number;
  };
}

/** A finding before it has its place. Its description's key is the title's with "Desc" appended. */
export type Finding = Omit<ShootingInsight, 'id' | 'descriptionKey'>;

export function toInsights(findings: readonly Finding[], idPrefix: string): ShootingInsight[] {
  return findings.map((finding, index) => ({
    id: `${idPrefix}-${index}`,
    descriptionKey: `${finding.titleKey}Desc` as TextKey,
    ...finding,
  }));
}

/** Equally severe ones keep their order. */
export function sortInsightsBySeverity(insights: readonly ShootingInsight[]): ShootingInsight[] {
  return severities.flatMap((severity) => insights.filter((each) => each.severity === severity));
}
