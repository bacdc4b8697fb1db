import { onForegroundChange } from './appForeground.web';

test('a hidden tab, or a page that was left, is in the background until it is seen again', () => {
  const hidden = jest.spyOn(document, 'hidden', 'get');
  const reports: boolean[] = [];
  const end = onForegroundChange((isInForeground) => reports.push(isInForeground));
  const turn = (type: string, isHidden: boolean) => {
    hidden.mockReturnValue(isHidden);
    (type === 'visibilitychange' ? document : window).dispatchEvent(new Event(type));
  };
  turn('pageshow', false);
  turn('visibilitychange', true);
  turn('pagehide', true);
  turn('visibilitychange', false);
  turn('pagehide', false);
  turn('pageshow', false);
  end();
  turn('visibilitychange', true);
  expect(reports).toEqual([false, true, false, true]);
});
