import type { DiaryTemplate } from '@/features/diary/model/diaryTemplate';
import { listActions, type SliceCreator } from './slice';

export interface TemplateSlice {
  setDiaryTemplates: (templates: DiaryTemplate[]) => void;
  addDiaryTemplate: (template: DiaryTemplate) => void;
  updateDiaryTemplate: (id: string, patch: Partial<DiaryTemplate>) => void;
  deleteDiaryTemplate: (id: string) => void;
  getMyTemplates: () => DiaryTemplate[];
  getSharedTemplates: () => DiaryTemplate[];
  getTemplateById: (id: string) => DiaryTemplate | undefined;
}

export const createTemplateSlice: SliceCreator<TemplateSlice> = (set, get) => {
  const templates = listActions(set, 'diaryTemplates');
  const pick = (isPicked: (template: DiaryTemplate, isMine: boolean) => boolean) => {
    const { user, diaryTemplates } = get();
    // Older rows hold a number where newer ones hold a text.
    return user
      ? diaryTemplates.filter((each) => isPicked(each, String(each.user_id) === String(user.id)))
      : [];
  };
  return {
    setDiaryTemplates: templates.set,
    addDiaryTemplate: templates.add,
    updateDiaryTemplate: templates.update,
    deleteDiaryTemplate: templates.remove,
    getMyTemplates: () => pick((_, isMine) => isMine),
    getSharedTemplates: () => pick((template, isMine) => !isMine && Boolean(template.is_shared)),
    getTemplateById: (id) => get().diaryTemplates.find((template) => template.id === id),
  };
};
