import { useEffect, useState } from 'react';
import { storage } from '@/data/storage/storage';
import { logger } from '@/shared/logger';
import { haptics } from '@/ui/haptics';
import { type EntryFields, linkedSessionIds } from '../model/entryFields';

const SECTIONS = [
  'activities',
  'feelings',
  'conditions',
  'reflections',
  'sessions',
  'event',
  'plan',
] as const;

export type FormSection = (typeof SECTIONS)[number];
type OpenSections = { [Section in FormSection]?: boolean };

/** An edited entry shows what it holds. */
function sectionsWithContent(fields: EntryFields): OpenSections {
  return {
    activities: fields.activities.length > 0,
    feelings: Boolean(fields.mood || fields.energy_level),
    conditions: Boolean(fields.weather || fields.temperature || fields.humidity),
    reflections: Boolean(fields.goals || fields.went_well),
    sessions: linkedSessionIds(fields).length > 0,
    event: fields.event_ids.length > 0,
  };
}

/** Which sections of the form are open: as the device remembers it, for all entries alike. */
export function useFormSections(opened: EntryFields) {
  const [stored, setStored] = useState<OpenSections>({});
  const [chosen, setChosen] = useState<OpenSections>({});
  useEffect(() => {
    storage
      .getDiaryFormSections()
      .then(setStored, (error) => logger.warn('[DiaryEntryForm] Failed to read sections:', error));
  }, []);

  const withContent = sectionsWithContent(opened);
  const isOpen = (section: FormSection) =>
    chosen[section] ?? (withContent[section] || (stored[section] ?? section === 'plan'));
  const open = (section: FormSection, isOpenNow = true) =>
    setChosen((before) => ({ ...before, [section]: isOpenNow }));
  const toggle = (section: FormSection) => {
    haptics.light();
    const sections = Object.fromEntries(SECTIONS.map((each) => [each, isOpen(each)]));
    const isOpenNow = !sections[section];
    open(section, isOpenNow);
    storage
      .setDiaryFormSections({ ...sections, [section]: isOpenNow })
      .catch((error) => logger.warn('[DiaryEntryForm] Failed to store sections:', error));
  };
  return { isOpen, open, toggle };
}
