import { fireEvent, screen, waitFor } from '@testing-library/react';
import { useStore } from '@/data/store/useStore';
import { server, startAnew } from '@/server/auth/fakeServer';
import { makeUser } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { DialogHost } from '@/ui/components/DialogHost';
import { ToastProvider } from '@/ui/components/ToastProvider';
import { RosterPage } from './RosterPage';

test.each([0, 1])('signing out with %i waiting changes', async (count) => {
  await startAnew();
  useStore.getState().setAuthenticatedUser(makeUser());
  useStore.getState().setPendingChangesCount(count);
  await renderInApp(
    <ToastProvider>
      <RosterPage />
      <DialogHost />
    </ToastProvider>,
  );
  fireEvent.click(screen.getByText('Logout'));
  if (count > 0) {
    const discard = await screen.findByText('Log out and discard');
    expect(useStore.getState().user).not.toBeNull();
    fireEvent.click(discard);
  }
  await waitFor(() => expect(server.heard('logout')).toHaveLength(1));
  expect(useStore.getState().user).toBeNull();
});
