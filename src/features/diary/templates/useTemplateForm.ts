import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { showDialog, tellFailure } from '@/shared/dialogs';
import { generateId } from '@/shared/ids';
import { haptics } from '@/ui/haptics';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { useStillOpen } from '@/ui/hooks/useStillOpen';
import { useUnsavedChangesGuard } from '@/ui/hooks/useUnsavedChangesGuard';
import type { DiaryTemplateEntry } from '../model/diaryTemplate';
import { inOrder } from '../model/templateDays';
import { saveDiaryTemplate } from './changeTemplate';
import {
  dayAfter,
  problemInTemplate,
  type TemplateFields,
  templateContentOf,
  templateFieldsOf,
} from './templateFields';

/** A template as it was when the form opened, and what the user has made of it. */
export function useTemplateForm(templateId?: string) {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const isStillOpen = useStillOpen();
  // One id for as long as the form is open: after a lost answer the same template is sent again.
  const [id] = useState(() => templateId ?? generateId());
  const [template] = useState(() => useStore.getState().getTemplateById(id));
  const [fields, setFields] = useState(() => templateFieldsOf(template));
  const [openDay, setOpenDay] = useState<string | null>(fields.days[0]?.id ?? null);
  const { isBusy: isSaving, run } = useOneAtATime();
  useUnsavedChangesGuard({ values: fields, isSaving });

  const change = (changes: Partial<TemplateFields>) =>
    setFields((before) => ({ ...before, ...changes }));

  const toggleDay = (dayId: string) => setOpenDay(dayId === openDay ? null : dayId);
  const addDay = () => {
    const day = dayAfter(fields);
    if (!day) {
      return showDialog({
        title: t('diary.templates.dayLimitTitle'),
        message: t('diary.templates.dayLimitMessage', { count: fields.duration }),
      });
    }
    haptics.light();
    change({ days: [...fields.days, day] });
    setOpenDay(day.id);
  };
  const changeDay = (changed: DiaryTemplateEntry) =>
    change({ days: inOrder(fields.days.map((day) => (day.id === changed.id ? changed : day))) });
  const removeDay = (dayId: string) => {
    haptics.light();
    change({ days: fields.days.filter((day) => day.id !== dayId) });
  };

  const save = async () => {
    const problem = problemInTemplate(fields);
    if (problem) return tellFailure(t(`diary.templates.${problem}`));
    const logLine = '[DiaryTemplateFormScreen] Failed to save template';
    await run(logLine, 'diary.templates.saveError', async () => {
      await saveDiaryTemplate(templateContentOf(id, fields), !templateId);
      haptics.success();
      // Still saving, so that nothing asks about unsaved changes.
      if (isStillOpen()) navigation.goBack();
    });
  };
  return {
    isReady: !templateId || template !== undefined,
    fields,
    change,
    openDay,
    toggleDay,
    addDay,
    changeDay,
    removeDay,
    save,
    isSaving,
    close: navigation.goBack,
  };
}
