import { act, fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import type { SyncConflict } from '@/shared/syncConflict';
import { makeTeam } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { ConflictResolutionModal } from './ConflictResolutionModal';

/** One whose name ends in "-" was deleted on this device. */
function teamConflict(name: string): SyncConflict {
  const team = makeTeam({ id: name, name });
  const server = { ...team, name: `${name} of the server` };
  const local = name.endsWith('-') ? { id: name, deleted: true } : { ...team };
  return { type: 'team', id: name, reason: 'modified', local, server };
}

/** Settles as the settings do: what the server takes leaves the list. */
async function open(names: string[], decide: (choice: string) => Promise<boolean>) {
  let replace: (names: string[]) => void = () => {};
  function Settings() {
    const [conflicts, setConflicts] = useState(names.map(teamConflict));
    replace = (next) => setConflicts(next.map(teamConflict));
    return (
      <ConflictResolutionModal
        visible
        conflicts={conflicts}
        onResolve={async (id, strategy) => {
          const isSettled = await decide(`${id} ${strategy}`);
          if (isSettled) setConflicts((before) => before.filter((one) => one.id !== id));
        }}
        onResolveAll={async (strategy) => {
          if (await decide(`all ${strategy}`)) setConflicts([]);
        }}
        onClose={() => {}}
      />
    );
  }
  await renderInApp(<Settings />);
  return (next: string[]) => act(async () => replace(next));
}

const press = (name: string) =>
  act(async () => fireEvent.click(screen.getByRole('button', { name })));
const titles = () => screen.queryAllByRole('heading').map((title) => title.textContent);

test('one conflict is shown without count, steps and choices for all', async () => {
  await open(['A'], async () => true);
  expect(titles()).toEqual(['Conflict Detected']);
  expect(screen.getByText('A of the server')).toBeTruthy();
  expect(screen.getAllByRole('button').map((button) => button.textContent)).toEqual([
    '',
    'Keep local',
    'Keep server',
    'Keep both',
  ]);
  await press('Keep both');
  expect(titles()).toEqual([]);
});

test('the dialog stays where it is: beside what was settled, on what was not', async () => {
  const choices: string[] = [];
  await open(['A', 'B', 'C'], async (choice) => {
    choices.push(choice);
    if (choice === 'B keep_local') throw new Error('offline');
    return true;
  });
  await press('Next');
  await press('Next');
  await press('Keep server');
  expect(titles()).toEqual(['Conflict Detected (2/2)']);
  expect(screen.getByText('B')).toBeTruthy();
  await press('Keep local');
  expect(titles()).toEqual(['Conflict Detected (2/2)']);
  await press('Keep server');
  expect(titles()).toEqual(['Conflict Detected']);
  expect(choices).toEqual(['C keep_server', 'B keep_local', 'B keep_server']);
});

test('while one conflict is being settled the next can be looked at, and stays in view', async () => {
  let answer = (_: boolean) => {};
  await open(['A', 'B', 'C'], () => new Promise((resolve) => (answer = resolve)));
  await press('Keep local');
  expect(screen.getByText('Loading...')).toBeTruthy();
  expect(screen.queryByRole('button', { name: 'Keep local' })).toBeNull();
  expect(screen.queryByText('All Local')).toBeNull();

  await press('Next');
  expect(screen.getByText('B')).toBeTruthy();
  expect(screen.getByRole('button', { name: 'Keep local' })).toBeTruthy();
  await act(async () => answer(true));
  expect(screen.getByText('B')).toBeTruthy();
  expect(titles()).toEqual(['Conflict Detected (1/2)']);
});

test('after all were settled, new conflicts start with the first one', async () => {
  const choices: string[] = [];
  const replace = await open(['A', 'B', 'C'], async (choice) => choices.push(choice) > 1);
  await press('Next');
  await press('Next');
  await press('All Server');
  // Refused: nothing is lost, and the buttons are back.
  expect(titles()).toEqual(['Conflict Detected (3/3)']);
  await press('All Server');
  expect(choices).toEqual(['all keep_server', 'all keep_server']);
  await replace(['D', 'E']);
  expect(titles()).toEqual(['Conflict Detected (1/2)']);
  expect(screen.getByText('D')).toBeTruthy();
});

test('what was deleted here is deleted by its name, and never among all others', async () => {
  const choices: string[] = [];
  const decide = async (choice: string) => choices.push(choice) > 0;
  await open(['A-', 'B'], decide);
  expect(screen.queryByRole('button', { name: /^(Keep|All) local|Keep both$/i })).toBeNull();
  expect(screen.getByRole('button', { name: 'All Server' })).toBeTruthy();
  await press('Delete');
  expect(choices).toEqual(['A- keep_local']);
});
