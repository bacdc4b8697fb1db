import { appStore } from '@/data/store/appStore';
import { answerDialog, useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { goOnWith } from './commands';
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
