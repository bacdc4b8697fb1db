import { AppState } from 'react-native';
import { shareFile } from '@/platform/shareFile';

const mockOpened: string[] = [];
jest.mock('expo-sharing', () => ({
  shareAsync: async (uri: string) => void mockOpened.push(uri),
}));

test('a film that is ready while another app is in front is offered on the way back', async () => {
  Object.assign(AppState, { currentState: 'background' });
  const watching = jest.spyOn(AppState, 'addEventListener');
  const uri = 'file:///cache/film.mp4';
  const shared = shareFile({ name: 'film.mp4', type: 'video/mp4', content: { uri } });
  expect(mockOpened).toEqual([]);

  const [[, tell] = []] = watching.mock.calls;
  tell?.('active');
  await shared;
  expect(mockOpened).toEqual([uri]);
});
