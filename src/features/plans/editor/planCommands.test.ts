import { appStore } from '@/data/store/appStore';
import { useDialogs } from '@/shared/dialogs';
import { makePlanCompletion } from '@/testing/factories';
import { planCommands } from './planCommands';
import { createEmptySession, createEmptyWeek } from './planForms';

test('the question before something is removed tells of what was logged for it', () => {
  const sessions = ['run', 'ski', 'gym'].map((id) => ({ ...createEmptySession(id), title: id }));
  const logged = (planned_session_id: string) =>
    makePlanCompletion({ id: `of ${planned_session_id}`, planned_session_id });
  appStore.setState({ planCompletions: [logged('run'), logged('ski')] });
  const { removeSession, removeWeek } = planCommands(jest.fn(), jest.fn(), undefined);
  void removeSession('base', sessions[0]!);
  void removeSession('base', sessions[2]!);
  void removeWeek({ ...createEmptyWeek(), sessions });
  expect(useDialogs.getState().map(({ message }) => message!.split('\n\n')[1])).toEqual([
    '1 session has already been logged. The log will be deleted too; the diary stays as it is.',
    undefined,
    '2 sessions have already been logged. The logs will be deleted too; the diary stays as it is.',
  ]);
});
