import type { DiaryTemplate, DiaryTemplateAssignment } from '@/features/diary/model/diaryTemplate';
import type { ApiRequests } from '../apiRequests';
import { keeping } from './keeping';
import { orGone } from './orGone';
import { path } from './path';

/** The server itself tells whose a template is. */
export type DiaryTemplateContent = Omit<DiaryTemplate, 'user_id' | 'is_shared' | 'owner_name'>;

const asNew = (body: DiaryTemplateContent) => ({
  subject: `template ${body.id}`,
  method: 'POST',
  path: '/diary-templates',
  body,
});

export const diaryTemplateCalls = (api: ApiRequests) => ({
  getDiaryTemplates: () => api.get<{ data?: DiaryTemplate[] | null }>('/diary-templates'),
  createDiaryTemplate: (template: DiaryTemplateContent) =>
    keeping(api.post<{ data: DiaryTemplate }>('/diary-templates', template), asNew(template)),
  updateDiaryTemplate: (templateId: string, template: DiaryTemplateContent) =>
    keeping(
      api.put<{ data: DiaryTemplate }>(path`/diary-templates/${templateId}`, template),
      asNew({ ...template, id: templateId }),
    ),
  deleteDiaryTemplate: (templateId: string) =>
    keeping(orGone(api.delete(path`/diary-templates/${templateId}`)), {
      subject: `template ${templateId}`,
      method: 'DELETE',
      path: path`/diary-templates/${templateId}`,
    }),
  getDiaryTemplateAssignments: (templateId: string) =>
    api.get<{ data?: DiaryTemplateAssignment[] | null }>(
      path`/diary-templates/${templateId}/athletes`,
    ),
  assignAthleteToDiaryTemplate: (templateId: string, athlete_id: string, start_date: string) =>
    api.post(path`/diary-templates/${templateId}/athletes`, { athlete_id, start_date }),
  unassignAthleteFromDiaryTemplate: (templateId: string, athleteId: string) =>
    orGone(api.delete(path`/diary-templates/${templateId}/athletes/${athleteId}`)),
  /** Gives the number of days that became entries, and of those that were taken. */
  applyDiaryTemplate: (templateId: string, to: { athlete_id: string; start_date: string }) =>
    api.post<{ data: { created: number; skipped: number } }>(
      path`/diary-templates/${templateId}/apply`,
      to,
    ),
  getAthleteDiaryTemplateAssignments: (athleteId: string) =>
    api.get(path`/athletes/${athleteId}/diary-template-assignments`),
});
