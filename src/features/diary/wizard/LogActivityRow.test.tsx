import { act, fireEvent, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { LogActivityRow } from './LogActivityRow';

const user = makeUser();
const athlete = makeAthlete({ user_id: user.id, is_shared: false });

test('who prefers the full form comes to it at once', async () => {
  appStore.setState({ user: { ...user, diary_default_form: 'full' }, athletes: [athlete] });
  const openForm = jest.fn();
  await renderInApp(
    <LogActivityRow athleteId={athlete.id} openForm={openForm} openEntry={jest.fn()} />,
  );
  await act(async () => {
    fireEvent.click(screen.getByRole('button', { name: 'Log Activity' }));
  });
  expect(openForm).toHaveBeenCalledWith({ athleteId: athlete.id });
});
