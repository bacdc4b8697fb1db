import { appStore } from '@/data/store/appStore';
import { answerDialog, useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { goOnWith, pressChoice } from './commands';
import { Recorder } from './engine/Recorder';

test.each([
  { answer: 'No', athleteId: null },
  { answer: 'Yes', athleteId: 'petr' },
])(
  'after side by side, shots of nobody are given to who is left only by a $answer',
  async (choice) => {
    await startAnew();
    appStore.setState({ user: makeUser(), athletes: [makeAthlete({ id: 'petr' })] });
    const recorder = new Recorder({});
    recorder.addShot(50, 50);
    const isDone = goOnWith(recorder, 'petr');
    const [question] = useDialogs.getState();
    answerDialog(question!, question!.buttons.find(({ text }) => text === choice.answer)!);
    await isDone;
    expect(recorder.state.getState().athleteId).toBe(choice.athleteId);
    expect(recorder.current.shots).toHaveLength(1);
    await recorder.close();
  },
);

test.each([
  { shots: 4, answer: null, stances: ['standing'] },
  { shots: 5, answer: 'This bout', stances: ['standing'] },
  { shots: 5, answer: 'Next bout', stances: ['prone', 'standing'] },
])('"Standing" after $shots shots prone, answered by $answer, gives $stances', async (press) => {
  await startAnew();
  const recorder = new Recorder({});
  for (let shot = 0; shot < press.shots; shot += 1) recorder.addShot(50, 50);
  pressChoice(recorder, 'Standing', () => recorder.setStance('standing'));
  const [question] = useDialogs.getState();
  expect(question?.title).toBe(press.answer ? 'Standing' : undefined);
  if (question) answerDialog(question, question.buttons.find(({ text }) => text === press.answer)!);
  expect(recorder.state.getState().targets.map(({ stance }) => stance)).toEqual(press.stances);
  await recorder.close();
});
