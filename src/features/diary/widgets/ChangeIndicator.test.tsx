import { screen } from '@testing-library/react';
import { formatTotalDuration } from '@/shared/durations';
import { renderInApp } from '@/testing/render';
import { ChangeIndicator } from './ChangeIndicator';

test.each([
  { value: 12.5, previousValue: 10, shown: '+2.5 ↑' },
  { value: 5.1 + 5.2, previousValue: 10.3 + 1e-9, shown: '=' },
  { value: 45, previousValue: 90, format: formatTotalDuration, shown: '-45m ↓' },
  { value: 0.1 + 0.2, previousValue: 0.3, format: formatTotalDuration, shown: '=' },
])('$value after $previousValue: $shown', async ({ shown, ...change }) => {
  await renderInApp(<ChangeIndicator {...change} />);
  screen.getByText(shown);
});
