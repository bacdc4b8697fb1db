import { fireEvent, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { renderInApp } from '@/testing/render';
import { RefreshableList } from './RefreshableList';

test.each([
  { refreshing: false, refreshes: 1 },
  { refreshing: true, refreshes: 0 },
])(
  'the button above a list (refreshing: $refreshing) starts $refreshes refreshes',
  async (sample) => {
    const onRefresh = jest.fn();
    await renderInApp(
      <RefreshableList
        data={['Prone', 'Standing']}
        renderItem={({ item }) => <Text>{item}</Text>}
        refreshing={sample.refreshing}
        onRefresh={onRefresh}
      />,
    );
    expect(screen.getByText('Standing')).toBeTruthy();
    fireEvent.click(screen.getByRole('button'));
    expect(onRefresh).toHaveBeenCalledTimes(sample.refreshes);
  },
);
