import { fireEvent, screen } from '@testing-library/react';
import {
  makeAthlete,
  makeEventAthlete,
  makeZeroingCell,
  makeZeroingGroup,
} from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { MiniZeroingGrid } from './MiniZeroingGrid';

const klara = makeAthlete({ id: 'klara' });
const petr = makeAthlete({ id: 'petr', firstname: 'petr', lastname: undefined });
const ids = [['klara', 'stranger'], ['petr'], ['klara', 'petr'], ['stranger']];
const cells = ids.map((athlete_ids, column) =>
  makeZeroingCell({ id: String(column), column, athlete_ids }),
);
const entry = makeEventAthlete({ athlete_id: 'klara', event_id: 'sprint', bib_number: '27' });

test('who stands alone on a place can be pressed, by bib or initials', async () => {
  const press = jest.fn();
  await renderInApp(
    <MiniZeroingGrid
      group={makeZeroingGroup({ name: ' ', rows: 1 })}
      cells={cells}
      athletes={[klara, petr]}
      eventAthletes={[entry, { ...entry, athlete_id: 'petr', event_id: 'relay' }]}
      eventId="sprint"
      currentAthleteId="klara"
      collapsed={false}
      onToggleCollapse={() => {}}
      onCellPress={press}
    />,
  );
  const names = screen.getAllByRole('button').map((button) => button.textContent);
  expect(names).toEqual(['1 × 5 ▾', '27', 'P']);
  expect(screen.getByTestId('mini-zeroing-row-0').textContent).toBe('27P2');
  fireEvent.click(screen.getByText('P'));
  expect(press).toHaveBeenCalledWith('petr', 0, 1);
});

test('a place has the athletes of both cells that two devices made for it', async () => {
  await renderInApp(
    <MiniZeroingGrid
      group={makeZeroingGroup({ rows: 1, columns: 2 })}
      cells={[
        makeZeroingCell({ id: 'one', athlete_ids: ['klara'] }),
        makeZeroingCell({ id: 'other', athlete_ids: ['petr', 'klara'] }),
        // Filled elsewhere while the board became smaller here.
        makeZeroingCell({ id: 'beyond', column: 2, athlete_ids: ['petr'] }),
      ]}
      athletes={[klara, petr]}
      eventId="sprint"
      collapsed={false}
      onToggleCollapse={() => {}}
      onCellPress={() => {}}
    />,
  );
  expect(screen.getByTestId('mini-zeroing-row-0').textContent).toBe('2P');
});
