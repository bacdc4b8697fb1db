import { fireEvent, screen } from '@testing-library/react';
import { renderInApp } from '@/testing/render';
import { EmptyState } from './EmptyState';

test('has a button only when there is something to do', async () => {
  const { unmount } = await renderInApp(<EmptyState title="No athletes yet" actionLabel="Add" />);
  expect(screen.queryByRole('button')).toBeNull();
  unmount();

  const onAction = jest.fn();
  await renderInApp(<EmptyState title="No athletes yet" actionLabel="Add" onAction={onAction} />);
  fireEvent.click(screen.getByRole('button', { name: 'Add' }));
  expect(onAction).toHaveBeenCalledTimes(1);
});
