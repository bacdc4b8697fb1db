import { fireEvent, screen, waitFor } from '@testing-library/react';
import { Text } from 'react-native';
import { server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { ScreenErrorBoundary } from './ScreenErrorBoundary';

test('a screen that crashes is reported by its name, and can be tried again', async () => {
  await startAnew();
  jest.spyOn(console, 'error').mockImplementation(() => {});
  let isBroken = true;
  function Target() {
    if (isBroken) throw new Error('No shots');
    return <Text>Target 1</Text>;
  }
  await renderInApp(
    <ScreenErrorBoundary screenName="ShootingSession">
      <Target />
    </ScreenErrorBoundary>,
  );
  expect(screen.getByText('Screen: ShootingSession')).toBeTruthy();
  await waitFor(() =>
    expect(server.requests[0]?.body).toMatchObject({
      message: 'No shots',
      context: { screen: 'ShootingSession' },
    }),
  );

  isBroken = false;
  fireEvent.click(screen.getByText('Try Again'));
  expect(screen.getByText('Target 1')).toBeTruthy();
});
