import { act, fireEvent, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { ToastProvider } from '@/ui/components/ToastProvider';
import { LogActivityRow } from './LogActivityRow';

const user = makeUser();
const athlete = makeAthlete({ user_id: user.id, is_shared: false });

test('who prefers the full form comes to it at once', async () => {
  appStore.setState({ user: { ...user, diary_default_form: 'full' }, athletes: [athlete] });
  const openForm = jest.fn();
  await renderInApp(
    <ToastProvider>
      <LogActivityRow athleteId={athlete.id} openForm={openForm} />
    </ToastProvider>,
  );
  await act(async () => {
    fireEvent.click(screen.getByRole('button', { name: 'Log Activity' }));
  });
  expect(openForm).toHaveBeenCalledWith({ athleteId: athlete.id });
});
