import type { DiaryTemplate } from '@/features/diary/model/diaryTemplate';
import { makeUser } from '@/testing/factories';
import { appStore } from './appStore';

test('templates are mine by my id, written as a number or as text, or shared by others', () => {
  const store = appStore.getState();
  const template = (id: string, user_id: unknown, is_shared = false) =>
    ({ id, user_id, is_shared }) as DiaryTemplate;
  const mine = [template('number', 7), template('text', '7', true)];
  const shared = template('shared', '8', true);
  store.setDiaryTemplates([...mine, shared, template('private', '8')]);
  expect([store.getMyTemplates(), store.getSharedTemplates()]).toEqual([[], []]);
  store.setUser(makeUser({ id: '7' }));
  expect([store.getMyTemplates(), store.getSharedTemplates()]).toEqual([mine, [shared]]);
});
