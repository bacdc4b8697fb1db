import { useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { type EquipmentFilters, findEquipment, noFilters } from '../findEquipment';
import {
  activeFilterCount,
  customFieldFacets,
  toggleCustomFieldFilter,
} from '../model/equipmentFilters';

export type EquipmentFilterState = ReturnType<typeof useEquipmentFilters>;

/** What the user wants to see of the equipment, and what there is of it. */
export function useEquipmentFilters() {
  'use memo';
  const [filters, setFilters] = useState(noFilters);
  const records = useStore(
    useShallow(({ equipment, athletes, athleteEquipment }) => ({
      equipment,
      athletes,
      athleteEquipment,
    })),
  );
  const found = findEquipment(records, filters);
  const change = (changes: Partial<EquipmentFilters>) =>
    setFilters((before) => ({ ...before, ...changes }));
  return {
    records,
    filters,
    found,
    facets: customFieldFacets(filters.type, records.equipment),
    change,
    /** Null takes all values of the field away. */
    toggleField: (key: string, value: string | null) =>
      setFilters((before) => ({
        ...before,
        customFilters: toggleCustomFieldFilter(before.customFilters, key, value),
      })),
    /** What the panel holds; what else is chosen stays. */
    clearPanel: () => change({ athleteId: null, customFilters: {}, weight: '' }),
    clearAll: () => setFilters((before) => ({ ...noFilters, sort: before.sort })),
    activeCount: activeFilterCount({ ...filters, weight: found.weight }),
  };
}
