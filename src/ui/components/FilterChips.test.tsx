import { fireEvent, screen } from '@testing-library/react';
import { renderInApp } from '@/testing/render';
import { FilterChips } from './FilterChips';

const options = [
  { key: null, label: 'All', color: '#FF0000' },
  { key: 'prone', label: 'Prone' },
  { key: 'standing', label: 'Standing' },
];

test.each([
  { selected: null, pressed: 'Prone', gives: 'prone' },
  { selected: null, pressed: 'All', gives: null },
  { selected: 'prone', pressed: 'Standing', gives: 'standing' },
  { selected: 'prone', pressed: 'Prone', gives: null },
  { selected: 'prone', pressed: 'Prone', allowDeselect: false, gives: 'prone' },
])('one choice, $selected selected: a press on $pressed gives $gives', async (sample) => {
  const onSelect = jest.fn();
  await renderInApp(
    <FilterChips
      options={options}
      selectedKey={sample.selected}
      onSelect={onSelect}
      allowDeselect={sample.allowDeselect}
    />,
  );
  const selected = options.find(({ key }) => key === sample.selected)!.label;
  expect(screen.getAllByRole('tab', { selected: true })).toEqual([
    screen.getByRole('tab', { name: selected }),
  ]);
  fireEvent.click(screen.getByRole('tab', { name: sample.pressed }));
  expect(onSelect.mock.calls).toEqual([[sample.gives]]);
});

test.each([
  { selected: [], isAll: true },
  { selected: ['prone', 'standing'], isAll: false },
])('several choices, $selected selected: the chip for all is selected: $isAll', async (sample) => {
  const onToggle = jest.fn();
  await renderInApp(
    <FilterChips
      multiSelect
      options={options}
      selectedKeys={sample.selected}
      onToggle={onToggle}
    />,
  );
  const all = screen.getByRole('button', { name: 'All', pressed: sample.isAll });
  expect(screen.queryAllByRole('checkbox', { checked: true })).toHaveLength(sample.selected.length);
  fireEvent.click(all);
  fireEvent.click(screen.getByRole('checkbox', { name: 'Prone' }));
  expect(onToggle.mock.calls).toEqual([[null], ['prone']]);
});
