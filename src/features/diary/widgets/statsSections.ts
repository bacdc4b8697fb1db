/** A section of the diary's statistics. Its place follows from `order`, not from the list. */
export interface StatsSection {
  id: string;
  enabled: boolean;
  order: number;
}

export const DEFAULT_SECTIONS: StatsSection[] = [
  'volume',
  'load',
  'dailyActivity',
  'wellness',
  'activityMix',
  'trends',
  'heatmap',
  'weekSummary',
  'consistency',
  'monthSummary',
  'typeDistribution',
].map((id, order) => ({ id, enabled: true, order }));

/** Those of a single week. */
export const WEEK_SECTIONS = DEFAULT_SECTIONS.slice(0, 5);

/** The week's sections as they were stored, which may be anything. */
export function readWeekSections(stored: unknown): readonly StatsSection[] {
  const list: unknown[] = Array.isArray(stored) ? stored : [];
  return WEEK_SECTIONS.map((usual) => {
    const kept = list.find((each) => Object(each).id === usual.id) as StatsSection | undefined;
    if (!kept) return usual;
    const order = Number.isFinite(kept.order) ? kept.order : usual.order;
    return { id: usual.id, enabled: kept.enabled !== false, order };
  });
}

export const inPlaces = (sections: readonly StatsSection[]): StatsSection[] =>
  [...sections].sort((one, other) => one.order - other.order);

/** Changes places with the section before or after it, where there is one. */
export function moveSection(
  sections: readonly StatsSection[],
  id: string,
  by: -1 | 1,
): StatsSection[] {
  const shown = inPlaces(sections);
  const place = shown.findIndex((section) => section.id === id);
  const [moved, other] = [shown[place], shown[place + by]];
  if (!moved || !other) return [...sections];
  return sections.map((section) => {
    if (section === moved) return { ...section, order: other.order };
    return section === other ? { ...section, order: moved.order } : section;
  });
}

export const toggleSection = (sections: readonly StatsSection[], id: string): StatsSection[] =>
  sections.map((each) => (each.id === id ? { ...each, enabled: !each.enabled } : each));

/** The ids of those that show, in their order. What was stored may hold anything. */
export function shownSections(sections: unknown): string[] {
  const list: unknown[] = Array.isArray(sections) ? sections : DEFAULT_SECTIONS;
  return list
    .filter((each): each is StatsSection => (each as StatsSection | null)?.enabled === true)
    .map(({ id, order }) => ({ id, order: Number.isFinite(order) ? order : 0 }))
    .sort((one, other) => one.order - other.order)
    .map(({ id }) => id);
}
